import { type Deferred, deferred } from '@/core/async/deferred';
import { TimeOutError, withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import { type WuKongImApi, wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provide } from '@/core/state/provider';
import { imSdkCodes } from '@/host/channels/im-sdk';
import type { ImCommand } from './im-command';
import type { ImConnectionStatus } from './im-connection-status';
import type { ImMessage } from './im-message';
import { type ImService, imServiceProvider } from './im-service';
import { ImSessionCredentials, isReusable, isValid } from './im-session-credentials';
import { Turns } from './turns';

/**
 * The signed-in user's one session with the messaging cloud, which live rooms use too. Its operations run one after
 * another.
 */
export interface IImSessionCoordinator
  extends Pick<
    ImService,
    'addMessageListener' | 'removeMessageListener' | 'addCommandListener' | 'removeCommandListener'
  > {
  /**
   * Answers with what the user is signed in, or is being signed in: whoever needs the connection asks
   * `hasActiveUserSession` afterwards. Fails when the service gives no credentials, and when the user signs out meanwhile.
   */
  ensureUserSession(timeOutMs?: number): Promise<ImSessionCredentials>;
  /** The same for a live room. Never fails; answers whether there is a session or will be one. */
  ensureLiveSession(timeOutMs?: number): Promise<boolean>;
  /** For a room that comes back to the front; asks the service for nothing. */
  reconnectLiveSession(timeOutMs?: number): Promise<boolean>;
  /** The user stays signed in. */
  releaseLiveSession(): Promise<void>;
  /** Ends the session of whoever was signed in. The next one begins with `ensureUserSession`. */
  logoutUserSession(): Promise<void>;
  /** Signed in and connected. */
  readonly hasActiveUserSession: boolean;
  readonly hasLiveSession: boolean;
  /** Counts the sign-outs: another number is another session, even of the same user. */
  readonly userSessionEpoch: number;
  /** Who is signed in to the messaging cloud, connected or not: `u_10086`. */
  readonly currentUid: string | null;
  /** Kept after a failed sign-in, gone with a sign-out and when the user was kicked offline. */
  readonly lastCredentials: ImSessionCredentials | null;
}

const SIGN_IN_MS = 5000;

/** The user has signed out, or another one has signed in, while an operation was under way. */
export class ImSessionEndedError extends Error {
  override readonly name = 'ImSessionEndedError';
}

export class ImSessionCoordinator implements IImSessionCoordinator {
  private readonly turns = new Turns();
  private credentials: ImSessionCredentials | null = null;
  private activeUid: string | null = null;
  /** Whose sign-in is under way, or has taken longer than somebody wanted to wait. */
  private pendingUid: string | null = null;
  private isConnected = false;
  private isLive = false;
  /** Somebody has asked for a session, and neither a sign-out nor another phone has ended it since. */
  private isWanted = false;
  private epoch = 0;
  /** Fails with the next sign-out, and with it whatever waits. */
  private end = ending();
  private isRenewing = false;

  constructor(
    private readonly im: ImService,
    private readonly api: Pick<WuKongImApi, 'registerOrLogin'>,
  ) {
    im.addConnectionStatusListener('im_session_coordinator_state', (status, code) =>
      this.followConnection(status, code),
    );
  }

  get hasActiveUserSession(): boolean {
    return this.isConnected && this.activeUid !== null;
  }

  get hasLiveSession(): boolean {
    return this.isLive;
  }

  get userSessionEpoch(): number {
    return this.epoch;
  }

  get currentUid(): string | null {
    return this.activeUid;
  }

  get lastCredentials(): ImSessionCredentials | null {
    return this.credentials;
  }

  ensureUserSession(timeOutMs = SIGN_IN_MS): Promise<ImSessionCredentials> {
    return this.inSession(() => this.ensure(timeOutMs));
  }

  async ensureLiveSession(timeOutMs = SIGN_IN_MS): Promise<boolean> {
    try {
      await this.inSession(async () => {
        const { uid } = await this.ensure(timeOutMs);
        if (!this.hasActiveUserSession)
          Log.w(
            `[ImSessionCoordinator] 稳定身份进直播：用户会话未在超时内就绪， 仍返回凭证可用状态 uid=${uid}`,
          );
        this.isLive = true;
      });
      return true;
    } catch (error) {
      Log.e('[ImSessionCoordinator] 稳定身份进直播失败', error);
      return false;
    }
  }

  reconnectLiveSession(timeOutMs = SIGN_IN_MS): Promise<boolean> {
    return this.inSession(async () => {
      const { credentials } = this;
      if (!credentials || !isReusable(credentials)) {
        Log.w('[ImSessionCoordinator] 稳定身份重连失败：无有效用户凭证');
        return false;
      }
      const isIn = await this.signIn(credentials, timeOutMs);
      if (!isIn) Log.w('[ImSessionCoordinator] 稳定身份重连：用户会话未就绪');
      return isIn;
    });
  }

  releaseLiveSession(): Promise<void> {
    return this.turns.take(async () => {
      this.isLive = false;
    });
  }

  /** Waits for nothing that runs: from this moment on nothing of the old session counts. */
  async logoutUserSession(): Promise<void> {
    this.epoch++;
    this.end.reject(new ImSessionEndedError('The user has signed out'));
    this.end = ending();
    this.isLive = false;
    this.forgetSession();
    try {
      await this.im.logout();
    } catch (error) {
      Log.e('[ImSessionCoordinator] 普通用户 IM 登出失败，已清理本地会话缓存', error);
    }
  }

  /** What the network has kept from standing is made now: not everybody who hears by it would ask again. */
  async networkIsBack(): Promise<void> {
    if (!this.isWanted || this.activeUid !== null) return;
    try {
      await this.ensureUserSession();
    } catch (error) {
      Log.w('[ImSessionCoordinator] 网络恢复后登录失败', error);
    }
  }

  addMessageListener(key: string, hear: (message: ImMessage) => void): void {
    this.im.addMessageListener(key, hear);
  }

  removeMessageListener(key: string): void {
    this.im.removeMessageListener(key);
  }

  addCommandListener(key: string, hear: (command: ImCommand) => void): void {
    this.im.addCommandListener(key, hear);
  }

  removeCommandListener(key: string): void {
    this.im.removeCommandListener(key);
  }

  /** Runs in its turn, unless the session in which it was asked for ends before: then it fails at once. */
  private inSession<T>(work: () => Promise<T>): Promise<T> {
    const { end } = this;
    const run = () => (end === this.end ? Promise.race([work(), end.promise]) : end.promise);
    return Promise.race([this.turns.take(run), end.promise]);
  }

  private async ensure(timeOutMs: number): Promise<ImSessionCredentials> {
    const { epoch } = this;
    this.isWanted = true;
    // What stands needs no signature: a phone whose clock is wrong would ask for another one again and again.
    if (this.credentials && this.hasActiveUserSession && this.activeUid === this.credentials.uid)
      return this.credentials;
    const known = this.credentials && isReusable(this.credentials) ? this.credentials : null;
    const credentials = known ?? ImSessionCredentials.fromJson(await this.api.registerOrLogin());
    if (epoch !== this.epoch) throw new ImSessionEndedError('The user has signed out');
    if (!isValid(credentials)) throw new Error('腾讯云 IM 登录凭证为空（需 uid + userSig）');
    this.credentials = credentials;
    if (!(await this.signIn(credentials, timeOutMs)))
      Log.w(`[ImSessionCoordinator] 普通用户 IM 连接未在限定时间内就绪 uid=${credentials.uid}`);
    return credentials;
  }

  /** Answers whether the user is in within the time. A sign-in that takes longer still counts when it ends. */
  private async signIn(credentials: ImSessionCredentials, timeOutMs: number): Promise<boolean> {
    const { epoch } = this;
    const { uid, userSig, sdkAppId, nickName, avatarUrl } = credentials;
    [this.activeUid, this.pendingUid, this.isConnected] = [null, uid, false];
    await this.im.ensureInitialized(sdkAppId);
    if (epoch !== this.epoch) return false;
    const signingIn = this.im.login({ userId: uid, userSig: userSig ?? '', nickName, avatarUrl });
    try {
      const isIn = await withTimeOut(signingIn, timeOutMs);
      // Signed in, but without a line just now: that comes back by itself.
      if (epoch === this.epoch && this.pendingUid === uid)
        [this.activeUid, this.pendingUid] = [isIn ? uid : null, null];
      return isIn && this.hasActiveUserSession;
    } catch (error) {
      if (error instanceof TimeOutError) return false;
      throw error;
    }
  }

  private followConnection(status: ImConnectionStatus, code: number | null): void {
    if (status === 'connected') {
      this.activeUid = this.pendingUid ?? this.activeUid;
      this.pendingUid = null;
    }
    this.isConnected = status === 'connected' && this.activeUid !== null;
    if (status === 'kickedOffline') {
      Log.w('[ImSessionCoordinator] IM 被踢下线，仅清空 IM 凭据缓存');
      this.forgetSession();
    }
    if (status === 'failed' && code === imSdkCodes.signatureExpired) void this.renew();
  }

  /** A new signature, and with it a new session. */
  private async renew(): Promise<void> {
    if (this.isRenewing) return;
    this.isRenewing = true;
    this.forgetSession();
    try {
      await this.ensureUserSession();
    } catch (error) {
      Log.e('[ImSessionCoordinator] UserSig 过期后自动换签重登失败', error);
    } finally {
      this.isRenewing = false;
    }
  }

  private forgetSession(): void {
    this.isWanted = false;
    [this.credentials, this.activeUid, this.pendingUid, this.isConnected] = [null, null, null, false];
  }
}

function ending(): Deferred<never> {
  const end = deferred<never>();
  end.promise.catch(() => {});
  return end;
}

export const imSessionCoordinatorProvider = provide<IImSessionCoordinator>(
  'imSessionCoordinatorProvider',
  (ref) => {
    const coordinator = new ImSessionCoordinator(
      ref.handle(imServiceProvider),
      ref.handle(wuKongImApiProvider),
    );
    ref.listen(networkReachabilityRecoveryProvider, () => void coordinator.networkIsBack());
    return coordinator;
  },
  { keep: 'app' },
);
