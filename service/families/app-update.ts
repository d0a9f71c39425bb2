/*
 * Answers whether a device should update, and to what. The device's switches decide whether there
 * is an offer, whether it is forced and whether its digest is right; the package itself gives the
 * path and size.
 */
import { type Family, post } from '../endpoint';
import { appPackage } from '../files/app-package';
import { devices } from '../world/people/devices';

/** What the installed app becomes. */
const newest = { build: 2, version: '1.1.0' };

/**
 * Worked out at the first offer and then kept while the process runs.
 */
let packageDigest: string | undefined;

/** Whether there is a new version, and whether it can be trusted, is a device's own: it says so at the workbench. */
export const appUpdate: Family = {
  endpoints: [
    post('/p/channel/appUpdate/check', 'anybody', ({ world, device, body }) => {
      const { switches } = world.get(devices).of(device);
      const offer = switches.get('update.offer');
      // Build 1 gets an offer when the switch is set; build 2 or later gets none, even a forced
      // one.
      if (!offer || body.intValue('versionCode') >= newest.build) return { hasUpdate: false };
      // Forcing also raises the oldest supported build from 1 to 2.
      const isForced = offer === 'forced';
      packageDigest ??= appPackage.digest();
      return {
        hasUpdate: true,
        updateType: isForced ? 2 : 1,
        updateTarget: 1,
        latestVersionName: newest.version,
        latestVersionCode: newest.build,
        minSupportedBuild: isForced ? newest.build : 1,
        title: isForced ? '请更新到新版本' : `墨凡 ${newest.version} 来了`,
        content: [
          '直播间打开更快，弱网下也更稳',
          '短剧支持倍速与清晰度记忆',
          '购物车可以按店铺合并结算',
          '修复了一些小问题',
        ].join('\n'),
        downloadUrl: appPackage.path,
        fileSize: appPackage.size,
        fileHash: switches.get('update.digest') === 'wrong' ? '0'.repeat(64) : packageDigest,
        publishTime: new Date(world.birth).toISOString(),
      };
    }),
  ],
};
