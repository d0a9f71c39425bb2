/**
 * Who is signed in, for the whole app, and every change of it that doesn't come from a sign-in page: the stored session
 * at the start, sign-out, deletion, another account, and the end of a session that the service no longer renews.
 *
 * One such change runs at a time; only a sign-out waits for no other, and takes its place. Each begins a new session here,
 * and what was asked for in an older one changes nothing any more, however late its answer comes.
 */
import { Deadline } from '@/core/async/deadline';
import { Generations } from '@/core/async/generations';
import { withTimeOut } from '@/core/async/time-out';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { authStepProvider } from '@/core/network/auth-step';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { AsyncValue } from '@/core/state/async-value';
import { Controller, provideController } from '@/core/state/provider';
import { runProviderWriteWhenSafe } from '@/core/state/provider-writes';
import { preferencesChannel } from '@/host/channels/preferences';
import { hostBridgeProvider } from '@/host/host-bridge';
import { goRouterProvider } from '@/router/go-router-provider';
import { savedAccountsProvider, sharedUserProfileProvider } from '@/shared/account/current-user';
import { forgetAccount } from '@/shared/account/forget-account';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import type { User } from '@/shared/account/user';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type {
  AuthController as AuthCommands,
  NicknameChangePreview,
  NicknameChangeResult,
  ProfileChange,
} from '@/shared/ports/auth';
import { LoginRoute } from '@/shared/routes/auth-routes';
import { HomeRoute } from '@/shared/routes/home-routes';
import { MineAccountSwitchingRoute } from '@/shared/routes/settings-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { accountHasChanged, authRepositoryProvider, isSessionEnded } from '../../data/auth-repository';
import { USER_KEY } from '../../data/stored-session';

const REFRESH_MS = 10 * 60_000;
const IM_LIMIT_MS = 2000;
const CLEARING_LIMIT_MS = 3000;

interface Change {
  kind: 'switch' | 'logout' | 'deletion' | 'expiry';
}

export class AuthController extends Controller<AsyncValue<User | null>> implements AuthCommands {
  private readonly sessions = new Generations();
  private session = this.sessions.next();
  private readonly news = new Generations();
  /** The change that runs now. It is over as soon as somebody has signed in or out, even if its answer is still to come. */
  private change: Change | null = null;
  /** For how long the user that was read last is new enough; null before the service has been asked. */
  private freshness: Deadline | null = null;

  /** The account may be another one at any moment: what is asked for now is nobody's. */
  get isAccountSwitching(): boolean {
    return this.change?.kind === 'switch';
  }

