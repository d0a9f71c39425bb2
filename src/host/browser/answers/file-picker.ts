import { filePickerChannel } from '../../channels/file-picker';
import { chooseFiles } from '../choose-files';
import { lendFile } from '../own-files';
import { answering } from '../stand-in';

export const standIn = answering(filePickerChannel, () => ({
  async pick({ extensions }) {
    const files = await chooseFiles(extensions.map((extension) => `.${extension}`).join(','));
    return files.map((file) => ({ name: file.name, path: lendFile(file), mimeType: file.type || null }));
  },
}));
