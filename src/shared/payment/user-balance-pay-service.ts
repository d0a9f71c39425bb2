/*
 * Wraps the balance calls of `PayApi`: reading the balance, the password's configuration and
 * setting, and the payment itself. Each method runs its request inside `inUserWords` with two
 * texts of its own, and the service keeps no state between calls. The balance and the payment are
 * parsed into records, after `filled` has turned away an empty answer. A new password needs
 * `sendUpdatePwdCode` first, since `setPayPassword` passes on the code from that message.
 */
import { inUserWords } from '@/core/errors/in-user-words';
import type { JsonObject } from '@/core/json/json-object';
import { int, type RecordOf, real, record, trimmed, trimmedFlag } from '@/core/json/record';
import { type PayApi, payApiProvider } from '@/core/network/api/pay/pay-api';
import { type PayEntry, UserBalanceOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import { ApiException } from '@/core/network/api-exception';
import { provide } from '@/core/state/provider';

/** What the user has to pay with, in yuan. */
export const UserBalanceAccountInfo = record({ totalBalance: real });
export type UserBalanceAccountInfo = RecordOf<typeof UserBalanceAccountInfo>;

/** Paid when `havePay` says so or `type` is 1; otherwise the message says why not. */
export const UserBalancePayResult = record({ havePay: trimmedFlag, type: int, message: trimmed });
export type UserBalancePayResult = RecordOf<typeof UserBalancePayResult>;

/** Paying from the balance. Passwords come encrypted. */
export class UserBalancePayService {
  constructor(private readonly api: PayApi) {}

  getCurrentUserBalance(): Promise<UserBalanceAccountInfo> {
    // The check for an empty answer runs inside the callback, so its exception takes the same way
    // through `inUserWords` as a failed request.
    return inUserWords('获取用户余额失败', '获取用户余额失败，请稍后重试', async () =>
      UserBalanceAccountInfo.fromJson(filled(await this.api.getUserInfo(), '用户余额信息为空')),
    );
  }

  getUserBalancePasswordConfigured(): Promise<boolean> {
    return inUserWords('获取余额支付密码配置失败', '获取余额支付密码配置失败，请稍后重试', () =>
      this.api.getUserBalancePasswordConfig(),
    );
  }

  /** `code`: from the message that `sendUpdatePwdCode` has sent. */
  setPayPassword(code: string, payPassword: string, mobile: string): Promise<unknown> {
    return inUserWords('设置支付密码失败', '设置支付密码失败，请稍后重试', () =>
      this.api.setPayPassword({ mobile, payPassword, code }),
    );
  }

  /** `captchaVerification`: what the captcha dialog has answered. */
  sendUpdatePwdCode(captchaVerification: string, mobile: string): Promise<unknown> {
    return inUserWords('发送支付密码验证码失败', '发送验证码失败，请稍后重试', () =>
      this.api.sendUpdatePwdCode({ mobile, captchaVerification }),
    );
  }

  payOrderWithBalance(
    payPassword: string,
    orderNumbers: string,
    payEntry: PayEntry,
  ): Promise<UserBalancePayResult> {
    return inUserWords('余额支付请求失败', '余额支付失败，请稍后重试', async () => {
      const request = UserBalanceOrderPayRequest.toJson(orderNumbers, payPassword, payEntry);
      // A promise that resolves doesn't mean that the order is paid. Nothing here looks at
      // `havePay` or `type`, so the caller has to.
      return UserBalancePayResult.fromJson(filled(await this.api.payOrder({ request }), '余额支付返回为空'));
    });
  }
}

function filled(answer: JsonObject | null, complaint: string): JsonObject {
  // Null and `{}` are both refused. Only keys are counted, so `{ havePay: false }` passes and is
  // parsed.
  if (!answer || Object.keys(answer).length === 0) throw new ApiException(complaint);
  return answer;
}

export const userBalancePayServiceProvider = provide(
  'userBalancePayServiceProvider',
  (ref) => new UserBalancePayService(ref.handle(payApiProvider)),
  { keep: 'app' },
);
