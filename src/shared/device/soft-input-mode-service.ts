import { provide } from '@/core/state/provider';
import { softInputModeChannel } from '@/host/channels/soft-input-mode';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';

/** Lets the keyboard lie over a page that must not change its size. */
export class SoftInputModeService {
  constructor(private readonly bridge: HostBridge) {}

  async setKeyboardOverlayEnabled(enabled: boolean): Promise<void> {
    try {
      await this.bridge.invoke(softInputModeChannel, 'setKeyboardOverlayEnabled', { enabled });
    } catch (error) {
      if (!(error instanceof HostUnsupportedError)) throw error;
    }
  }
}

export const softInputModeServiceProvider = provide(
  'softInputModeServiceProvider',
  (ref) => new SoftInputModeService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
