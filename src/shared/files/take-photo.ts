import { cameraChannel, type PhotoLimits } from '@/host/channels/camera';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { ScreenContext } from '@/router/screen-context';
import { chooseOnce } from './choose-once';
import { baseName, type LocalFile, localFile } from './local-file';

/** Lets the user take a photo with the device's own camera. Null when they leave without one. */
export async function takePhoto(screen: ScreenContext, limits: PhotoLimits): Promise<LocalFile | null> {
  const bridge = screen.container.read(hostBridgeProvider);
  const path = await chooseOnce(screen, () => bridge.invoke(cameraChannel, 'takePhoto', limits));
  return path === null
    ? null
    : localFile(screen.container, { name: baseName(path), mime: 'image/jpeg', path });
}
