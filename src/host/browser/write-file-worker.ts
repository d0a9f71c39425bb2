/** Only a worker may write into a file in place; on the page each write would copy the whole file first. */
import { answerCalls } from '@/core/async/worker-calls';
import type { ArgumentOf } from '../channel';
import type { filesChannel } from '../channels/files';
import { folderOf } from './own-files';

/** The types of a page don't know what only a worker has. */
interface FileInWorker extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<{
    write(bytes: Uint8Array, options: { at: number }): number;
    truncate(size: number): void;
    close(): void;
  }>;
}

answerCalls<ArgumentOf<typeof filesChannel, 'write'>>(async ({ path, start, bytes }) => {
  const { folder, name } = await folderOf(self.name, path, true);
  const file = (await folder.getFileHandle(name, { create: true })) as FileInWorker;
  const access = await file.createSyncAccessHandle();
  try {
    // A full disk takes what it can and doesn't complain.
    const isWhole = access.write(bytes, { at: start }) === bytes.length;
    access.truncate(isWhole ? start + bytes.length : start);
    if (!isWhole) throw new Error('The disk is full');
  } finally {
    access.close();
  }
});
