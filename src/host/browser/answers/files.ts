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
    async delete({ path }) {
      if (!(await findFile(ROOT, path))) return;
      const { folder, name } = await folderOf(ROOT, path, false);
      await folder.removeEntry(name);
    },
  };
});
