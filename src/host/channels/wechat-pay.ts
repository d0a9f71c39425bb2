import { channel, method } from '../channel';

/** What the service has signed for WeChat Pay. */
export interface WechatPayment {
  readonly appId: string;
  readonly partnerId: string;
  readonly prepayId: string;
  readonly packageValue: string;
  readonly nonceStr: string;
  readonly timeStamp: string;
  readonly sign: string;
  /** The way back to this application. */
  readonly universalLink: string;
}

/**
 * `pay` has the user pay in WeChat, and answers when they are back: an object with the "status" "success", "cancelled"
 * or another word for a failure, and a "message" if there is one. It may never answer. An error comes with its own
 * message for the user, or without.
 */
export const wechatPayChannel = channel('morvane/wechat_pay', {
  pay: method<WechatPayment, unknown>((answer: unknown) => answer),
});
