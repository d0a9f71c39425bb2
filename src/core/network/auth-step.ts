/**
 * Lends requests the session's token, and renews the session when the service refuses it.
 *
 * - Only the service's own addresses ever see the token. It is read for every attempt, so a new one counts at once.
 * - Requests that are refused together cause one refresh, and each is sent once more with the new token. One that comes
 *   back refused when the refresh is over needs no second one.
 * - A request made for one user is never sent with another's token, and never ends another's session.
 * - A session that can't be renewed is ended on this device. Who caused that waits for it, but not for long.
 */
import { SingleFlight } from '../async/single-flight';
import { withTimeOut } from '../async/time-out';
import { Env } from '../config/env';
import { Log } from '../log/log';
import { provide } from '../state/provider';
import { type SecureStorageService, secureStorageServiceProvider } from '../storage/secure-storage-service';
import { ApiException } from './api-exception';
import type { AuthNetworkBindings } from './auth-network-bindings';
import type { Exchange, Failure, Verdict } from './http-pipeline';
import { NetworkException } from './network-exception';

const ACCESS_REFUSED_CODES = ['A00004', 'UNAUTHORIZED', '401'];
const SESSION_DEAD_CODE = 'A00003';
const REFRESH_PATH = '/auth/device-sessions/refresh';
const MOST_REFRESH_ATTEMPTS = 3;
const LOGOUT_LIMIT_MS = 5000;

type RefreshOutcome = 'success' | 'failed' | 'unauthorized' | 'networkExhausted';

export class AuthStep {
  private bindings: AuthNetworkBindings | null = null;
  private readonly trustedOrigins: readonly string[];
  /** By the token that was refused. */
  private readonly renewals = new SingleFlight<string | null>();
  private isEndingSession = false;

  /** `trusted`: the addresses whose hosts may see the token. */
  constructor(
    private readonly store: Pick<SecureStorageService, 'read'>,
    trusted: readonly string[],
  ) {
    this.trustedOrigins = trusted.map((address) => new URL(address).origin);
  }

  bind(bindings: AuthNetworkBindings): void {
    this.bindings = bindings;
  }

  readonly authorize = async (exchange: Exchange): Promise<Readonly<Record<string, string>>> => {
    const { url, headers, flags } = exchange.request;
    const hasOwnToken = Object.keys(headers).some((name) => name.toLowerCase() === 'authorization');
    if (flags.skipAuthHeader || hasOwnToken || !this.trustedOrigins.includes(url.origin)) return {};

    // The user before the token: if the account changes in between, the request counts as the old user's.
    const before = exchange.session;
    const userId = flags.isForAnybody ? null : (before?.userId ?? this.bindings?.currentUserId() ?? null);
    // The next user's token is there before anybody is told of them.
    const reading = userId !== null && this.bindings ? this.bindings.tokenOf(userId) : this.storedToken();
    const token = await reading.catch((error) => {
      Log.w('登录凭证无法读取', error);
      // A guest's answer would be taken for the user's.
      if (userId !== null) throw new NetworkException('The session can’t be read');
      return null;
    });
    if (token === undefined || (before && !this.isStillFor(before.userId)))
      throw NetworkException.cancelled();
    exchange.session = { userId, token };
    return token ? { authorization: token } : {};
  };

  readonly onFailure = async (exchange: Exchange, failure: Failure): Promise<Verdict> => {
    const { request, session } = exchange;
    if (request.flags.skipAuthRefresh || exchange.isReplay) return 'reject';
    const isRefused = isAccessRefused(failure);
    if (!session || !(isRefused || isSessionDead(failure))) return 'pass';
    if (request.url.pathname.includes(REFRESH_PATH)) return 'reject';
    if (!this.bindings) {
      Log.e('AuthInterceptor 尚未绑定会话处理器，无法续期');
      return 'reject';
    }
    if (!this.isStillFor(session.userId)) return 'reject';

    const { bindings } = this;
    let isLeader = false;
    const isRenewed = await this.renewals.run(session.token, () => {
      isLeader = true;
      return this.renew(bindings, session.token, failure);
    });
    if (!this.isStillFor(session.userId)) return 'reject';
    // A guest's request may find that somebody has signed in since.
    if (!isRenewed && isLeader && (await this.storedToken()) === session.token)
      await this.endSession(bindings, session.token);
    if (!isRenewed || !isRefused) return 'reject';
    exchange.isReplay = true;
    return 'again';
  };

