/*
 * Tells the host whether picture-in-picture is wanted and brings two of its events, the change of
 * mode and the preparation for it, to a listener. The bridge keeps the functions that stop its
 * subscriptions, so that a new binding, or the provider's disposal, can end the earlier ones.
 */
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { liveSystemPipChannel } from '@/host/channels/live-system-pip';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';

/** The system's picture-in-picture, which only the host can begin. */
export class LiveSystemPipBridge {
  /**
   * Empty while nobody listens; otherwise it holds the stop functions of both subscriptions, which
   * come and go together.
   */
  private stopHearing: readonly (() => void)[] = [];

  constructor(private readonly bridge: HostBridge) {}

  /** One listener at a time: a newer one takes the place. */
  bindModeListener(onModeChanged: (isOn: boolean) => void, onPrepare: () => void): void {
    // Must come before the assignment, which would otherwise drop the old stop functions and leave
    // the older listener hearing.
    this.unbindModeListener();
    this.stopHearing = [
      this.bridge.listen(liveSystemPipChannel, 'onPictureInPictureModeChanged', onModeChanged),
      this.bridge.listen(liveSystemPipChannel, 'onPrepareForPictureInPicture', onPrepare),
    ];
  }

  unbindModeListener(): void {
    for (const stop of this.stopHearing) stop();
    // Emptied so that a second call, such as the one on disposal, stops nothing twice.
    this.stopHearing = [];
  }

  /** Never fails: a host without it just doesn't do it. */
  async setPictureInPicturePreferred(enabled: boolean, { allowAutoEnter = enabled } = {}): Promise<void> {
    try {
      // allowAutoEnter follows enabled unless given: true alone sends true for both, while true
      // with allowAutoEnter false sends true and false.
      const wanted = { enabled, allowAutoEnter };
      await this.bridge.invoke(liveSystemPipChannel, 'setPictureInPicturePreferred', wanted);
    } catch (error) {
      // Lacking the feature is an ordinary case and leaves no log, unlike other errors.
      if (error instanceof HostUnsupportedError) return;
      Log.w('[LiveSystemPip] setPictureInPicturePreferred 失败', error);
    }
  }
}

export const liveSystemPipBridgeProvider = provide(
  'liveSystemPipBridgeProvider',
  (ref) => {
    const bridge = new LiveSystemPipBridge(ref.handle(hostBridgeProvider));
    ref.onDispose(() => bridge.unbindModeListener());
    return bridge;
  },
  { keep: 'app' },
);
