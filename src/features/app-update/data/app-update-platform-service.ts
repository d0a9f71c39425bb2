import { provide } from '@/core/state/provider';
import { appUpdateChannel } from '@/host/channels/app-update';
import { filesChannel } from '@/host/channels/files';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';

/** What only the host can do with a package. Paths are those of `DeviceFiles`. */
export class AppUpdatePlatformService {
  constructor(private readonly bridge: HostBridge) {}

  /** Ends as soon as the system has taken over; the user decides there. */
  installApk(filePath: string): Promise<void> {
    return this.bridge.invoke(appUpdateChannel, 'installApk', { filePath });
  }

  /** Without a digest to compare with, no file is the right one. */
  async hasDigest(path: string, digest: string | null): Promise<boolean> {
    const wanted = digest?.trim().toLowerCase();
    return Boolean(wanted) && (await this.bridge.invoke(filesChannel, 'sha256', { path })) === wanted;
  }
}

export const appUpdatePlatformServiceProvider = provide(
  'appUpdatePlatformServiceProvider',
  (ref) => new AppUpdatePlatformService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
