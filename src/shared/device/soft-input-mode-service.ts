import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { softInputModeChannel } from '@/host/channels/soft-input-mode';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';

/** Lets the keyboard lie over pages that must not change their size, for as long as one of them is there. */
export class SoftInputModeService {
  private readonly holders = new Set<object>();

  constructor(private readonly bridge: HostBridge) {}

  /** Answers how to let go. An old page may do so after a new one has taken hold. */
  holdKeyboardOverlay(): () => void {
    const holder = {};
    this.holders.add(holder);
    if (this.holders.size === 1) void this.setKeyboardOverlayEnabled(true);
    return () => {
      if (this.holders.delete(holder) && this.holders.size === 0) void this.setKeyboardOverlayEnabled(false);
    };
  }

  private async setKeyboardOverlayEnabled(enabled: boolean): Promise<void> {
    try {
      await this.bridge.invoke(softInputModeChannel, 'setKeyboardOverlayEnabled', { enabled });
    } catch (error) {
      if (!(error instanceof HostUnsupportedError)) Log.w('[SoftInputMode] 键盘覆盖模式未生效', error);
    }
  }
}

export const softInputModeServiceProvider = provide(
  'softInputModeServiceProvider',
  (ref) => new SoftInputModeService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