  protected override build(): AsyncValue<User | null> {
    this.ref.listen(inForegroundProvider, (isInFront) => {
      if (isInFront && this.state.data) void this.refreshUser(false);
    });
    // Who starts without a line is shown as the phone remembers them.
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state.data && this.freshness === null) void this.refreshUser(true);
    });
    const bridge = this.ref.handle(hostBridgeProvider);
    this.ref.onDispose(
      bridge.listen(preferencesChannel, 'changed', ({ key }) => {
        if (key === USER_KEY) void this.followOtherPage();
      }),
    );
    return AsyncValue.loading();
  }

  protected override start(): void {
    const { repository } = this;
    this.container.handle(authStepProvider).bind({
      resolveActiveRefreshToken: () => repository.resolveActiveRefreshToken(),
      refreshCurrentDeviceSession: (refused) => repository.refreshCurrentDeviceSession(refused),
      expireLocalSessionDueToAuthFailure: (refused) => this.expireLocalSessionDueToAuthFailure(refused),
      isAccountSwitching: () => this.isAccountSwitching,
      currentUserId: () => this.state.data?.id ?? null,
      tokenOf: (userId) => repository.tokenOf(userId),
    });
    void this.reload();
  }

  async reload(): Promise<void> {
    const session = this.beginSession();
    this.state = AsyncValue.loading(this.state.data);
    try {
      const user = await this.repository.getCurrentUser();
      if (session.isCurrent) this.become(user);
      if (user) void this.refreshUser(true);
    } catch (error) {
      Log.e('获取用户信息发生未知异常', error);
      this.container
        .handle(globalErrorProvider)
        .reportError(
          pick('获取用户信息失败，请稍后重试', 'Failed to load your profile, please try again later'),
          error,
        );
      if (session.isCurrent) this.update(({ data }) => AsyncValue.error(error, data));
    }
  }

  /** Somebody has signed in on a page. */
  enter(user: User): void {
    this.changeTo(user);
    void this.refreshUser(true);
  }

  async refreshUser(force: boolean): Promise<void> {
    if (!force && this.freshness && !this.freshness.isOver) return;
    const { session } = this;
    try {
      const user = await this.repository.getCurrentUser({ forceRefresh: true });
      if (!user) return;
      await runProviderWriteWhenSafe(() => {
        if (!session.isCurrent) return;
        this.freshness = Deadline.in(REFRESH_MS);
        this.become(user);
      }, 'auth_refresh_user');
    } catch (error) {
      Log.e('静默刷新用户信息失败', error);
    }
  }

  // ── leaving ───────────────────────────────────────────────────────────────────────────────────────────────────

  async logout(): Promise<void> {
    const owner = this.state.data?.id;
    await this.during('logout', async () => {
      if (!(await this.isAnybodyHere())) return;
      // Whoever looks at the saved accounts afterwards finds this one gone.
      await this.repository.logout(owner).finally(() => this.changeTo(null));
    }).catch((error) => Log.e('logout failed', error));
  }

  /** The session can't be renewed. The account stays among those that can be gone back to, by a new sign-in. */
  async expireLocalSessionDueToAuthFailure(refused: string | null = null): Promise<void> {
    if (this.isAccountSwitching) return Log.w('账号切换进行中，跳过会话软退出(refresh 不可续期)');
    if (this.change) return Log.w('会话软退出已在进行中，跳过重复调用(refresh 不可续期)');
    await this.during('expiry', async () => {
      if (!(await this.isAnybodyHere())) return;
      Log.i('开始会话软退出（refresh 不可续期）');
      const clearing = this.repository.clearActiveSessionLocally(refused);
      const isOver = await withTimeOut(clearing, CLEARING_LIMIT_MS).catch((error) => {
        Log.e('软退出清除本地会话失败', error);
        return true;
      });
      if (!isOver) return;
      this.changeTo(null);
      this.router.go(LoginRoute.to({}));
      MvToast.show(null, pick('登录已过期', 'Login expired'), { type: 'error' });
    });
  }

  /** Afterwards the account that was used last takes over, if there is one. */
  async destroyAccount(smsCode: string): Promise<void> {
    // It must never meet an account that is just being switched to.
    if (this.change && this.change.kind !== 'deletion') throw accountHasChanged();
    const owner = this.state.data?.id;
    await this.during('deletion', async (change) => {
      if (!(await this.isAnybodyHere())) return;
      const number = await this.repository.destroyAccount(smsCode);
      change.kind = 'switch';
      await this.enterLatestAccount(owner, number);
      if (owner) void forgetAccount(this.container, owner);
    }).catch(async (error) => {
      Log.e('destroy account failed', error);
      // While the deletion ran, the session's end had to wait. Somebody else may have signed in since.
      const isEnded = error instanceof NetworkException && error.statusCode === 401;
      if (isEnded && this.state.data?.id === owner) await this.expireLocalSessionDueToAuthFailure();
      throw error;
    });
  }

  private async enterLatestAccount(deleted: string | undefined, number: number): Promise<void> {
    // Somebody may sign in or out before the service has answered, and it stays so.
    const isOver = () => this.state.data?.id !== deleted || this.change?.kind === 'logout';
    try {
      const [latest] = await this.repository.getSavedAccounts();
      if (isOver()) return;
      if (latest) {
        Log.i(`注销后尝试切换至本机账号 userId=${latest.userId}`);
        await this.switchTo(latest.userId, number);
        return this.router.go(MineAccountSwitchingRoute.to({}));
      }
    } catch (error) {
      Log.w('注销后切换其它账号失败，跳转登录', error);
    }
    if (isOver()) return;
    this.changeTo(null);
    this.router.go(LoginRoute.to({}));
  }

  // ── other accounts ────────────────────────────────────────────────────────────────────────────────────────────

  async switchSavedAccount(userId: string): Promise<void> {
    if (this.state.data?.id === userId) return;
    await this.during('switch', async (change) => {
      try {
        await this.switchTo(userId);
      } catch (error) {
        Log.e('切换已保存账号失败', error);
        this.container.invalidate(savedAccountsProvider);
        // Whoever has signed out since, or in as somebody else, wants it no more.
        if (this.change !== change) throw NetworkException.cancelled();
        // The page that wanted to switch stays beneath.
        if (isSessionEnded(error)) void this.router.push(LoginRoute.to({ redirectTo: HomeRoute.at() }));
        throw error;
      }
    });
  }

  private async switchTo(userId: string, number?: number): Promise<void> {
    this.changeTo(await this.repository.switchSavedAccount(userId, number));
    this.freshness = Deadline.in(REFRESH_MS);
  }

  async removeSavedAccount(userId: string): Promise<void> {
    if (this.state.data?.id === userId)
      throw new Error(pick('不能移除当前登录账号', 'The current account can’t be removed'));
    await this.repository.removeSavedAccount(userId);
    this.container.invalidate(savedAccountsProvider);
  }

  // ── the profile ───────────────────────────────────────────────────────────────────────────────────────────────

  async updateProfile(change: ProfileChange): Promise<void> {
    await this.changeProfile('Failed to update profile', () => this.repository.updateProfile(change));
  }

  changeNickname(nickName: string, useCard: boolean): Promise<NicknameChangeResult> {
    return this.changeProfile('Failed to change nickname', () =>
      this.repository.changeNickname(nickName, useCard),
    );
  }

  getNicknameChangePreview(): Promise<NicknameChangePreview> {
    return this.repository.getNicknameChangePreview();
  }

  private async changeProfile<T>(failure: string, write: () => Promise<T>): Promise<T> {
    const { session } = this;
    try {
      const result = await write();
      // What couldn't be read again is on the device as it was written.
      const user =
        (await this.repository.getCurrentUser({ forceRefresh: true })) ??
        (await this.repository.getCurrentUser());
      if (user && session.isCurrent) {
        this.freshness = Deadline.in(REFRESH_MS);
        this.become(user);
        this.container.invalidate(sharedUserProfileProvider(user.id));
      }
      return result;
    } catch (error) {
      Log.e(failure, error);
      throw error;
    }
  }

  // ── inside ────────────────────────────────────────────────────────────────────────────────────────────────────

  private get container() {
    return this.ref.container;
  }

  private get repository() {
    return this.container.handle(authRepositoryProvider);
  }

  private get router() {
    return this.container.handle(goRouterProvider);
  }

  /** A sign-out takes the place of whatever else runs. Everything else is left undone then, like a second tap. */
  private async during(kind: Change['kind'], work: (change: Change) => Promise<void>): Promise<void> {
    if (this.change && (kind !== 'logout' || this.change.kind === 'logout')) return;
    const change: Change = { kind };
    this.change = change;
    try {
      await work(change);
    } finally {
      if (this.change === change) this.change = null;
    }
  }

  private beginSession() {
    this.session = this.sessions.next();
    this.freshness = null;
    return this.session;
  }

  /** Another user from now on, or nobody. */
  private changeTo(user: User | null): void {
    this.change = null;
    this.beginSession();
    this.become(user);
  }

  private become(user: User | null): void {
    const { data: before } = this.state;
    // Asked for first, so that it never ends the session of the next user, who is told by what follows. Whoever signs in
    // over themselves keeps theirs: nobody would begin another.
    if (before !== undefined && before?.id !== user?.id) void this.logoutIm();
    this.state = AsyncValue.data(user);
    this.container.handle(mutedProfileIdsProvider).hydrateFromStorage();
  }

  private async isAnybodyHere(): Promise<boolean> {
    return this.state.data != null || (await this.repository.isSignedIn());
  }

  private async logoutIm(): Promise<void> {
    try {
      const coordinator = this.container.handle(imSessionCoordinatorProvider);
      await withTimeOut(coordinator.logoutUserSession(), IM_LIMIT_MS);
    } catch (error) {
      Log.e('普通用户 IM 会话清理失败', error);
    }
  }

  /** Another page of this device has changed who is signed in, or what is known of them. */
  private async followOtherPage(): Promise<void> {
    const news = this.news.next();
    const user = await this.repository.getCurrentUser();
    if (!news.isCurrent) return;
    if (user?.id === this.state.data?.id) return this.become(user);
    this.repository.giveWay();
    this.changeTo(user);
  }
}

export const authControllerProvider = provideController(
  'authControllerProvider',
  () => new AuthController(),
  { keep: 'app' },
);
