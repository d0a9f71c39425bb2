import { channel, method } from '../channel';
import { nothing, number } from '../shapes';

/**
 * The application's temporary folder: pictures that were fetched, files that are made to be shared or looked at. Among
 * the application's own files it is the folder `tmp`.
 *
 * - `size` answers the bytes of all files in it, however deep they lie; a link counts nothing. What can't be read is left
 *   out.
 * - `clear` takes away all that can be taken away, and answers then. The folder itself stays.
 */
export const temporaryFilesChannel = channel('morvane/temporary_files', {
  size: method<void, number>(number),
  clear: method<void, void>(nothing),
});
