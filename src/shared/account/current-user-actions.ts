import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import {
  type AuthController,
  authControllerProvider,
  authRepositoryProvider,
  type NicknameChangePreview,
  type NicknameChangeResult,
  type ProfileChange,
  wechatAppAuthServiceProvider,
} from '../ports/auth';
import { currentUserProfileProvider, currentUserSocialAccountBindingsProvider } from './current-user';
import { currentUserIdProvider } from './current-user-id';
import { WechatAppAuthException, type WechatAppAuthFailureReason } from './wechat-app-auth';

const BOUND_BY_OTHER = 'A04002';

/** Why an account elsewhere couldn't be bound to the user's or taken from it, in words for the user. */
class BindingException<Reason extends string> extends Error {
  constructor(
    readonly reason: Reason,
    message: string,
  ) {
    super(message);
  }
}

export type CurrentUserWechatBindingFailureReason =
  WechatAppAuthFailureReason | 'notLoggedIn' | 'boundByOther';
export class CurrentUserWechatBindingException extends BindingException<CurrentUserWechatBindingFailureReason> {}

export type CurrentUserAppleBindingFailureReason = 'notLoggedIn' | 'platformUnsupported';
export class CurrentUserAppleBindingException extends BindingException<CurrentUserAppleBindingFailureReason> {}

/** Everything that screens do to the signed-in account. */
export class CurrentUserActions {
  constructor(private readonly container: Container) {}

  /** Unforced, the service is asked at most once in ten minutes. */
  refreshUser({ force = false } = {}): Promise<void> {
    return this.controller.refreshUser(force);
  }

  reload(): Promise<void> {
    return this.controller.reload();
  }

  updateProfile(change: ProfileChange): Promise<void> {
    return this.controller.updateProfile(change);
  }

  changeNickname(nickName: string, useCard: boolean): Promise<NicknameChangeResult> {
    return this.controller.changeNickname(nickName, useCard);
  }

  getNicknameChangePreview(): Promise<NicknameChangePreview> {
    return this.controller.getNicknameChangePreview();
  }

  logout(): Promise<void> {
    return this.controller.logout();
  }

  destroyAccount(smsCode: string): Promise<void> {
    return this.controller.destroyAccount(smsCode);
  }

  switchSavedAccount(userId: string): Promise<void> {
    return this.controller.switchSavedAccount(userId);
  }

  removeSavedAccount(userId: string): Promise<void> {
    return this.controller.removeSavedAccount(userId);
  }

  /** `checkFlag`: what the check of the SMS code has answered. */
  async updatePassword(checkFlag: string, mobile: string, password: string): Promise<void> {
    const owner = this.container.read(currentUserIdProvider);
    await this.repository.updatePassword(checkFlag, mobile, password);
    // Whoever has signed in meanwhile stays.
    if (this.container.read(currentUserIdProvider) !== owner) return;
    try {
      // The old password's session is no longer good for long.
      await this.repository.passwordLogin(mobile, password);
      await this.reload();
    } catch (error) {
      Log.e('改密后静默换票失败', error);
    }
  }

  /** Fails with a `CurrentUserWechatBindingException` where the user can do something about it. */
  async bindWechatApp(): Promise<void> {
    const owner = this.container.read(currentUserIdProvider);
    await this.requireUser(new CurrentUserWechatBindingException('notLoggedIn', '请先登录后再绑定微信'));
    try {
      const code = await this.container.read(wechatAppAuthServiceProvider).authorize();
      // WeChat may answer long after the user has come back without it, and gone on.
      if (owner && this.container.read(currentUserIdProvider) !== owner)
        throw new WechatAppAuthException('cancelled', '账号已切换');
      await this.changeBinding(this.repository.bindWechatApp(code));
      await this.repository.getCurrentUser({ forceRefresh: true });
      await this.reload();
    } catch (error) {
      if (error instanceof WechatAppAuthException) {
        throw new CurrentUserWechatBindingException(error.reason, error.message);
      }
      if (error instanceof ApiException && error.code === BOUND_BY_OTHER) {
        throw new CurrentUserWechatBindingException('boundByOther', error.message);
      }
      throw error;
    }
  }

  async unbindWechatApp(): Promise<void> {
    await this.requireUser(new CurrentUserWechatBindingException('notLoggedIn', '请先登录后再解绑微信'));
    await this.changeBinding(this.repository.unbindWechatApp());
  }

  async bindAppleApp(): Promise<never> {
    await this.requireUser(new CurrentUserAppleBindingException('notLoggedIn', '请先登录后再绑定 Apple'));
    throw new CurrentUserAppleBindingException('platformUnsupported', '当前平台暂不支持 Apple 登录');
  }

  async unbindAppleApp(): Promise<void> {
    await this.requireUser(new CurrentUserAppleBindingException('notLoggedIn', '请先登录后再解绑 Apple'));
    await this.changeBinding(this.repository.unbindAppleApp());
  }

  private get controller(): AuthController {
    return this.container.handle(authControllerProvider);
  }

  private get repository() {
    return this.container.read(authRepositoryProvider);
  }

  private async requireUser(otherwise: Error): Promise<void> {
    const user = this.container.read(currentUserProfileProvider) ?? (await this.repository.getCurrentUser());
    if (!user) throw otherwise;
  }

  /** What is bound is read again after a failure, too: it may have been the answer alone that got lost. */
  private changeBinding(change: Promise<void>): Promise<void> {
    return change.finally(() => this.container.invalidate(currentUserSocialAccountBindingsProvider));
  }
}

export const currentUserActionsProvider = provide(
  'currentUserActionsProvider',
  ({ container }) => new CurrentUserActions(container),
  { keep: 'app' },
);
