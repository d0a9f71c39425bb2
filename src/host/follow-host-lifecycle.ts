import type { AppLifecycle } from '@/core/lifecycle/app-lifecycle';
import { Log } from '@/core/log/log';
import { appLifecycleChannel } from './channels/app-lifecycle';
import type { HostBridge } from './host-bridge';
import { HostUnsupportedError } from './host-errors';

/** Tells the app what the host knows of being in front. Where the host doesn't know, the page's own visibility holds. */
export async function followHostLifecycle(bridge: HostBridge, lifecycle: AppLifecycle): Promise<void> {
  bridge.listen(appLifecycleChannel, 'changed', (state) => lifecycle.report(state));
  try {
    lifecycle.report(await bridge.invoke(appLifecycleChannel, 'read'));
  } catch (error) {
    if (!(error instanceof HostUnsupportedError)) Log.w('[HostLifecycle] state unknown', error);
  }
}
