/** What the service is asked when an order is to be paid. Which way is meant, it sees from "payType". */

/** This client's code. */
const systemType = '4';

/** What the order numbers stand for. */
export const payEntry = { mallOrder: 0, diamondRecharge: 3 } as const;
export type PayEntry = (typeof payEntry)[keyof typeof payEntry];

export const WechatOrderPayRequest = {
  /** Without an entry it is an order of the mall. */
  toJson: (orderNumbers: string, payEntry?: PayEntry) => ({
    payType: 8,
    orderNumbers,
    returnUrl: '',
    systemType,
    payPassword: '',
    payEntry,
  }),
};

export const AlipayOrderPayRequest = {
  toJson: (orderNumbers: string, alipaySandbox: boolean) => ({
    payType: 7,
    orderNumbers,
    returnUrl: '',
    systemType,
    payPassword: '',
    alipaySandbox,
  }),
};

export const UserBalanceOrderPayRequest = {
  /** The password comes encrypted. */
  toJson: (orderNumbers: string, payPassword: string, payEntry: PayEntry) => ({
    payType: 9,
    orderNumbers,
    returnUrl: '',
    payPassword,
    payEntry,
    systemType,
  }),
};

/** Orders a package of diamonds and asks for its payment at once. */
export const AlipayRechargePayRequest = {
  toJson: (packageId: string, alipaySandbox: boolean) => ({
    packageId,
    payType: 7,
    returnUrl: '',
    systemType: Number(systemType),
    alipaySandbox,
  }),
};
