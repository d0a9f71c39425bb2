/**
 * The state behind the two sign-in pages, and everything that they can do. One thing runs at a time: while it does, all
 * other commands are left undone, so that a double tap starts one sign-in.
 *
 * What goes wrong is no exception for the pages but the state's `failure`, which is gone with the next command.
 */
import { Deadline } from '@/core/async/deadline';
import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import type { LoginCodeSendResult, PendingBinding } from '@/core/network/api/auth/auth-api';
import { Controller, provideController } from '@/core/state/provider';
import type { User } from '@/shared/account/user';
import { authRepositoryProvider } from '../../data/auth-repository';
import { oneClickLoginServiceProvider } from '../../data/chuanglan-one-click-login-service';
import { oneClickLoginPrewarmProvider } from '../../data/one-click-login-prewarm';
import { wechatAppAuthServiceProvider } from '../../data/wechat-app-auth-channel-service';
import {
  endsWechatBinding,
  type LoginFailure,
  type LoginStep,
  loginFailureOf,
} from '../../domain/login-failure';
import { OneClickLoginException, type OneClickPrePhoneInfo } from '../../domain/one-click-login';
import { authControllerProvider } from '../session/auth-controller';

const CODE_PAUSE_MS = 60_000;
/** A number that couldn't be had isn't asked for again so soon. */
const PREFETCH_PAUSE_MS = 30_000;
/** One page takes the other's place, and the new one may still be on its way. */
const GRACE_MS = 10_000;
const WECHAT = 3;

export interface LoginState {
  readonly busy: LoginStep | null;
  readonly failure: LoginFailure | null;
  readonly isPrefetchingOneClick: boolean;
  readonly prePhoneInfo: OneClickPrePhoneInfo | null;
  readonly isWechatLoginAvailable: boolean;
  /** Stands for a WeChat identity that has no account yet: the next sign-in by phone binds it to one. */
  readonly socialTempUid: string | null;
  /** No other code can be asked for before then. */
  readonly codePause: Deadline | null;
}

export class LoginNotifier extends Controller<LoginState> {
  /** The sign-in that runs: whoever has left its page and is back before the answer goes on with it. */
  running: Promise<boolean> | null = null;
  private readonly numbers = new SingleFlight();
  private numberFailure: { readonly error: unknown; readonly until: Deadline } | null = null;

  protected override build(): LoginState {
    return {
      busy: null,
      failure: null,
      isPrefetchingOneClick: false,
      prePhoneInfo: null,
      isWechatLoginAvailable: false,
      socialTempUid: null,
      codePause: null,
    };
  }

  /** The user has turned to another way to sign in. Turning to the one-click login, its number may be asked for again. */
  switchMethod(method: 'oneClick' | 'sms' | 'password'): void {
    if (this.state.busy) return;
    if (method === 'oneClick') this.numberFailure = null;
    this.clearError();
  }

  clearError(): void {
    if (this.state.failure) this.patch({ failure: null });
  }

  clearWechatBinding(): void {
    this.patch({ socialTempUid: null, failure: null });
  }

  // ── codes ─────────────────────────────────────────────────────────────────────────────────────────────────────

  /** Null when none was sent. */
  async sendSmsCode(
    mobile: string,
    captchaVerification: string,
    previewOnly: boolean,
  ): Promise<LoginCodeSendResult | null> {
    const { busy, codePause } = this.state;
    if (busy || codePause?.isOver === false) return null;
    this.patch({ busy: 'sendingCode', failure: null });
    try {
      const result = await this.repository.sendSmsCode(mobile, captchaVerification, previewOnly);
      this.patch({ codePause: Deadline.in(CODE_PAUSE_MS) });
      return result;
    } catch (error) {
      Log.e('sendSmsCode failed', error);
      this.patch({ failure: loginFailureOf('sendingCode', error) });
      return null;
    } finally {
      this.patch({ busy: null });
    }
  }

  // ── signing in: each ends with true when somebody is signed in ────────────────────────────────────────────────

  login(mobile: string, code: string): Promise<boolean> {
    return this.signIn('code', () => this.repository.smsLogin(mobile, code, this.binding));
  }

