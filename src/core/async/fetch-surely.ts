import { Log } from '../log/log';
import { sleep } from './sleep';

const RETRY_MS = 2000;

/**
 * Fetches code that the app can't do without for long, and goes on trying until it is there. `beforeRetry` hears why it
 * wasn't.
 */
export async function fetchSurely<T>(
  load: () => Promise<T>,
  beforeRetry?: (error: unknown) => Promise<void>,
): Promise<T> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      Log.w('[App] code could not be fetched, trying again', error);
      await sleep(RETRY_MS);
      await beforeRetry?.(error);
    }
  }
}
