/**
 * Answered by `features/auth/connections.ts`.
 *
 * Screens read the providers of `shared/account/current-user.ts` and call `CurrentUserActions` instead.
 */
import type { LoginCodeSendResult } from '@/core/network/api/auth/auth-api';
import type {
  SocialAccountBindingsDto,
  UserNickNameChangePreviewDto,
} from '@/core/network/api/user/user-account-dto';
import { AsyncValue } from '@/core/state/async-value';
import type { User } from '../account/user';
import type { UserHomePage } from '../account/user-home-page';
import type { WechatAppAuthCode, WechatAppAuthService } from '../account/wechat-app-auth';
import { callsPort, statePort } from './port';

/** Values that are left out stay as they are. */
export interface ProfileChange {
  readonly avatarUrl?: string;
  readonly backgroundPic?: string;
  readonly birthDate?: string;
  /** 1 male, 2 female, 0 not given. */
  readonly sex?: number;
  readonly signature?: string;
}

export type NicknameChangePreview = UserNickNameChangePreviewDto;

export interface NicknameChangeResult {
  readonly nickName: string;
}

/** Changes who is signed in. */
export interface AuthController {
  /** Reads the user from the service, unforced at most once in ten minutes. Never fails. */
  refreshUser(force: boolean): Promise<void>;
  /** Builds the state anew from what is stored, and ends when it stands. */
  reload(): Promise<void>;
  updateProfile(change: ProfileChange): Promise<void>;
  changeNickname(nickName: string, useCard: boolean): Promise<NicknameChangeResult>;
  getNicknameChangePreview(): Promise<NicknameChangePreview>;
  logout(): Promise<void>;
  destroyAccount(smsCode: string): Promise<void>;
  switchSavedAccount(userId: string): Promise<void>;
  removeSavedAccount(userId: string): Promise<void>;
}

/** One of the accounts that this device can go back to. */
export interface SavedAccount {
  readonly userId: string;
  readonly nickName: string | null;
  readonly avatarUrl: string | null;
  readonly userNo: number | null;
  readonly lastUsedAt: Date;
}

export type SocialAccountBindings = SocialAccountBindingsDto;

/** Asks the service and keeps what it answers on the device; the signed-in state doesn't hear of it by itself. */
export interface AuthRepository {
  /** The stored user unless `forceRefresh` says otherwise; null when there is none. */
  getCurrentUser(ask?: { readonly forceRefresh: boolean }): Promise<User | null>;
  /** The last one used first. */
  getSavedAccounts(): Promise<readonly SavedAccount[]>;
  getSocialAccountBindings(): Promise<SocialAccountBindings>;
  /** Without an id the signed-in user's own. */
  getUserHomePage(userId: string | null): Promise<UserHomePage | null>;
  bindWechatApp(code: WechatAppAuthCode): Promise<void>;
  unbindWechatApp(): Promise<void>;
  unbindAppleApp(): Promise<void>;
  passwordLogin(mobile: string, password: string): Promise<User>;
  /** `captcha`: what the captcha dialog has answered. */
  sendUpdatePwdSms(captcha: string, mobile: string): Promise<void>;
  /** Answers the flag that `updatePassword` needs. */
  checkUpdatePwdSms(mobile: string, code: string): Promise<string>;
  updatePassword(checkFlag: string, mobile: string, password: string): Promise<void>;
  sendDestroyAccountSms(ask: {
    readonly previewOnly: boolean;
    readonly captcha?: string;
  }): Promise<LoginCodeSendResult | null>;
}

/** The signed-in user, null for a guest; loading until the stored session has been looked at. */
export const authControllerProvider = statePort<AsyncValue<User | null>, AuthController>(
  'authControllerProvider',
  AsyncValue.loading(),
);

export const authRepositoryProvider = callsPort<AuthRepository>('authRepositoryProvider');

export const wechatAppAuthServiceProvider = callsPort<WechatAppAuthService>('wechatAppAuthServiceProvider');

/** Fetches the phone number for the one-click login ahead of the login page. */
export interface OneClickLoginPrewarm {
  /** Fails when the number can't be had. */
  getOrPrefetch(): Promise<unknown>;
}
export const oneClickLoginPrewarmProvider = callsPort<OneClickLoginPrewarm>('oneClickLoginPrewarmProvider', {
  getOrPrefetch: async () => null,
});
