/*
 * Answers the app update channel with what a browser can do: it opens addresses, starts the
 * installation of a downloaded package and shows stored files in a new tab. Both file methods look
 * the path up in the device's file store first and report 'not_found' if nothing is there.
 */
import { nameOnDevice } from '@/core/storage/device-id';
import { appUpdateChannel } from '../../channels/app-update';
import { HostReportedError } from '../../host-errors';
import { installPackage } from '../install-package';
import { openAddress } from '../open-address';
import { findFile } from '../own-files';
import { answering } from '../stand-in';

/** The browser itself is the other application. */
export const standIn = answering(appUpdateChannel, (device) => ({
  openExternalUrl: ({ url }) => openAddress(device, url),
  async installApk({ filePath }) {
    if (!(await findFile(nameOnDevice('files'), filePath))) throw new HostReportedError('not_found');
    // Not awaited: the caller has its answer once the installation has begun, not when it is over.
    void installPackage(device, filePath);
  },
  async openLocalFile({ filePath, mimeType }) {
    const file = await findFile(nameOnDevice('files'), filePath);
    if (!file) throw new HostReportedError('not_found');
    open(URL.createObjectURL(new Blob([file], { type: mimeType })), '_blank');
  },
}));
