import { SerialQueue } from '@/core/async/serial-queue';
import { provide } from '@/core/state/provider';
import { screenAwakeChannel } from '@/host/channels/screen-awake';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';

type OnFailure = (error: unknown, isAwake: boolean) => void;

/** Keeps the screen lit while anybody holds it: an old page may let go after a new one has taken hold. */
export class ScreenAwake {
  private readonly holders = new Set<object>();
  private readonly calls = new SerialQueue();

  constructor(private readonly bridge: HostBridge) {}

  /** Answers how to let go. `onFailure` hears when the host can't keep it lit, or can't let it sleep again. */
  hold(onFailure: OnFailure = () => {}): () => void {
    const holder = {};
    this.holders.add(holder);
    if (this.holders.size === 1) this.tell(true, onFailure);
    return () => {
      if (this.holders.delete(holder) && this.holders.size === 0) this.tell(false, onFailure);
    };
  }

  private tell(isAwake: boolean, onFailure: OnFailure): void {
    this.calls
      .add(() => this.bridge.invoke(screenAwakeChannel, 'setAwake', { isAwake }))
      .catch((error) => onFailure(error, isAwake));
  }
}

export const screenAwakeProvider = provide(
  'screenAwakeProvider',
  (ref) => new ScreenAwake(ref.handle(hostBridgeProvider)),
  {
    keep: 'app',
  },
);
