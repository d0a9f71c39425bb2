/*
 * Holds one small trial for each service of the device, under the title that its row bears. Each
 * reads its service from the container when it is run, so nothing is started by importing the
 * table. Most tell their outcome once, while the screen capture and download trials also register
 * listeners that go on telling later. Errors are left to the caller, which has to await what a
 * trial returns.
 */
import { Env } from '@/core/config/env';
import { transferManagerProvider } from '@/core/network/transfer-manager';
import type { Container } from '@/core/state/container';
import { cacheManagerProvider } from '@/core/storage/cache-manager';
import { hostBridgeProvider } from '@/host/host-bridge';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { permissionServiceProvider } from '@/shared/device/permission-service';
import { screenSecurityServiceProvider } from '@/shared/device/screen-security-service';
import { WechatWebpageShareChannelService } from '@/shared/device/wechat-webpage-share';
import { measureCache } from './measure-cache';

/** Tries a service of the device, and tells what comes of it as often as there is news. */
type Trial = (container: Container, tell: (outcome: string) => void) => unknown;

/**
 * The trial reads and writes under this one key, which is what lets the count go on from the
 * stored value.
 */
const COUNT = 'workshop:count:v1';

export const deviceTrials: Readonly<Record<string, Trial>> = {
  申请相机和麦克风: async (container, tell) =>
    tell(String(await container.read(permissionServiceProvider).requestCapturePermissions())),

  申请安装应用: async (container, tell) =>
    tell(String(await container.read(permissionServiceProvider).requestInstallPackages())),

  禁止录屏: async (container, tell) => {
    const security = container.read(screenSecurityServiceProvider);
    // Set before the scope is acquired, so that a change reported while that is under way already
    // finds its listener.
    security.setScreenCaptureChangedHandler((isCaptured) => tell(isCaptured ? '正在录屏' : '没有录屏'));
    await security.acquireProtectedScope();
    tell('已禁止');
  },

  分享到微信: async (container, tell) => {
    const { wechatAppId, wechatUniversalLink, assetCdnPrefix } = Env.instance;
    const bridge = container.read(hostBridgeProvider);
    // The image is addressed through the CDN prefix of the environment, which has to end with a
    // slash as it is joined to the path directly.
    await new WechatWebpageShareChannelService(bridge, wechatAppId, wechatUniversalLink).share({
      title: '深夜点歌台，今晚唱给你听',
      description: '小鹿正在直播，快来一起听',
      thumbnailUrl: `${assetCdnPrefix}pictures/room-cover/singing/woman-1.webp`,
      shareUrl: 'https://morvane.example/live/room/1',
      target: 'friend',
    });
    // Reached only when share has resolved. A rejection skips this and goes to the caller.
    tell('已跳转到微信');
  },

  // Tells nothing on success, so the row keeps its text. The result of open is returned for the
  // caller to await.
  打开网页: (container) => container.read(externalUrlLauncherProvider).open(Env.instance.baseUrl),

  // Returns as soon as the listener is in place, and the download reports through it from then on.
  // Progress is a fraction and is rounded down: 0.256 reads 25%, and 100% appears only once it
  // reaches 1.
  下载新版本: (container, tell) => {
    const url = `${Env.instance.assetCdnPrefix}downloads/morvane.apk`;
    const task = container.read(transferManagerProvider).downloadFile(url, 'app_updates/morvane.apk');
    task.listen(({ status, progress, error }) =>
      tell(`${status} ${Math.floor(progress * 100)}% ${error ?? ''}`),
    );
  },

  缓存计数: async (container, tell) => {
    const cache = container.read(cacheManagerProvider);
    // Read before execute, because the fetcher needs the old count to make the next: nothing
    // stored gives 1, and a stored 4 gives 5.
    const before = await cache.peek(COUNT, Number);
    // A number is stored as it is, so the encoder hands it back unchanged and Number serves as the
    // decoder.
    const count = { decoder: Number, encoder: (value: number) => value };
    const fetcher = async () => (before ?? 0) + 1;
    tell(String(await cache.execute({ key: COUNT, strategy: 'networkFirst', fetcher, ...count })));
  },

  // The figures come as a record of names and milliseconds, shown to one decimal: 1.26 reads 1.3.
  测量缓存: async (container, tell) => {
    const figures = Object.entries(await measureCache(container));
    tell(figures.map(([name, ms]) => `${name} ${ms.toFixed(1)}`).join(', '));
  },
};
