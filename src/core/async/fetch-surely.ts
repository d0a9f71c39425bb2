import { Log } from '../log/log';
import { fetchCode } from './fetch-code';
import { sleep } from './sleep';

const RETRY_MS = 2000;

/** Fetches code that the app can't do without for long, and goes on trying until it is there. */
export async function fetchSurely<T>(load: () => Promise<T>): Promise<T> {
  for (;;) {
    try {
      return await fetchCode(load);
    } catch (error) {
      Log.w('[App] code could not be fetched, trying again', error);
      await sleep(RETRY_MS);
    }
  }
}
