import { Log } from '@/core/log/log';
import {
  type WebViewContent,
  type WebViewMove,
  type WebViewState,
  webViewChannel,
} from '@/host/channels/web-view';
import type { HostBridge } from '@/host/host-bridge';
import { parseUri } from '../protocol/uri';

const BLANK = 'about:blank';

/** One web page as the host shows it, from its opening to its end. */
export class WebViewHost {
  private current: WebViewState = { percent: 0, failure: null };
  private tell = () => {};
  private stop = () => {};
  /** The host has it, and can load it again. */
  private isOpen = false;

  constructor(
    private readonly bridge: HostBridge,
    /** The id of the element whose place the web page takes. */
    private readonly view: string,
    /** Null is shown as a failure: there is nothing that may be opened. */
    private readonly content: WebViewContent | null,
  ) {}

  readonly subscribe = (tell: () => void): (() => void) => {
    this.tell = tell;
    return () => {
      this.tell = () => {};
    };
  };

  readonly state = (): WebViewState => this.current;

  open(): void {
    this.stop = this.bridge.listen(
      webViewChannel,
      'changed',
      ({ view, ...state }) => view === this.view && this.set(state),
    );
    this.load();
  }

  private load(): void {
    this.ask(async (content) => {
      await this.bridge.invoke(webViewChannel, 'open', { view: this.view, ...content });
      this.isOpen = true;
    });
  }

  /** What is shown stays in sight until it has loaded again. */
  refresh(): void {
    this.set({ percent: 0, failure: null });
    if (this.isOpen) this.move('reload');
    else this.load();
  }

  move(to: WebViewMove): void {
    this.ask(() => this.bridge.invoke(webViewChannel, 'move', { view: this.view, to }));
  }

  dispose(): void {
    this.stop();
    this.ask(() => this.bridge.invoke(webViewChannel, 'close', { view: this.view }));
  }

  private ask(what: (content: WebViewContent) => Promise<void>): void {
    if (!this.content) return this.set({ percent: 0, failure: '' });
    what(this.content).catch((error) => {
      Log.w('[WebView] 宿主无法显示网页', error);
      this.set({ percent: 0, failure: '' });
    });
  }

  private set(state: WebViewState): void {
    this.current = state;
    this.tell();
  }
}

/**
 * What may be shown of what a link or a caller asks for: a document, or else what stands at the address, which is a
 * web page's and nothing else. Null when nothing is left.
 */
export function webViewContent(
  url: string,
  html?: string | null,
  baseUrl: string | null = null,
): WebViewContent | null {
  const address = url.trim();
  if (html?.trim()) {
    const base = baseUrl ?? address;
    return { url: isWeb(address) ? address : BLANK, html, baseUrl: isWeb(base) ? base : null };
  }
  return isWeb(address) || address.toLowerCase() === BLANK
    ? { url: address, html: null, baseUrl: null }
    : null;
}

function isWeb(address: string): boolean {
  const uri = parseUri(address);
  return uri !== null && uri.host !== '' && /^https?$/.test(uri.scheme);
}
