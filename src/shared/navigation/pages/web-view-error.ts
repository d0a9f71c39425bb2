import type { MvStateKind } from '@/uikit/feedback/state-view/mv-state-glyph';

/** What the user is told about a web page that didn't open. */
export interface WebViewError {
  readonly message: string;
  readonly glyph: MvStateKind;
  /** The browser may ask the user whether to go on all the same. */
  readonly mayOpenInBrowser: boolean;
}

const kinds: readonly (readonly [words: RegExp, message: string, glyph: MvStateKind])[] = [
  [/ssl|certificate|tls/i, '连接不安全（SSL证书验证失败）', 'lock'],
  [/404|not found/i, '页面不存在（404）', 'search'],
  // The last two are what a platform says when the device is offline or the server doesn't answer.
  [/network|connection|timeout|disconnected|timed.out/i, '网络连接失败，请检查网络后重试', 'noNetwork'],
];

/** Made of what the platform says. */
export function classifyWebViewError(text: string): WebViewError {
  const [, message, glyph] = kinds.find(([words]) => words.test(text)) ?? [null, text || '加载失败', 'error'];
  return { message, glyph, mayOpenInBrowser: glyph === 'lock' };
}
