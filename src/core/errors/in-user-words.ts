import { pick } from '../l10n/pick';
import { Log } from '../log/log';
import { ApiException } from '../network/api-exception';
import { NetworkException, type NetworkFailureKind } from '../network/network-exception';

/** What a failure says to the user, in their language; null where it has nothing to say to them. */
export function userWordsOf(error: unknown): string | null {
  if (error instanceof NetworkException) return networkWords[error.kind]();
  return error instanceof ApiException && !error.isTechnical ? error.message.trim() || null : null;
}

const unavailable = () =>
  pick('服务暂时不可用，请稍后重试', 'The service is unavailable. Please try again later');

const networkWords: Readonly<Record<NetworkFailureKind, () => string | null>> = {
  connection: () => pick('当前无网络连接，请检查网络', 'No network connection. Please check your network.'),
  timeout: () => pick('网络连接超时，请稍后重试', 'The connection timed out. Please try again later'),
  response: unavailable,
  other: unavailable,
  cancelled: () => null,
};

/** Whatever fails without words for the user is logged, and the user reads `message`. */
export async function inUserWords<T>(log: string, message: string, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    if (userWordsOf(error) !== null) throw error;
    Log.e(log, error);
    throw new ApiException(message);
  }
}
