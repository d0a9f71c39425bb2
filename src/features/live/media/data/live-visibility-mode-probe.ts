/*
 * Finds out whether the app is in front, sharing the screen, floating, hidden or locked. The
 * lifecycle state is first turned into a rough fallback, then the host is asked and its word
 * looked up in a table of spellings. An unknown word or a failed call ends in the fallback, so
 * resolve gives a mode in these cases, too.
 */
import type { AppLifecycleState } from '@/core/lifecycle/app-lifecycle';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { liveVisibilityChannel } from '@/host/channels/live-visibility';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import type { LiveVisibilityMode } from '../domain/live-visibility-mode';

/**
 * Keys must be in lower case, because the host's word is trimmed and lowered before the lookup: "
 * PIP " becomes pip and gives pipVisible.
 */
const modes: Readonly<Record<string, LiveVisibilityMode>> = {
  foreground: 'foreground',
  front: 'foreground',
  splitvisible: 'splitVisible',
  split: 'splitVisible',
  multiwindow: 'splitVisible',
  multi_window: 'splitVisible',
  pipvisible: 'pipVisible',
  pip: 'pipVisible',
  pictureinpicture: 'pipVisible',
  picture_in_picture: 'pipVisible',
  floatingvisible: 'floatingVisible',
  floating: 'floatingVisible',
  freeform: 'floatingVisible',
  background: 'background',
  locked: 'locked',
  lockscreen: 'locked',
  lock_screen: 'locked',
};

/** How the app can be seen. The host knows best; without its word the app's own state says it roughly. */
export class LiveVisibilityModeProbe {
  constructor(private readonly bridge: HostBridge) {}

  async resolve(lifecycle: AppLifecycleState): Promise<LiveVisibilityMode> {
    // An inactive app still counts as foreground; states other than these two count as background.
    // The finer modes can come from the host alone.
    const fallback = lifecycle === 'resumed' || lifecycle === 'inactive' ? 'foreground' : 'background';
    try {
      const answer = await this.bridge.invoke(liveVisibilityChannel, 'resolveVisibilityMode', { lifecycle });
      // A missing answer matches no key, just like an unknown word, and so gives the fallback.
      return (
        modes[
          String(answer ?? '')
            .trim()
            .toLowerCase()
        ] ?? fallback
      );
    } catch (error) {
      // A host that can't tell is expected and not worth a warning; either way the caller gets the
      // fallback.
      if (!(error instanceof HostUnsupportedError))
        Log.w('[LiveVisibilityModeProbe] 平台可见性探测失败，使用 lifecycle 降级', error);
      return fallback;
    }
  }
}

export const liveVisibilityModeProbeProvider = provide(
  'liveVisibilityModeProbeProvider',
  (ref) => new LiveVisibilityModeProbe(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
