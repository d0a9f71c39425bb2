/**
 * Fetches code, once. A browser may keep a failed `import` for as long as the page is open and never ask for that file
 * again; then, as soon as the file can be had, only a fresh page helps. It opens where this one was.
 */
const failedFiles = new Set<string>();

export async function fetchCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (error) {
    const file = /https?:\S+/.exec(String(error))?.[0];
    if (file && failedFiles.has(file) && (await canBeHad(file))) {
      location.reload();
      await new Promise(() => {});
    }
    if (file) failedFiles.add(file);
    throw error;
  }
}

async function canBeHad(file: string): Promise<boolean> {
  try {
    return (await fetch(file, { cache: 'no-store' })).ok;
  } catch {
    return false;
  }
}
