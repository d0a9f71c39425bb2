/*
 * Checks what pages are told when a step of the sign-in fails, and which failures end a waiting
 * WeChat binding. Each row names a step, an error and the expected failure as flat text, which
 * also decides what `endsWechatBinding` must answer.
 */
import { expect, it } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { WechatAppAuthException } from '@/shared/account/wechat-app-auth';
import { endsWechatBinding, type LoginStep, loginFailureOf } from './login-failure';
import { OneClickLoginException } from './one-click-login';

/**
 * The default message speaks of neither expiry nor a verification code, so such rows are decided
 * by step and code alone.
 */
const refused = (code: string | null, message = '不行') => new ApiException(message, code);
const offline = new NetworkException('No internet connection', null, 'connection');

// Some rows set code against message: 'A00012' wins although its message says expired, and
// 'A00016' means nothing special after 'password'.
it.each<[LoginStep, Error, string]>([
  ['code', refused('A00016'), 'code expired'],
  ['code', refused('A00006'), 'code invalid'],
  ['code', refused('500', '链接已过期'), 'code expired'],
  ['code', refused(null, 'Wrong Verification Code'), 'code invalid'],
  ['code', refused('A00012', '授权已过期'), 'wechat tempUidExpired'],
  ['code', refused('A04002'), 'wechat boundByOther'],
  ['code', refused(' 1017112002 ', '验证码正确，但账号注销中'), 'cooling 验证码正确，但账号注销中'],
  ['code', refused('500'), 'words 不行'],
  ['code', offline, 'network'],
  ['password', refused('A00016', '验证码已过期'), 'words 验证码已过期'],
  ['oneClick', refused('A04002'), 'wechat boundByOther'],
  ['oneClick', refused('500'), 'oneClick server'],
  ['oneClick', offline, 'oneClick network'],
  ['oneClick', new OneClickLoginException('platformUnsupported', ''), 'oneClick unavailable'],
  ['oneClick', new OneClickLoginException('cancelled', ''), 'nothing'],
  ['wechat', refused('500'), 'words 不行'],
  ['wechat', offline, 'wechat network'],
  ['wechat', new TypeError('broken'), 'wechat server'],
  ['wechat', new WechatAppAuthException('notInstalled', ''), 'wechat notInstalled'],
  ['wechat', new WechatAppAuthException('cancelled', ''), 'nothing'],
])('after %s, %s is %s', (step, error, expected) => {
  const failure = loginFailureOf(step, error);
  // Values join in the order the object was built, so { of: 'code', kind: 'expired' } reads 'code
  // expired'.
  expect(failure ? Object.values(failure).join(' ') : 'nothing').toBe(expected);
  expect(endsWechatBinding(failure)).toBe(/tempUidExpired|boundByOther/.test(expected));
});
