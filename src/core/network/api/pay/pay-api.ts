import { isJsonObject, type JsonObject } from '../../../json/json-object';
import { trimmedFlag } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get, post } from '../endpoint';
import { AlipayOrderPayInfo } from './pay-order-info';

const objectOrNull = (data: unknown): JsonObject | null => (isJsonObject(data) ? data : null);

/** Paying, the cash of the user's balance, and the password that guards it. */
const rows = {
  /**
   * One endpoint for every way to pay. Asked again for what is paid already, it says so with "havePay", whichever way
   * it is asked for.
   */
  payOrder: post('/p/order/pay', {
    happensOnce: true,
    body: ({ request }: { request: JsonObject }) => request,
    read: objectOrNull,
  }),
  createAlipayOrderPayInfo: post('/p/order/pay', {
    happensOnce: true,
    body: ({ request }: { request: JsonObject }) => request,
    read: AlipayOrderPayInfo.fromJson,
    empty: () => AlipayOrderPayInfo.fromJson(null),
  }),
  getUserInfo: get('/p/user/getUserInfo', { read: objectOrNull }),
  /** Whether there is a password. */
  getUserBalancePasswordConfig: get('/p/userBalance/getUserBalancePassWordConfig', {
    read: trimmedFlag,
    empty: () => false,
  }),
  /** The password comes encrypted, the code by SMS. */
  setPayPassword: post('/p/userBalance/setPayPassword', {
    happensOnce: true,
    body: ({ mobile, payPassword, code }: { mobile: string; payPassword: string; code: string }) => ({
      mobile,
      payPassword,
      code,
    }),
  }),
  sendUpdatePwdCode: post('/p/userBalance/sendUpdatePwdCode', {
    happensOnce: true,
    body: ({ mobile, captchaVerification }: { mobile: string; captchaVerification: string }) => ({
      mobile,
      captchaVerification,
    }),
  }),
};

export type PayApi = ApiOf<typeof rows>;

export const payApiProvider = provide('payApiProvider', (ref): PayApi => apiOf(ref, rows), { keep: 'app' });
