/*
 * Hands a payment to `payInOtherApp` under the name of WeChat Pay and answers with whatever comes
 * of it.
 */
import { pick } from '@/core/l10n/pick';
import { wechatPayChannel } from '../../channels/wechat-pay';
import { payInOtherApp } from '../pay-in-other-app';
import { answering } from '../stand-in';

export const standIn = answering(wechatPayChannel, (device) => ({
  pay: (payment) =>
    payInOtherApp(
      device,
      { app: 'wechat', channel: wechatPayChannel.name, name: pick('微信支付', 'WeChat Pay') },
      payment,
    ),
}));
