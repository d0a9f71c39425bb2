import { Env } from '@/core/config/env';
import { pick } from '@/core/l10n/pick';
import { deviceId } from '@/core/storage/device-id';
import { openOtherApp } from './other-app';
import type { StandInDevice } from './stand-in';

/**
 * The system's installer. What it installs is the page that is served anyway, under the build number that stands in the
 * package's name; the local service keeps it among this device's switches until the world is reset.
 */
export async function installPackage(device: StandInDevice, filePath: string): Promise<void> {
  const build = /(\d+)\.apk$/.exec(filePath)?.[1] ?? '1';
  const choice = await openOtherApp(device, {
    name: pick('安装应用', 'Install app'),
    lines: [pick(`墨凡 1.${Number(build) - 1}.0`, `Morvane 1.${Number(build) - 1}.0`)],
    choices: { install: pick('安装并打开', 'Install and open'), cancel: pick('取消', 'Cancel') },
  });
  if (choice === 'cancel') return;
  const address = `/dev/devices/${deviceId()}/switches/package.build-number`;
  await fetch(new URL(address, Env.instance.baseUrl), { method: 'PUT', body: JSON.stringify(build) });
  location.replace(`/${location.search}`);
}
