import { Log } from '../log/log';
import { ApiException } from '../network/api-exception';
import { NetworkException } from '../network/network-exception';

/** What the service and the network say is made for the user. */
export function isForUser(error: unknown): error is ApiException | NetworkException {
  return error instanceof ApiException || error instanceof NetworkException;
}

/** Whatever fails without words for the user is logged, and the user reads `message`. */
export async function inUserWords<T>(log: string, message: string, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (isForUser(error)) throw error;
    Log.e(log, error);
    throw new ApiException(message);
  }
}
