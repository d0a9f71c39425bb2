/*
 * Measures and empties the temporary folder by sending two requests over one channel of the host
 * bridge.
 */
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { temporaryFilesChannel } from '@/host/channels/temporary-files';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';

/** The phone's temporary folder. */
export class AppCacheRepository {
  constructor(private readonly bridge: HostBridge) {}

  /** In bytes; 0 where it can't be measured. */
  getCacheSize(): Promise<number> {
    // A failed measurement is logged and becomes 0, so callers need no error handling of their
    // own.
    return this.bridge.invoke(temporaryFilesChannel, 'size').catch((error) => {
      Log.w('缓存大小读取失败', error);
      return 0;
    });
  }

  /**
   * A failure here reaches the caller, unlike one in measuring.
   */
  clearCache(): Promise<void> {
    return this.bridge.invoke(temporaryFilesChannel, 'clear');
  }
}

export const appCacheRepositoryProvider = provide(
  'appCacheRepositoryProvider',
  (ref) => new AppCacheRepository(ref.handle(hostBridgeProvider)),
);
