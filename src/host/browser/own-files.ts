/**
 * The device's own files in a browser: a folder of the origin's private file system. Its name comes with each call,
 * since a worker can't tell which device its page is.
 */
export async function folderOf(root: string, path: string, create: boolean) {
  const [name = '', ...folders] = `${root}/${path}`.split('/').reverse();
  let folder = await navigator.storage.getDirectory();
  for (const part of folders.reverse()) folder = await folder.getDirectoryHandle(part, { create });
  return { folder, name };
}

/** Files that lie elsewhere on the computer. */
const lent = new Map<string, File>();

/** Makes a file that the user has picked one of the device's own, without a copy, for as long as the page lives. */
export function lendFile(file: File): string {
  const path = `picked/${crypto.randomUUID()}/${file.name}`;
  lent.set(path, file);
  return path;
}

/** Null when there is no such file. */
export async function findFile(root: string, path: string): Promise<File | null> {
  const picked = lent.get(path);
  if (picked) return picked;
  try {
    const { folder, name } = await folderOf(root, path, false);
    return await (await folder.getFileHandle(name)).getFile();
  } catch (error) {
    if ((error as Error).name === 'NotFoundError') return null;
    throw error;
  }
}
