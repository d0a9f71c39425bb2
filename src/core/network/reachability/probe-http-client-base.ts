import { Log } from '../../log/log';
import type { ApiHttpClient } from '../api-http-client';

export const PROBE_MS = 4000;

/** Whether anybody answers at the client's address, whatever the answer says. Asks once, and as nobody. */
export async function probeHttpClientBase(client: ApiHttpClient): Promise<boolean> {
  try {
    await client.raw('/', {
      method: 'HEAD',
      timeout: PROBE_MS,
      accepts: (status) => status < 500,
      flags: { networkReachabilityProbe: true, skipHttpRetry: true, skipAuthHeader: true },
    });
    return true;
  } catch (error) {
    Log.w(`网络可达性轻量探测失败: ${error instanceof Error ? error.name : typeof error}`);
    return false;
  }
}
