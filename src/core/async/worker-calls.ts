/** Calls to a worker of the app's own, each answered once: `WorkerCalls` on the page, `answerCalls` in the worker. */
import { type Deferred, deferred } from './deferred';

interface Answer {
  readonly id: number;
  readonly answer?: unknown;
  readonly error?: unknown;
}

/** Opens the worker with the first call, and a new one with the next call after it has broken down. */
export class WorkerCalls<C> {
  private worker: Worker | null = null;
  private readonly waiting = new Map<number, Deferred<unknown>>();
  private count = 0;

  constructor(private readonly open: () => Worker) {}

  /** What is in `transfer` belongs to the worker from now on. */
  async call<T>(call: C, transfer: Transferable[] = []): Promise<T> {
    const id = ++this.count;
    this.worker ??= this.start();
    this.worker.postMessage({ id, call }, transfer);
    const end = deferred<unknown>();
    this.waiting.set(id, end);
    return end.promise as Promise<T>;
  }

  private start(): Worker {
    const worker = this.open();
    worker.onmessage = ({ data }: MessageEvent<Answer>) => {
      const end = this.waiting.get(data.id);
      this.waiting.delete(data.id);
      if ('error' in data) end?.reject(data.error);
      else end?.resolve(data.answer);
    };
    worker.onerror = ({ message }) => {
      worker.terminate();
      this.worker = null;
      const lost = [...this.waiting.values()];
      this.waiting.clear();
      for (const end of lost) end.reject(new Error(`The worker broke down: ${message}`));
    };
    return worker;
  }
}

/** What `answer` throws reaches the caller as the failure of its call. */
export function answerCalls<C>(answer: (call: C) => unknown): void {
  addEventListener('message', async ({ data: { id, call } }: MessageEvent<{ id: number; call: C }>) => {
    try {
      postMessage({ id, answer: await answer(call) } satisfies Answer);
    } catch (error) {
      postMessage({ id, error } satisfies Answer);
    }
  });
}
