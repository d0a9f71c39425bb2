import { SerialQueue } from '@/core/async/serial-queue';
import { withTimeOut } from '@/core/async/time-out';

/** So long the next one waits for work that hangs. */
const LONGEST_TURN_MS = 8000;

/** Work that is done one after another, but for what hangs: that goes on beside the next. */
export class Turns {
  private readonly queue = new SerialQueue();

  take<T>(work: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      void this.queue.add(() => {
        const running = work();
        running.then(resolve, reject);
        return withTimeOut(running, LONGEST_TURN_MS).catch(() => {});
      });
    });
  }
}
