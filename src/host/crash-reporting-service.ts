import { deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import { crashReportingChannel } from './channels/crash-reporting';
import type { HostBridge } from './host-bridge';

/** Tells the makers of the app what went wrong on a device. What happens before it is ready waits for it. */
export class CrashReportingService {
  /** Null when nobody takes reports. */
  private readonly taker = deferred<HostBridge | null>();

  async init(bridge: HostBridge): Promise<void> {
    const isConfigured = await bridge.invoke(crashReportingChannel, 'start').catch(() => false);
    if (!isConfigured) Log.w('未配置崩溃上报 DSN，跳过崩溃上报初始化');
    this.taker.resolve(isConfigured ? bridge : null);
  }

  /** Never fails: a report about a report that failed would never end. */
  async reportError(error: unknown): Promise<void> {
    const { name, message, stack = '' } = error instanceof Error ? error : new Error(String(error));
    const bridge = await this.taker.promise;
    await bridge?.invoke(crashReportingChannel, 'captureException', { name, message, stack }).catch(() => {});
  }
}
