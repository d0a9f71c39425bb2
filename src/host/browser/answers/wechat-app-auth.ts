import { randomHex } from '@/core/crypto/random-hex';
import { pick } from '@/core/l10n/pick';
import { deviceId } from '@/core/storage/device-id';
import { wechatAppAuthChannel } from '../../channels/wechat-app-auth';
import { HostReportedError } from '../../host-errors';
import { openOtherApp } from '../other-app';
import { answering } from '../stand-in';

/** The WeChat of this phone, with whoever the workbench has signed in there. Its code names them to the local service. */
export const standIn = answering(wechatAppAuthChannel, (device) => {
  const { switches } = device;
  const fault = async () => {
    await switches.settled;
    return switches.get('sharing.wechat', '');
  };
  return {
    isInstalled: async () => (await fault()) !== 'not_installed',
    async authorize({ state }) {
      const code = await fault();
      // WeChat doesn't come up, and nobody hears of it again.
      if (code === 'not_opened') return new Promise(() => {});
      if (code) throw new HostReportedError(code);
      const identity = switches.get('wechat.identity', `own-${deviceId()}`);
      const choice = await openOtherApp(device, {
        name: pick('微信', 'WeChat'),
        lines: [pick('墨凡 申请使用你的昵称和头像', 'Morvane would like to use your name and picture')],
        choices: { allow: pick('允许', 'Allow'), refuse: pick('拒绝', 'Refuse') },
      });
      if (choice === 'refuse') throw new HostReportedError('cancelled');
      return { code: `wechat.${identity}.${randomHex(12)}`, state, lang: 'zh_CN', country: 'CN' };
    },
  };
});
