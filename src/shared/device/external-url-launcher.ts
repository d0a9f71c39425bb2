import { provide } from '@/core/state/provider';
import { appUpdateChannel } from '@/host/channels/app-update';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';

/**
 * Addresses that would run something, start any part of any application, or show what is on the device. They may come
 * from a message or a web page.
 */
const UNSAFE = /^(?:javascript|intent|android-app|data|file|blob|content):/i;

/** Opens in other applications what the app itself doesn't show. What the host reports reaches the caller. */
export class ExternalUrlLauncher {
  constructor(private readonly bridge: HostBridge) {}

  async open(url: string): Promise<void> {
    const address = url.trim();
    if (!address) throw new TypeError('url 不能为空');
    // A browser ignores control characters and blanks in a scheme.
    if (UNSAFE.test(address.replace(/[\0-\x20]/g, ''))) throw new TypeError('url 不支持');
    await this.bridge.invoke(appUpdateChannel, 'openExternalUrl', { url: address });
  }

  /** Shows a PDF that has been downloaded; the path is one of `DeviceFiles`. */
  async openLocalFile(path: string): Promise<void> {
    const filePath = path.trim();
    if (!filePath) throw new TypeError('filePath 不能为空');
    await this.bridge.invoke(appUpdateChannel, 'openLocalFile', { filePath, mimeType: 'application/pdf' });
  }
}

export const externalUrlLauncherProvider = provide(
  'externalUrlLauncherProvider',
  (ref) => new ExternalUrlLauncher(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