  passwordLogin(mobile: string, password: string): Promise<boolean> {
    return this.signIn('password', () => this.repository.passwordLogin(mobile, password));
  }

  oneClickLogin(): Promise<boolean> {
    return this.signIn('oneClick', async () => {
      const { carrier } = await this.knowNumber();
      const token = await this.container.handle(oneClickLoginServiceProvider).requestToken();
      if (this.isGivenUp) return null;
      return this.repository.oneClickLogin({ ...token, carrier: token.carrier ?? carrier }, this.binding);
    });
  }

  /** Also false when the identity has no account yet: then `socialTempUid` stands for it. */
  wechatLogin(): Promise<boolean> {
    return this.signIn('wechat', async () => {
      this.patch({ socialTempUid: null });
      const code = await this.container.handle(wechatAppAuthServiceProvider).authorize();
      if (this.isGivenUp) return null;
      const result = await this.repository.wechatAppLogin(code);
      if ('user' in result) return result.user;
      this.patch({ socialTempUid: result.tempUid });
      return null;
    });
  }

  private async signIn(step: LoginStep, ask: () => Promise<User | null>): Promise<boolean> {
    if (this.state.busy) return false;
    this.running = this.takeIn(step, ask);
    return this.running;
  }

  private async takeIn(step: LoginStep, ask: () => Promise<User | null>): Promise<boolean> {
    this.patch({ busy: step, failure: null });
    try {
      if (!(await ask())) return false;
      this.container.handle(authControllerProvider).enter();
      this.patch({ socialTempUid: null });
      return true;
    } catch (error) {
      const failure = loginFailureOf(step, error);
      if (failure) Log.e(`[LoginNotifier] sign-in failed step=${step}`, error);
      this.patch({ failure });
      if (endsWechatBinding(failure)) this.patch({ socialTempUid: null });
      return false;
    } finally {
      this.running = null;
      this.patch({ busy: null });
    }
  }

  /** The user has left the pages before the host has answered, and may have signed in as somebody else since. */
  private get isGivenUp(): boolean {
    return !this.ref.isCurrent;
  }

  private get binding(): PendingBinding {
    const { socialTempUid } = this.state;
    return socialTempUid ? { tempUid: socialTempUid, socialType: WECHAT } : {};
  }

  // ── what the login page shows before anybody taps ─────────────────────────────────────────────────────────────

  async refreshWechatLoginAvailability(): Promise<void> {
    try {
      const isInstalled = await this.container.handle(wechatAppAuthServiceProvider).isInstalled();
      this.patch({ isWechatLoginAvailable: isInstalled });
    } catch (error) {
      Log.w('微信登录入口可用性查询失败', error);
      this.patch({ isWechatLoginAvailable: false });
    }
  }

  /** Shows the number, if it can be had. */
  async warmUpOneClickLogin(): Promise<void> {
    await this.knowNumber().catch(() => {});
  }

  /** Whoever asks while it is being fetched waits for the same answer. */
  private async knowNumber(): Promise<OneClickPrePhoneInfo> {
    const { prePhoneInfo } = this.state;
    if (prePhoneInfo) return prePhoneInfo;
    if (this.numberFailure && !this.numberFailure.until.isOver) throw this.numberFailure.error;
    return this.numbers.run('', async () => {
      this.patch({ isPrefetchingOneClick: true });
      try {
        const known = await this.container.handle(oneClickLoginPrewarmProvider).getOrPrefetch();
        this.patch({ prePhoneInfo: known });
        return known;
      } catch (error) {
        if (error instanceof OneClickLoginException)
          this.numberFailure = { error, until: Deadline.in(PREFETCH_PAUSE_MS) };
        throw error;
      } finally {
        this.patch({ isPrefetchingOneClick: false });
      }
    });
  }

  private get container() {
    return this.ref.container;
  }

  private get repository() {
    return this.container.handle(authRepositoryProvider);
  }
}

export const loginProvider = provideController('loginProvider', () => new LoginNotifier(), {
  grace: GRACE_MS,
});
