import { sleep } from '../async/sleep';
import { Log } from '../log/log';
import type { FailureStep } from './http-pipeline';
import type { HttpRequest } from './http-request';
import { NetworkException } from './network-exception';

const MOST_RETRIES = 3;
const REPEATABLE_METHODS = ['GET', 'HEAD', 'OPTIONS'];
const PASSING_STATUSES = [408, 429, 500, 502, 503, 504];
const FIRST_DELAY_MS = 1000;
const LONGEST_DELAY_MS = 10_000;
const JITTER = 0.3;

/** Sends what changes nothing on the server once more when the failure may pass, unless the device is offline. */
export function retryStep(hasConnection: () => Promise<boolean>): FailureStep {
  return async (exchange, failure) => {
    const { request, retries } = exchange;
    if (!(failure instanceof NetworkException && mayPass(failure) && isRepeatable(request))) return 'pass';
    // Without the query, which may hold what no log should.
    const name = `${request.method} ${request.url.pathname}`;
    if (retries >= MOST_RETRIES) {
      Log.w(`[RetryInterceptor] 已达最大重试次数 (${MOST_RETRIES})，不再重试: ${name}`);
      return 'pass';
    }
    if (!(await hasConnection().catch(() => true))) {
      Log.i(`[RetryInterceptor] 设备离线，跳过重试: ${name}`);
      return 'pass';
    }
    const delay = delayBeforeRetry(retries);
    Log.i(
      `[RetryInterceptor] 第 ${retries + 1}/${MOST_RETRIES} 次重试，延迟 ${delay}ms: ${name} (错误: ${failure.kind})`,
    );
    // A request that is cancelled meanwhile goes on too, and ends as a cancelled one before anything is sent.
    await sleep(delay, request.signal).catch(() => {});
    exchange.retries++;
    return 'again';
  };
}

function isRepeatable({ method, flags }: HttpRequest): boolean {
  return !flags.skipHttpRetry && REPEATABLE_METHODS.includes(method);
}

function mayPass({ kind, statusCode }: NetworkException): boolean {
  return kind === 'connection' || kind === 'timeout' || PASSING_STATUSES.includes(statusCode ?? 0);
}

function delayBeforeRetry(retries: number): number {
  const delay = Math.min(FIRST_DELAY_MS * 2 ** retries, LONGEST_DELAY_MS);
  return Math.round(delay + delay * JITTER * Math.random());
}
