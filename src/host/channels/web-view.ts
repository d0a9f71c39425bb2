import { channel, method } from '../channel';
import { nothing, number, orNull, record, text } from '../shapes';

export interface WebViewContent {
  /** A web page's address, "about:blank" among them; no other scheme. */
  readonly url: string;
  /** Shown in place of what stands at the address. */
  readonly html: string | null;
  /** Where the document's relative links begin; null leaves them without a beginning. */
  readonly baseUrl: string | null;
}

/** How far a web page is. */
export interface WebViewState {
  /** From 0 to 100, which is when it has finished. */
  readonly percent: number;
  /** What went wrong, in the platform's words; null while nothing did. */
  readonly failure: string | null;
}

export type WebViewMove = 'back' | 'forward' | 'reload';

/**
 * A web page inside the application. It isn't ours: it must never reach the application's own page, its storage or
 * this bridge. Whatever it links to opens in it.
 *
 * `view` names it, and is the id of the element whose place in the application's page it takes.
 *
 * - `open` answers at once, and `changed` tells how it goes from there: with the page itself, not with what is in it.
 *   A wrong certificate is a failure, an error status of the server isn't.
 * - `move` goes back or forward in what was shown there, or loads the page again.
 */
export const webViewChannel = channel(
  'morvane/web_view',
  {
    open: method<WebViewContent & { view: string }, void>(nothing),
    move: method<{ view: string; to: WebViewMove }, void>(nothing),
    close: method<{ view: string }, void>(nothing),
  },
  {
    changed: record<WebViewState & { view: string }>({ view: text, percent: number, failure: orNull(text) }),
  },
);
