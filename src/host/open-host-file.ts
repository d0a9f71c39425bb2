import { filesChannel } from './channels/files';
import type { HostBridge } from './host-bridge';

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
