/**
 * What a notification says in full, ready for `HtmlContent`, which takes out all that could run. Here goes what could lead
 * or call away: links and pictures stay the service's own. The document that is cleaned is one in which nothing is fetched.
 */
import { Env } from '@/core/config/env';

const MARKUP =
  /<\/?(?:p|div|span|br|strong|b|em|i|u|ul|ol|li|a|img|h[1-6]|blockquote|table|thead|tbody|tr|td|th)\b[^>]*>|&(?:nbsp|amp|lt|gt|quot|#\d+|#x[\da-f]+);/i;

/** Left open, each of these takes along all that follows. */
const UNCLOSED = /<(script|style|iframe|svg|math)\b[^>]*>(?!.*<\/\1\s*>)/gis;

export function normalizeRichContent(body: string): string {
  const page = new DOMParser().parseFromString('', 'text/html');
  if (!MARKUP.test(body)) {
    page.body.textContent = body;
    return `<div>${page.body.innerHTML.replace(/\r?\n/g, '<br>')}</div>`;
  }
  page.body.innerHTML = body.replace(UNCLOSED, '');
  for (const element of page.body.querySelectorAll('*')) {
    element.removeAttribute('style');
    for (const name of ['href', 'src', 'srcset', 'poster', 'background', 'xlink:href'])
      if (element.hasAttribute(name) && !isSafeHtmlUrl(element.getAttribute(name) ?? ''))
        element.removeAttribute(name);
  }
  return page.body.innerHTML;
}

/** Relative, or on the service's own web pages. */
export function isSafeHtmlUrl(url: string): boolean {
  const address = url.trim();
  // A browser overlooks tabs and line ends, and may find another host behind them.
  if (!address || address.startsWith('//') || /[\\\p{Cc}]/u.test(address)) return false;
  const isRelative = !/^[^/?#]*:/.test(address);
  if (isRelative) return true;
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  const own = Env.instance.shareLandingHost.toLowerCase();
  return /^https?:$/.test(protocol) && (hostname === own || hostname.endsWith(`.${own}`));
}
