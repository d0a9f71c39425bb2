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

/** The whole file, which stays where it is until somebody reads it. */
export async function openHostFile(bridge: HostBridge, path: string): Promise<Blob> {
  const address = await bridge.invoke(filesChannel, 'address', { path });
  if (!address) throw new Error('The file is not on the device');
  try {
    return await (await fetch(address)).blob();
  } finally {
    URL.revokeObjectURL(address);
  }
}
