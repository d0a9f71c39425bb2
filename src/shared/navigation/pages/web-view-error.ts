import { pick } from '@/core/l10n/pick';
import type { MvStateKind } from '@/uikit/feedback/state-view/mv-state-glyph';

/** What the user is told about a web page that didn't open. */
export interface WebViewError {
  readonly message: string;
  readonly glyph: MvStateKind;
  /** The browser may ask the user whether to go on all the same. */
  readonly mayOpenInBrowser: boolean;
}

const kinds: readonly (readonly [words: RegExp, zh: string, en: string, glyph: MvStateKind])[] = [
  [
    /ssl|certificate|tls/i,
    '连接不安全（SSL证书验证失败）',
    'The connection isn’t secure (SSL certificate error)',
    'lock',
  ],
  [/404|not found/i, '页面不存在（404）', 'Page not found (404)', 'search'],
  // The last two are what a platform says when the device is offline or the server doesn't answer.
  [
    /network|connection|timeout|disconnected|timed.out/i,
    '网络连接失败，请检查网络后重试',
    'No connection. Check your network and try again.',
    'noNetwork',
  ],
];

/** Made of what the platform says. */
export function classifyWebViewError(text: string): WebViewError {
  const kind = kinds.find(([words]) => words.test(text));
  if (!kind)
    return { message: text || pick('加载失败', 'Failed to load'), glyph: 'error', mayOpenInBrowser: false };
  const [, zh, en, glyph] = kind;
  return { message: pick(zh, en), glyph, mayOpenInBrowser: glyph === 'lock' };
}
