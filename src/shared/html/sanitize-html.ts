import DOMPurify, { type Config } from 'dompurify';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';

/** Where a document's own styles wait to be looked through. */
const ASIDE = 'data-styles';

/** What the service writes is text: nothing in it runs, asks for anything, or looks like a part of the app. */
const rules: Config & { RETURN_DOM_FRAGMENT: true } = {
  USE_PROFILES: { html: true },
  FORBID_TAGS: [
    ...['style', 'form', 'input', 'textarea', 'select', 'option', 'button', 'dialog', 'template'],
    // Links without words, which could lie over a whole picture.
    ...['map', 'area'],
  ],
  FORBID_ATTR: [
    ...['class', 'target', 'srcset', 'popover', 'autofocus', 'autoplay', 'tabindex', 'contenteditable'],
    // A tap on a label would press a button of the app's.
    'for',
    'style',
  ],
  ADD_ATTR: [ASIDE],
  ADD_URI_SAFE_ATTR: [ASIDE],
  // The app marks its own elements with them.
  ALLOW_DATA_ATTR: false,
  // Where links may lead: the web, this app, and what other applications open. Everything relative stays, too.
  ALLOWED_URI_REGEXP:
    /^(?:(?:https?|mailto|tel|sms|market|mv|weixin|alipays|qq|taobao|douyin):|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  // An element's name can't take the place of something that the page's own code looks for.
  SANITIZE_NAMED_PROPS: true,
  RETURN_DOM_FRAGMENT: true,
};

/** How text may look. Nothing else of its styles stays, since it could lie over the page or fetch something. */
const STYLES =
  /^(?:color|background-color|font-(?:size|style|weight)|text-(?:align|indent|decoration-(?:line|color))|line-height|letter-spacing|vertical-align|list-style-type|(?:margin|padding)-(?:top|right|bottom|left)|border-(?:top|right|bottom|left)-(?:width|style|color)|width|height)$/;

/** Makes a document of the service's ready to be shown. */
export function sanitizeHtml(html: string): DocumentFragment {
  const content = DOMPurify.sanitize(setStylesAside(html), rules) ?? document.createDocumentFragment();
  for (const element of content.querySelectorAll<HTMLElement>(`[${ASIDE}]`)) keepTextStyles(element);
  for (const picture of content.querySelectorAll('img')) {
    picture.src = resolveImageUrl(picture.getAttribute('src') ?? '');
    picture.loading = 'lazy';
  }
  return content;
}

/** The page's security policy allows no styles that a document brings along, and logs each that is as much as read. */
function setStylesAside(html: string): string {
  return html.replace(/<[a-z][^>]*/gi, (tag) => tag.replace(/([\s"'])style\s*=/gi, `$1 ${ASIDE}=`));
}

/** Writes them by code, which the policy leaves to the page. */
function keepTextStyles(element: HTMLElement): void {
  const written = document.createElement('span').style;
  written.cssText = element.getAttribute(ASIDE) ?? '';
  element.removeAttribute(ASIDE);
  for (const name of written)
    if (STYLES.test(name)) element.style.setProperty(name, written.getPropertyValue(name));
}
