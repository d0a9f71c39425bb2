import { channel, method } from '../channel';
import { truth } from '../shapes';

/**
 * The device's own sheet for handing things on.
 *
 * - `shareFile` offers a file (a path of `morvane/files`) to the other applications and to the album. It answers when the
 *   sheet has closed, whether the file has gone anywhere.
 */
export const shareSheetChannel = channel('morvane/share_sheet', {
  shareFile: method<{ filePath: string; mimeType: string }, boolean>(truth),
});
