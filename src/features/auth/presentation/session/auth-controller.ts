/**
 * Who is signed in, for the whole app, and every change of it that doesn't come from a sign-in page: sign-out, deletion,
 * another account, and the end of a session that the service no longer renews. One runs at a time; only a sign-out waits for
 * no other, and takes its place.
 *
 * The stored session alone says who it is. `show` takes it from there, so it can't come too late or once too often.
 */
import { Deadline } from '@/core/async/deadline';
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
import { LoginRoute, SmsLoginRoute } from '@/shared/routes/auth-routes';
import { HomeRoute } from '@/shared/routes/home-routes';
import { MineAccountSwitchingRoute } from '@/shared/routes/settings-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { accountHasChanged, authRepositoryProvider, isSessionEnded } from '../../data/auth-repository';
import { USER_KEY } from '../../data/stored-session';

const REFRESH_MS = 10 * 60_000;
const IM_LIMIT_MS = 2000;
const CLEARING_LIMIT_MS = 3000;
const LOGIN_PAGES: readonly string[] = [LoginRoute.pattern, SmsLoginRoute.pattern];

interface Change {
  kind: 'switch' | 'logout' | 'deletion' | 'replacement' | 'expiry';
}

export class AuthController extends Controller<AsyncValue<User | null>> implements AuthCommands {
  /** The change that runs now. It is over as soon as somebody has signed in or out, even if its answer is still to come. */
  private change: Change | null = null;
  /** For how long the user that was read last is new enough; null before the service has been asked. */
  private freshness: Deadline | null = null;

  /** The account may be another one at any moment: what is asked for now is nobody's. */
  get isAccountSwitching(): boolean {
    return this.change?.kind === 'switch' || this.change?.kind === 'replacement';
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
        if (key === USER_KEY) void this.repository.getCurrentUser().then(() => this.show());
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
    this.freshness = null;
    this.state = AsyncValue.loading(this.state.data);
    try {
      const user = await this.repository.getCurrentUser();
      this.show();
      if (user) void this.refreshUser(true);
    } catch (error) {
      Log.e('获取用户信息发生未知异常', error);
      this.container
        .handle(globalErrorProvider)
        .reportError(
          pick('获取用户信息失败，请稍后重试', 'Failed to load your profile, please try again later'),
          error,
        );
      this.update(({ data }) => AsyncValue.error(error, data));
    }
  }

  /** Somebody has signed in on a page. */
  enter(): void {
    this.change = null;
    this.freshness = null;
    this.show();
    void this.refreshUser(true);
  }

  async refreshUser(force: boolean): Promise<void> {
    if (!force && this.freshness && !this.freshness.isOver) return;
    try {
      if (!(await this.repository.getCurrentUser({ forceRefresh: true }))) return;
      await runProviderWriteWhenSafe(() => {
        this.show();
        this.freshness = Deadline.in(REFRESH_MS);
      }, 'auth_refresh_user');
    } catch (error) {
      Log.e('静默刷新用户信息失败', error);
    }
  }

  // ── leaving ───────────────────────────────────────────────────────────────────────────────────────────────────

  async logout(): Promise<void> {
    await this.during('logout', async () => {
      if (await this.isAnybodyHere()) await this.repository.logout();
    }).catch((error) => Log.e('logout failed', error));
  }

  /** The session can't be renewed. The account stays among those that can be gone back to, by a new sign-in. */
  async expireLocalSessionDueToAuthFailure(refused: string | null = null): Promise<void> {
    if (this.isAccountSwitching) return Log.w('账号切换进行中，跳过会话软退出(refresh 不可续期)');
    if (this.change) return Log.w('会话软退出已在进行中，跳过重复调用(refresh 不可续期)');
    await this.during('expiry', async () => {
      if (!(await this.isAnybodyHere())) return;
      Log.i('开始会话软退出（refresh 不可续期）');
      const clearing = this.repository.clearActiveSessionLocally(refused).finally(() => this.show());
      const isOver = await withTimeOut(clearing, CLEARING_LIMIT_MS).catch((error) => {
        Log.e('软退出清除本地会话失败', error);
        return true;
      });
      if (!isOver) return;
      // Whoever is signing in already, perhaps as somebody else, stays at it.
      if (!LOGIN_PAGES.includes(this.router.location.path)) this.router.go(LoginRoute.to({}));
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
      await this.repository.destroyAccount(smsCode);
      change.kind = 'replacement';
      await this.enterLatestAccount(change);
      if (owner) void forgetAccount(this.container, owner);
    }).catch(async (error) => {
      Log.e('destroy account failed', error);
      // While the deletion ran, the session's end had to wait. Somebody else may have signed in since.
      const isEnded = error instanceof NetworkException && error.statusCode === 401;
      if (isEnded && this.state.data?.id === owner) await this.expireLocalSessionDueToAuthFailure();
      throw error;
    });
  }

  private async enterLatestAccount(change: Change): Promise<void> {
    // Somebody may sign in or out before the service has answered, and it stays so.
    const isWanted = () => this.change === change && !this.repository.user;
    try {
      const [latest] = await this.repository.getSavedAccounts();
      if (latest && isWanted()) {
        Log.i(`注销后尝试切换至本机账号 userId=${latest.userId}`);
        await this.repository.switchSavedAccount(latest.userId, isWanted);
        this.show();
        return this.router.go(MineAccountSwitchingRoute.to({}));
      }
    } catch (error) {
      Log.w('注销后切换其它账号失败，跳转登录', error);
    }
    if (!isWanted()) return;
    this.change = null;
    this.show();
    this.router.go(LoginRoute.to({}));
  }

  // ── other accounts ────────────────────────────────────────────────────────────────────────────────────────────

  async switchSavedAccount(userId: string): Promise<void> {
    if (this.state.data?.id === userId) return;
    await this.during('switch', async (change) => {
      try {
        await this.repository.switchSavedAccount(userId);
        this.show();
        this.freshness = Deadline.in(REFRESH_MS);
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
    try {
      const result = await write();
      // What can't be read again is on the device as it was written.
      const user = await this.repository.getCurrentUser({ forceRefresh: true });
      this.show();
      if (user) this.freshness = Deadline.in(REFRESH_MS);
      if (this.state.data) this.container.invalidate(sharedUserProfileProvider(this.state.data.id));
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
      this.show();
    }
  }

  /** Shows who is signed in by now. A deleted account stays on the screen until it is known who takes its place. */
  private show(): void {
    const { user } = this.repository;
    const { data: before } = this.state;
    if (!user && this.change?.kind === 'replacement') return;
    if (before?.id !== user?.id) {
      this.change = null;
      this.freshness = null;
      // Asked for first, so that it never ends the session of the next user, who is told by what follows. Whoever signs in over
      // themselves keeps theirs: nobody would begin another.
      if (before !== undefined) void this.logoutIm();
    }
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
}

export const authControllerProvider = provideController(
  'authControllerProvider',
  () => new AuthController(),
  { keep: 'app' },
);
