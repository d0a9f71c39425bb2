/*
 * Gives the app its device files by building them on the host bridge that the container holds.
 */
import { type Override, override } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { hostBridgeProvider } from '@/host/host-bridge';
import { hostFiles } from '@/host/host-files';

export const connections: readonly Override[] = [
  override(deviceFilesProvider, (ref) => hostFiles(ref.handle(hostBridgeProvider))),
];
