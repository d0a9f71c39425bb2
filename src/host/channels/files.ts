import { channel, method } from '../channel';
import { nothing, number, orNull, text } from '../shapes';

/**
 * Files of the application's own, kept until it deletes them. A path is relative to the application's private folder;
 * the host refuses one that leads out of it. Wherever another channel takes a file, it takes such a path.
 *
 * - `size` answers the file's length in bytes, null when there is none.
 * - `write` puts the bytes into the file from `start` on and ends the file behind them. Missing folders are made.
 * - `sha256` answers the whole file's digest in small hexadecimal digits, null when there is none.
 * - `delete` answers when the file is gone, also when there was none.
 * - `address` answers an address at which the page can fetch the file, null when there is none.
 *
 * What the user picks or photographs gets a path here too, which is good until the application ends.
 */
export const filesChannel = channel('morvane/files', {
  size: method<{ path: string }, number | null>(orNull(number)),
  write: method<{ path: string; start: number; bytes: Uint8Array<ArrayBuffer> }, void>(nothing),
  sha256: method<{ path: string }, string | null>(orNull(text)),
  delete: method<{ path: string }, void>(nothing),
  address: method<{ path: string }, string | null>(orNull(text)),
});
