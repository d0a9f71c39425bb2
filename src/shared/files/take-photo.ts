import { cameraChannel, type PhotoLimits } from '@/host/channels/camera';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { ScreenContext } from '@/router/screen-context';
import { permissionServiceProvider } from '../device/permission-service';
import { chooseOnce } from './choose-once';
import { baseName, type LocalFile, localFile } from './local-file';

/** Lets the user take a photo with the device's own camera. Null when they leave without one. */
export async function takePhoto(screen: ScreenContext, limits: PhotoLimits): Promise<LocalFile | null> {
  const { container } = screen;
  const path = await chooseOnce(screen, async () => {
    // The camera only fails where the user hasn't allowed it, and asks nobody.
    await container.read(permissionServiceProvider).requestCamera();
    if (!screen.isShown) return null;
    return container.read(hostBridgeProvider).invoke(cameraChannel, 'takePhoto', limits);
  });
  return path === null ? null : localFile(container, { name: baseName(path), mime: 'image/jpeg', path });
}
