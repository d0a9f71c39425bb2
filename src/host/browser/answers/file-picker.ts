/*
 * Lets the user choose files with the asked extensions and answers with a path from `lendFile` for
 * each.
 */
import { filePickerChannel } from '../../channels/file-picker';
import { chooseFiles } from '../choose-files';
import { lendFile } from '../own-files';
import { answering } from '../stand-in';

export const standIn = answering(filePickerChannel, () => ({
  async pick({ extensions }) {
    const endings = extensions.map((extension) => `.${extension.toLowerCase()}`);
    const files = await chooseFiles(endings.join(','));
    // A computer's dialog also has a choice "All files".
    const wanted = files.filter(({ name }) => endings.some((ending) => name.toLowerCase().endsWith(ending)));
    // The browser leaves the type empty where it can't tell one; the answer then has null.
    return wanted.map((file) => ({ name: file.name, path: lendFile(file), mimeType: file.type || null }));
  },
}));
