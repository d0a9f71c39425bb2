import { channel, method } from '../channel';

export interface AlipayPayment {
  /** What the service has signed for Alipay. */
  readonly orderInfo: string;
  /** The scheme by which Alipay finds back to this application. */
  readonly appScheme: string;
  /** Opens Alipay's trial surroundings, in which no money moves. */
  readonly alipaySandbox: boolean;
}

/** `pay` has the user pay in Alipay, and answers as WeChat Pay does. */
export const alipayPayChannel = channel('morvane/alipay_pay', {
  pay: method<AlipayPayment, unknown>((answer: unknown) => answer),
});
