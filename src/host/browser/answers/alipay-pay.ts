/*
 * Hands an Alipay payment to the payment flow shared with other apps, adding the app's key,
 * channel and displayed name.
 */
import { pick } from '@/core/l10n/pick';
import { alipayPayChannel } from '../../channels/alipay-pay';
import { payInOtherApp } from '../pay-in-other-app';
import { answering } from '../stand-in';

export const standIn = answering(alipayPayChannel, (device) => ({
  pay: (payment) =>
    payInOtherApp(
      device,
      { app: 'alipay', channel: alipayPayChannel.name, name: pick('支付宝', 'Alipay') },
      payment,
    ),
}));
