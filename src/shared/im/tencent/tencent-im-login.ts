import { Deadline } from '@/core/async/deadline';
import { SerialQueue } from '@/core/async/serial-queue';
import { Log } from '@/core/log/log';
import { imSdkChannel } from '@/host/channels/im-sdk';
import type { ImConnectionStatus } from '../im-connection-status';
import type { ImLogin } from '../im-service';
import { Turns } from '../turns';
import type { SdkCalls } from './sdk-calls';
import { type SdkLoginSnapshot, TencentImLoginStateMachine } from './tencent-im-login-state-machine';
import type { TencentImStart } from './tencent-im-start';

const TRANSITION_MS = 3000;

/**
 * Signs one user after another in to the messaging cloud and out of it, in the order in which it was asked. Whatever a
 * newer sign-in, a sign-out or the service itself has overtaken changes nothing any more.
 */
export class TencentImLogin {
  private readonly machine = new TencentImLoginStateMachine();
  private readonly turns = new Turns();
  private readonly selfInfo = new SerialQueue();
  /** What was asked for last, while it isn't done. */
  private running: { readonly userId: string; readonly answer: Promise<boolean> } | null = null;
  private signOuts = 0;
  /** Another one with each session and each end of one; asking for a session that stands already changes nothing. */
  private epoch = 0;
  private transition = Deadline.at(0);
  /** By the SDK's last word, which keeps the user signed in without a connection. */
  isLineUp = true;

  constructor(
    private readonly sdk: SdkCalls,
    private readonly start: TencentImStart,
    private readonly tell: (status: ImConnectionStatus, code?: number) => void,
  ) {}

  /** Null while nobody is signed in for good. */
  get userId(): string | null {
    return this.machine.phase === 'loggedIn' ? this.machine.userId : null;
  }

  get isInTransition(): boolean {
    return !this.transition.isOver;
  }

  /** Answers how to ask whether the user is still signed in, and nobody has been signed in or out since. */
  watchSession(): () => boolean {
    const { epoch } = this;
    return () => epoch === this.epoch && this.userId !== null;
  }

  login(user: ImLogin): Promise<boolean> {
    if (this.running?.userId === user.userId) return this.running.answer;
    const { signOuts } = this;
    const answer = this.turns.take(async () => signOuts === this.signOuts && this.signIn(user));
    const running = { userId: user.userId, answer };
    this.running = running;
    const end = () => {
      if (this.running === running) this.running = null;
    };
    answer.then(end, end);
    return answer;
  }

  async logout(): Promise<void> {
    this.signOuts++;
    this.epoch++;
    this.running = null;
    this.transition = Deadline.at(0);
    this.machine.markLoggedOut();
    await this.turns.take(async () => {
      if (!this.start.isDone) return;
      try {
        const { code, desc } = await this.sdk.invoke(imSdkChannel, 'logout');
        if (code !== 0) Log.w(`[TencentImService] logout 失败 code=${code} desc=${desc}`);
      } catch (error) {
        Log.e('[TencentImService] logout 异常', error);
      }
    });
  }

  /** The service has ended the session. Answers whether there still was one. */
  end(phase: 'kicked' | 'userSigExpired'): boolean {
    if (this.machine.phase === 'loggedOut') return false;
    this.epoch++;
    this.running = null;
    this.machine.markEnded(phase);
    return true;
  }

  private async signIn(user: ImLogin): Promise<boolean> {
    let { epoch } = this;
    const isOvertaken = () => epoch !== this.epoch;
    const userId = user.userId.trim();
    const fail = (why: string, code?: number) => {
      Log.w(`[TencentImService] login 失败：${why}`);
      this.machine.markLoggedOut();
      this.tell('failed', code);
      return false;
    };
    await this.start.ensure(null);
    if (isOvertaken()) return false;
    if (!this.start.isDone) return fail('SDK 未初始化');
    if (!userId) return fail('userId 为空');
    const sdk = await this.readSnapshot();
    if (isOvertaken()) return false;

    const { action, reason } = this.machine.decideBeforeLogin(userId, sdk);
    Log.i(`[TencentImService] login 决策 action=${action} ${reason}`);
    if (action === 'waitInFlight') return false;
    if (action === 'callSdkLogin') {
      epoch = ++this.epoch;
      this.transition = Deadline.in(TRANSITION_MS);
      this.machine.markLoggingIn(userId);
      this.tell('connecting');
      if (isOvertaken()) return false;
      const userSig = user.userSig.trim();
      if (!userSig) return fail('无法解析 UserSig');
      try {
        const { code, desc } = await this.sdk.invoke(imSdkChannel, 'login', { userId, userSig });
        if (isOvertaken()) {
          Log.w('[TencentImService] 忽略已失效的登录回包');
          return false;
        }
        if (code !== 0) return fail(`code=${code} desc=${desc}`, code);
        this.isLineUp = true;
      } catch (error) {
        if (isOvertaken()) return false;
        Log.e('[TencentImService] login 异常', error);
        return fail('SDK 异常');
      }
    }
    this.machine.markLoggedIn(userId);
    void this.tellSelfInfo(user);
    this.tell(this.isLineUp ? 'connected' : 'connecting');
    return true;
  }

  private async readSnapshot(): Promise<SdkLoginSnapshot> {
    try {
      const [status, user] = await Promise.all([
        this.sdk.invoke(imSdkChannel, 'getLoginStatus'),
        this.sdk.invoke(imSdkChannel, 'getLoginUser'),
      ]);
      return { status: status.data, userId: user.data };
    } catch (error) {
      Log.e('[TencentImService] SDK 登录快照异常', error);
      return { status: null, userId: null };
    }
  }

  /** How the user's messages are signed. */
  private async tellSelfInfo({ nickName, avatarUrl }: ImLogin): Promise<void> {
    const info = { nickName: nickName?.trim() || null, faceUrl: avatarUrl?.trim() || null };
    if (!info.nickName && !info.faceUrl) return;
    const isStillIn = this.watchSession();
    try {
      await this.selfInfo.add(async () => {
        if (!isStillIn()) return;
        const { code, desc } = await this.sdk.invoke(imSdkChannel, 'setSelfInfo', info);
        if (code !== 0) Log.w(`[TencentImService] setSelfInfo 失败 code=${code} desc=${desc}`);
      });
    } catch (error) {
      Log.e('[TencentImService] setSelfInfo 异常', error);
    }
  }
}
