import { channel, method } from '../channel';
import { listOf, orNull, record, text } from '../shapes';

/**
 * The device's own screen of documents.
 *
 * - `pick` lets the user choose any number of files with these extensions (`pdf`) and answers them in their order; none
 *   when the user leaves.
 */
export const filePickerChannel = channel('morvane/file_picker', {
  pick: method<{ extensions: readonly string[] }, { name: string; path: string; mimeType: string | null }[]>(
    listOf(record({ name: text, path: text, mimeType: orNull(text) })),
  ),
});
