/**
 * Fetches code, once. Some browsers keep a failed `import` for as long as the page is open and never ask for that file
 * again; there, as soon as the file can be had, only a fresh page helps. It opens where this one was, but without what the
 * user was writing, and ends a broadcast: so not before another try has failed, too.
 */
const failedFiles = new Set<string>();

export async function fetchCode<T>(load: () => Promise<T>): Promise<T> {
  try {
    return await load();
  } catch (error) {
    const file = /https?:\S+/.exec(String(error))?.[0];
    if (file && failedFiles.has(file) && (await canBeHad(file))) return load().catch(openAnew);
    if (file) failedFiles.add(file);
    throw error;
  }
}

function openAnew(): Promise<never> {
  location.reload();
  return new Promise(() => {});
}

async function canBeHad(file: string): Promise<boolean> {
  try {
    return (await fetch(file, { cache: 'no-store' })).ok;
  } catch {
    return false;
  }
}
