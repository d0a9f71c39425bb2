/**
 * What the app asks of the feature that signs users in. It is connected in `app/connections/auth.ts`, and its code is
 * fetched when the app starts to look who is signed in.
 *
 * Screens read the providers of `shared/providers/current-user.ts` and call `CurrentUserActions` instead.
 */
import type { LoginCodeSendResult } from '@/core/network/api/auth-api';
import type {
  SocialAccountBindingsDto,
  UserNickNameChangePreviewDto,
} from '@/core/network/api/user-account-dto';
import { AsyncValue } from '@/core/state/async-value';
import { provide } from '@/core/state/provider';
import type { User } from '../domain/user';
import type { UserHomePage } from '../domain/user-home-page';
import type { WechatAppAuthCode } from './wechat-app-auth';

const kept = { keep: 'app' } as const;

/** The signed-in user, null for a guest; loading until the stored session has been looked at. */
export const authStateProvider = provide<AsyncValue<User | null>>(
  'authStateProvider',
  () => AsyncValue.data(null),
  kept,
);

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

/** Changes the signed-in state; what comes of it is told by `authStateProvider`. */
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

const notConnected = (): never => {
  throw new Error('The feature that signs users in is not connected');
};

export const authControllerProvider = provide<AuthController>('authControllerProvider', notConnected, kept);
export const authRepositoryProvider = provide<AuthRepository>('authRepositoryProvider', notConnected, kept);
