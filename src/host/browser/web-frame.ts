import { type Cancel, clock } from '@/core/async/clock';
import { Env } from '@/core/config/env';
import type { WebViewContent, WebViewMove, WebViewState } from '../channels/web-view';

/** Some pages never finish. */
const MOST_MS = 20_000;
const TICK_MS = 200;

interface Surroundings {
  changed(state: WebViewState): void;
  /** What goes wrong in place of loading; null when nothing does. */
  fault(): string | null;
}

/**
 * A web page in a frame that reaches nothing of the app around it. Of a page that isn't the local service's, a browser
 * tells no more than that something has loaded, be it its own page about an error.
 */
export class WebFrame {
  private frame: HTMLIFrameElement | null = null;
  private stopTicking: Cancel = () => {};
  /** What was shown one after another: first the content itself, then the addresses that pages told. */
  private visited: readonly (string | null)[] = [null];
  private at = 0;
  private isArriving = true;

  constructor(
    private readonly place: HTMLElement,
    private readonly content: WebViewContent,
    private readonly around: Surroundings,
  ) {
    window.addEventListener('message', this.hear);
    this.show();
  }

  move(to: WebViewMove): void {
    const next = this.at + { back: -1, forward: 1, reload: 0 }[to];
    if (this.visited[next] === undefined) return;
    this.at = next;
    this.show();
  }

  close(): void {
    window.removeEventListener('message', this.hear);
    this.stopTicking();
    this.frame?.remove();
  }

  /** Each time in a new frame, since one that goes on to another page leaves its mark in the browser's history. */
  private show(): void {
    this.stopTicking();
    this.frame?.remove();
    const frame = document.createElement('iframe');
    frame.setAttribute('sandbox', 'allow-scripts allow-forms allow-popups');
    frame.referrerPolicy = 'no-referrer';
    frame.name = this.place.id;
    this.frame = frame;
    this.isArriving = true;
    const fault = this.around.fault();
    if (fault) {
      this.around.changed({ percent: 0, failure: null });
      this.stopTicking = clock.after(TICK_MS, () => this.around.changed({ percent: 0, failure: fault }));
      return;
    }
    this.tick(0, clock.now() + MOST_MS);
    const finish = () => {
      this.stopTicking();
      this.around.changed({ percent: 100, failure: null });
    };
    const address = this.visited[this.at];
    const { url, html, baseUrl } = this.content;
    if (address || html === null) {
      Object.assign(frame, { src: address ?? url, onload: finish });
      this.place.append(frame);
    } else {
      this.place.append(frame);
      // Not before: the empty frame has just told that it is there.
      frame.onload = finish;
      sendDocument(frame.name, withBase(html, baseUrl));
    }
  }

  /** Nobody knows how far a page is. It comes ever closer to its end and never gets there. */
  private tick(percent: number, until: number): void {
    this.around.changed({ percent, failure: null });
    this.stopTicking = clock.after(TICK_MS, () => {
      if (clock.now() < until) this.tick(percent + (90 - percent) / 5, until);
      else this.around.changed({ percent, failure: 'timeout' });
    });
  }

  private readonly hear = ({ source, data }: MessageEvent): void => {
    if (!source || source !== this.frame?.contentWindow || !/^https?:/.test(String(data))) return;
    if (!this.isArriving) this.visited = [...this.visited.slice(0, ++this.at), data];
    this.isArriving = false;
  };
}

function withBase(html: string, baseUrl: string | null): string {
  if (baseUrl === null) return html;
  const base = document.createElement('base');
  base.href = baseUrl;
  return html.replace(/^\s*(<!doctype[^>]*>)?/i, (start) => start + base.outerHTML);
}

/** A document that came from the app itself would have to keep to the app's own policy. */
function sendDocument(target: string, html: string): void {
  const form = document.createElement('form');
  Object.assign(form, {
    method: 'post',
    action: `${Env.instance.baseUrl}/web/document`,
    target,
    hidden: true,
  });
  const field = document.createElement('textarea');
  Object.assign(field, { name: 'html', value: html });
  form.append(field);
  document.body.append(form);
  form.submit();
  form.remove();
}