  /** Whether the session still belongs to the user whom a request was made for. */
  private isStillFor(userId: string | null): boolean {
    if (!this.bindings) return true;
    const now = this.bindings.currentUserId();
    return !this.bindings.isAccountSwitching() && (userId === null || now === null || userId === now);
  }

  private async storedToken(): Promise<string | null> {
    return (await this.store.read('auth_token')) || null;
  }

  /** Whether another token stands in the refused one's place. */
  private async renew(
    bindings: AuthNetworkBindings,
    refused: string | null,
    failure: Failure,
  ): Promise<boolean> {
    try {
      if ((await this.storedToken()) !== refused) return true;
      if (!isAccessRefused(failure)) {
        Log.w('收到 refresh 过期业务码 A00003，执行会话软退出');
        return false;
      }
      const status = failure instanceof NetworkException ? failure.statusCode : 200;
      Log.i(`收到未授权响应（http=${status}, biz=${businessCodeOf(failure) ?? '-'}），触发刷新 Token...`);
      if (!(await bindings.resolveActiveRefreshToken())) {
        Log.w('Refresh Token 不存在，执行会话软退出');
        return false;
      }
      const outcome = await this.refresh(bindings, refused);
      if (outcome !== 'success') Log.e(`Token 刷新失败（${outcome}），执行会话软退出`);
      return outcome === 'success';
    } catch (error) {
      Log.e('Token 刷新过程发生异常', error);
      return false;
    }
  }

  private async refresh(bindings: AuthNetworkBindings, refused: string | null): Promise<RefreshOutcome> {
    for (let attempt = 1; attempt <= MOST_REFRESH_ATTEMPTS; attempt++) {
      try {
        await bindings.refreshCurrentDeviceSession(refused);
        return (await this.storedToken()) && (await this.store.read('refresh_token')) ? 'success' : 'failed';
      } catch (error) {
        if (isAccessRefused(error) || isSessionDead(error)) return 'unauthorized';
        if (!(error instanceof NetworkException) || error.statusCode !== null) {
          Log.e('Token 刷新非网络失败', error);
          return 'failed';
        }
        Log.w(`Token 刷新网络失败，第 ${attempt}/${MOST_REFRESH_ATTEMPTS} 次`, error);
      }
    }
    return 'networkExhausted';
  }

  private async endSession(bindings: AuthNetworkBindings, refused: string | null): Promise<void> {
    if (this.isEndingSession) return Log.w('软退出已触发，跳过重复调用');
    this.isEndingSession = true;
    try {
      await withTimeOut(bindings.expireLocalSessionDueToAuthFailure(refused), LOGOUT_LIMIT_MS);
    } catch (error) {
      Log.e('执行会话软退出异常', error);
    } finally {
      this.isEndingSession = false;
    }
  }
}

function businessCodeOf(failure: unknown): string | null {
  if (failure instanceof ApiException) return failure.code?.trim() ?? null;
  return failure instanceof NetworkException ? (failure.businessCode?.trim() ?? null) : null;
}

function isAccessRefused(failure: unknown): boolean {
  if (failure instanceof NetworkException && failure.statusCode === 401) return true;
  return ACCESS_REFUSED_CODES.includes(businessCodeOf(failure)?.toUpperCase() ?? '');
}

function isSessionDead(failure: unknown): boolean {
  return businessCodeOf(failure)?.toUpperCase() === SESSION_DEAD_CODE;
}

export const authStepProvider = provide(
  'authStepProvider',
  (ref) => new AuthStep(ref.handle(secureStorageServiceProvider), [Env.instance.baseUrl]),
  { keep: 'app' },
);
