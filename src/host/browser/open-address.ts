import { pick } from '@/core/l10n/pick';
import { HostReportedError } from '../host-errors';
import { openOtherApp } from './other-app';
import type { StandInDevice } from './stand-in';

/** Applications that a phone may have, by the scheme of the addresses that they open. */
const applications: Readonly<Record<string, () => string>> = {
  'weixin:': () => pick('微信', 'WeChat'),
  'alipays:': () => pick('支付宝', 'Alipay'),
  'qq:': () => 'QQ',
  'taobao:': () => pick('淘宝', 'Taobao'),
  'douyin:': () => pick('抖音', 'Douyin'),
  'market:': () => pick('应用商店', 'App store'),
};

/** Opens an address as a phone does, in whatever is made for it. The browser is one, and knows telephone and mail. */
export function openAddress(device: StandInDevice, url: string): void {
  if (!URL.canParse(url)) throw new HostReportedError('not_found');
  const { protocol } = new URL(url);
  const name = applications[protocol];
  if (name) {
    if (!device.switches.get('phone.has-other-apps', false)) throw new HostReportedError('not_found');
    void openOtherApp(device, {
      name: name(),
      lines: [url],
      choices: { back: pick('返回 Morvane', 'Back to Morvane') },
    });
  } else if (/^https?:$/.test(protocol)) open(url, '_blank', 'noopener');
  else if (/^(?:tel|mailto|sms):$/.test(protocol))
    Object.assign(document.createElement('a'), { href: url }).click();
  else throw new HostReportedError('not_found');
}
