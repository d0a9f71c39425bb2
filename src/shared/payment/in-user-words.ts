import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';

/** What the service and the network say is made for the user; whatever else fails is logged, and the user reads `message`. */
export async function inUserWords<T>(log: string, message: string, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (error instanceof ApiException || error instanceof NetworkException) throw error;
    Log.e(log, error);
    throw new ApiException(message);
  }
}
