/*
 * Turns each file operation into one call on the files channel and returns the bridge's promise,
 * so a failure reaches the caller.
 */
import type { DeviceFiles } from '@/core/storage/device-files';
import { filesChannel } from './channels/files';
import type { HostBridge } from './host-bridge';

export function hostFiles(bridge: HostBridge): DeviceFiles {
  return {
    size: (path) => bridge.invoke(filesChannel, 'size', { path }),
    write: (path, start, bytes) => bridge.invoke(filesChannel, 'write', { path, start, bytes }),
    delete: (path) => bridge.invoke(filesChannel, 'delete', { path }),
  };
}
