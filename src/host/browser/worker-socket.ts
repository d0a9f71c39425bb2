import type { SocketNews, SocketOrder } from './socket-line';
import SocketWorker from './socket-worker?worker';

/**
 * A `WebSocket` for texts that come in crowds. A browser hands over a slow line's messages in pieces of a kilobyte, each in
 * a task of its own: here they are put together off the page's thread.
 */
export class WorkerSocket {
  onopen: () => void = () => {};
  onmessage: (message: { readonly data: string }) => void = () => {};
  onclose: () => void = () => {};
  private readonly worker = new SocketWorker();

  constructor(address: string) {
    this.worker.onmessage = ({ data: news }: MessageEvent<SocketNews>) => {
      if (typeof news === 'string') this.onmessage({ data: news });
      else if (news.isOpen) this.onopen();
      else this.end();
    };
    this.worker.onerror = () => this.end();
    this.order({ open: address });
  }

  send(text: string): void {
    this.order({ send: text });
  }

  close(): void {
    this.order({ close: true });
  }

  private end(): void {
    this.worker.terminate();
    this.onclose();
  }

  private order(order: SocketOrder): void {
    this.worker.postMessage(order);
  }
}
