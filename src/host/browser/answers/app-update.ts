import { nameOnDevice } from '@/core/storage/device-id';
import { appUpdateChannel } from '../../channels/app-update';
import { HostReportedError } from '../../host-errors';
import { findFile } from '../own-files';
import { answering } from '../stand-in';

/** The browser itself is the other application. */
export const standIn = answering(appUpdateChannel, () => ({
  openExternalUrl({ url }) {
    if (!URL.canParse(url)) throw new HostReportedError('not_found');
    open(url, '_blank', 'noopener');
  },
  async openLocalFile({ filePath, mimeType }) {
    const file = await findFile(nameOnDevice('files'), filePath);
    if (!file) throw new HostReportedError('not_found');
    open(URL.createObjectURL(new Blob([file], { type: mimeType })), '_blank');
  },
}));
