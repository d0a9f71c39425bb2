import { type Deferred, deferred } from './deferred';
import { sleep } from './sleep';

/** After two readings in a row the next one waits this long, which spares the service. */
const REST_MS = 2000;

/**
 * One reading under way and one after it, however many ask. Everybody waits for a reading that began after they asked, so
 * that no answer is older than one that was there before it, and the last change is never missed.
 */
export function freshReadings<T>(read: () => Promise<T>): () => Promise<T> {
  let isRunning = false;
  let waiting: Deferred<T> | null = null;

  const run = async () => {
    isRunning = true;
    for (let inRow = 1; waiting; inRow++) {
      if (inRow > 2) {
        await sleep(REST_MS);
        inRow = 1;
      }
      const asked: Deferred<T> = waiting;
      waiting = null;
      await read().then(asked.resolve, asked.reject);
    }
    isRunning = false;
  };

  return () => {
    waiting ??= deferred<T>();
    const { promise } = waiting;
    if (!isRunning) void run();
    return promise;
  };
}
