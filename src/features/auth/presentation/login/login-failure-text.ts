/*
 * Turns a login failure into the sentence a page shows in its alert line. The tables for one-click
 * and WeChat login are indexed by the failure's kind, and the words are picked at the time of the
 * call.
 */
import { pick } from '@/core/l10n/pick';
import type { LoginFailure } from '../../domain/login-failure';

/**
 * Takes the kinds from LoginFailure itself, so Words<'wechat'> must have an entry for each WeChat
 * kind. A kind added there fails to compile here until it has words.
 */
type Words<Of extends LoginFailure['of']> = Readonly<
  Record<Extract<LoginFailure, { readonly of: Of; readonly kind: string }>['kind'], () => string>
>;

/**
 * Shared by both tables. It points to SMS login as a way out, which the plain 'network' case below
 * leaves out.
 */
const network = () =>
  pick(
    '网络异常，请稍后重试或使用手机号验证码登录',
    'Network error. Please try again later or use SMS login',
  );

const oneClick: Words<'oneClick'> = {
  sdkNotConfigured: () => pick('本机号码一键登录暂未配置', 'One-click login is not configured yet'),
  unavailable: () =>
    pick(
      '当前网络暂不支持本机号码一键登录，请使用手机号验证码登录',
      'One-click login is unavailable on this network. Please use SMS login',
    ),
  network,
  server: () =>
    pick(
      '一键登录失败，请重试或使用手机号验证码登录',
      'One-click login failed. Please retry or use SMS login',
    ),
};

const wechat: Words<'wechat'> = {
  sdkNotConfigured: () => pick('微信登录暂未配置', 'WeChat login is not configured yet'),
  notInstalled: () => pick('请先安装微信或使用手机号验证码登录', 'Please install WeChat or use SMS login'),
  unavailable: () =>
    pick(
      '微信登录暂不可用，请稍后重试或使用手机号验证码登录',
      'WeChat login is unavailable. Please try again later or use SMS login',
    ),
  network,
  server: () =>
    pick('微信登录失败，请重试或使用手机号验证码登录', 'WeChat login failed. Please retry or use SMS login'),
  tempUidExpired: () =>
    pick('微信授权已失效，请重新授权', 'WeChat authorization expired. Please authorize again'),
  boundByOther: () =>
    pick(
      '当前微信已绑定其他账号，请切换账号或使用手机号验证码登录',
      'This WeChat account is already linked to another account. Switch accounts or use SMS login',
    ),
};

/** For the line that a page keeps for it; null for what is told in a dialog or in passing. */
export function loginFailureText(failure: LoginFailure | null): string | null {
  // A null failure makes this undefined, which lands in the default case.
  switch (failure?.of) {
    case 'oneClick':
      return oneClick[failure.kind]();
    case 'wechat':
      return wechat[failure.kind]();
    case 'network':
      return pick('网络异常，请稍后重试', 'Network error. Please try again later');
    case 'words':
      return failure.message;
    // 'code' and 'cooling' end here; the code form tells them by a dialog and a toast instead.
    default:
      return null;
  }
}
