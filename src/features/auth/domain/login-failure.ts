import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { NetworkException } from '@/core/network/network-exception';
import { WechatAppAuthException, type WechatAppAuthFailureReason } from '@/shared/account/wechat-app-auth';
import { OneClickLoginException, type OneClickLoginFailureReason } from './one-click-login';

/** What a sign-in has failed with, as far as pages have to know. */
export type LoginFailure =
  | { readonly of: 'code'; readonly kind: 'expired' | 'invalid' }
  | { readonly of: 'oneClick'; readonly kind: 'sdkNotConfigured' | 'unavailable' | 'network' | 'server' }
  | { readonly of: 'wechat'; readonly kind: WechatFailure }
  /** The account is about to be deleted, and lets nobody in until then. */
  | { readonly of: 'cooling'; readonly message: string }
  | { readonly of: 'network' }
  /** In words made for the user. */
  | { readonly of: 'words'; readonly message: string };

type WechatFailure =
  | 'sdkNotConfigured'
  | 'notInstalled'
  | 'unavailable'
  | 'network'
  | 'server'
  /** The identity has waited too long for its account. */
  | 'tempUidExpired'
  | 'boundByOther';

/** What the sign-in pages can be busy with. */
export type LoginStep = 'sendingCode' | 'code' | 'password' | 'oneClick' | 'wechat';

/** Null for what is no failure: the user has changed their mind. */
export function loginFailureOf(step: LoginStep, error: unknown): LoginFailure | null {
  if (error instanceof OneClickLoginException) {
    const kind = oneClickKinds[error.reason];
    return kind && { of: 'oneClick', kind };
  }
  if (error instanceof WechatAppAuthException) {
    const kind = wechatKinds[error.reason];
    return kind && { of: 'wechat', kind };
  }
  if (error instanceof ApiException) return ofRefusal(step, error);
  const isOffline = error instanceof NetworkException;
  if (step === 'oneClick' || step === 'wechat') return { of: step, kind: isOffline ? 'network' : 'server' };
  if (isOffline) return { of: 'network' };
  return { of: 'words', message: failed() };
}

/** After these the WeChat identity that was waiting for an account waits no longer. */
export function endsWechatBinding(failure: LoginFailure | null): boolean {
  return failure?.of === 'wechat' && ['tempUidExpired', 'boundByOther'].includes(failure.kind);
}

const oneClickKinds = {
  cancelled: null,
  sdkNotConfigured: 'sdkNotConfigured',
  unavailable: 'unavailable',
  platformUnsupported: 'unavailable',
  sdkFailed: 'server',
} as const satisfies Record<OneClickLoginFailureReason, unknown>;

const wechatKinds = {
  cancelled: null,
  sdkNotConfigured: 'sdkNotConfigured',
  notInstalled: 'notInstalled',
  unavailable: 'unavailable',
  platformUnsupported: 'unavailable',
  sdkFailed: 'server',
} as const satisfies Record<WechatAppAuthFailureReason, unknown>;

const failed = () => pick('登录失败，请稍后重试', 'Login failed. Please try again later');

function ofRefusal(step: LoginStep, refusal: ApiException): LoginFailure {
  const { code, message } = refusal;
  if (step === 'code' || step === 'oneClick' || step === 'wechat') {
    if (code === 'A00012') return { of: 'wechat', kind: 'tempUidExpired' };
    if (code === 'A04002') return { of: 'wechat', kind: 'boundByOther' };
  }
  if (step === 'oneClick') return { of: 'oneClick', kind: 'server' };
  if (step === 'code') {
    if (LiveBusinessErrorCodes.isAccountDestroyCooling(refusal)) return { of: 'cooling', message };
    if (code === 'A00016') return { of: 'code', kind: 'expired' };
    if (code === 'A00006') return { of: 'code', kind: 'invalid' };
    if (/过期|expired/i.test(message)) return { of: 'code', kind: 'expired' };
    if (/验证码|verification code/i.test(message)) return { of: 'code', kind: 'invalid' };
  }
  return { of: 'words', message: userWordsOf(refusal) ?? failed() };
}
