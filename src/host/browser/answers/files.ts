/*
 * Keeps files under a root named for this device. Writes go to a worker, while the other calls
 * look the file up from the page. A path without a file is no error: `size` answers null and
 * `delete` does nothing.
 */
import { WorkerCalls } from '@/core/async/worker-calls';
import { nameOnDevice } from '@/core/storage/device-id';
import type { ArgumentOf } from '../../channel';
import { filesChannel } from '../../channels/files';
import { findFile, folderOf } from '../own-files';
import { answering } from '../stand-in';
import WriteFileWorker from '../write-file-worker?worker';

const ROOT = nameOnDevice('files');

export const standIn = answering(filesChannel, () => {
  const writer = new WorkerCalls<ArgumentOf<typeof filesChannel, 'write'>>(
    () => new WriteFileWorker({ name: ROOT }),
  );
  return {
    size: async ({ path }) => (await findFile(ROOT, path))?.size ?? null,
    write: (write) => writer.call(write),
    async sha256({ path }) {
      const file = await findFile(ROOT, path);
      const digest = file && new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()));
      // Two digits for each byte, so 10 becomes '0a' and the text is 64 characters long.
      return digest && Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
    },
    async delete({ path }) {
      // Looked up first, because `removeEntry` rejects a name that isn't there.
      if (!(await findFile(ROOT, path))) return;
      const { folder, name } = await folderOf(ROOT, path, false);
      await folder.removeEntry(name);
    },
    async address({ path }) {
      const file = await findFile(ROOT, path);
      return file && URL.createObjectURL(file);
    },
  };
});
