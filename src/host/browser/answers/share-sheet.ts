/*
 * Looks up one of the app's own files, gives it the requested MIME type and offers it to the
 * browser's share sheet.
 */
import { nameOnDevice } from '@/core/storage/device-id';
import { shareSheetChannel } from '../../channels/share-sheet';
import { HostReportedError } from '../../host-errors';
import { findFile } from '../own-files';
import { answering } from '../stand-in';

/** A browser without such a sheet puts the file among the downloads. */
export const standIn = answering(shareSheetChannel, () => ({
  async shareFile({ filePath, mimeType }) {
    const found = await findFile(nameOnDevice('files'), filePath);
    if (!found) throw new HostReportedError('not_found');
    const file = new File([found], found.name, { type: mimeType });
    // A rejected share, as when the user closes the sheet, answers false and doesn't fail the
    // call.
    if (navigator.canShare?.({ files: [file] }))
      return navigator.share({ files: [file] }).then(
        () => true,
        () => false,
      );
    const link = Object.assign(document.createElement('a'), {
      href: URL.createObjectURL(file),
      download: file.name,
    });
    link.click();
    // The link doesn't report how the download ends, so true means only that it was begun.
    return true;
  },
}));
