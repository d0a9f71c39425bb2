/*
 * Measures and empties the app's folder of temporary files. A folder that can't be opened counts
 * as empty: its size is 0 and there is nothing to clear.
 */
import { nameOnDevice } from '@/core/storage/device-id';
import { temporaryFilesChannel } from '../../channels/temporary-files';
import { folderOf } from '../own-files';
import { answering } from '../stand-in';

const ROOT = nameOnDevice('files');

/** Null until somebody has written into it. */
async function openFolder(): Promise<FileSystemDirectoryHandle | null> {
  try {
    const { folder } = await folderOf(ROOT, 'tmp/any', false);
    return folder;
  } catch {
    return null;
  }
}

async function sizeOf(folder: FileSystemDirectoryHandle): Promise<number> {
  let size = 0;
  for await (const entry of folder.values()) {
    const add = entry.kind === 'file' ? entry.getFile().then((file) => file.size) : sizeOf(entry);
    // An entry that can't be read, such as a file deleted meanwhile, adds 0 and doesn't spoil the
    // sum.
    size += await add.catch(() => 0);
  }
  return size;
}

export const standIn = answering(temporaryFilesChannel, () => ({
  async size() {
    const folder = await openFolder();
    return folder ? sizeOf(folder) : 0;
  },
  async clear() {
    const folder = await openFolder();
    if (!folder) return;
    // The folder itself stays, and an entry that can't be removed doesn't keep the others from
    // going.
    for await (const name of folder.keys())
      await folder.removeEntry(name, { recursive: true }).catch(() => {});
  },
}));
