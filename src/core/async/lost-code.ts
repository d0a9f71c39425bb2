/**
 * A browser may remember for as long as a page lives that a module couldn't be fetched. Then only a new page asks for
 * it again.
 */
export function isLostCode(error: unknown): boolean {
  return error instanceof TypeError && /module/i.test(error.message);
}

/** Begins a new page at the same address, as soon as there is one to be had. */
export async function reloadForLostCode(error: unknown): Promise<void> {
  if (!isLostCode(error)) return;
  const isThere = await fetch(location.href, { method: 'HEAD' }).then(
    ({ ok }) => ok,
    () => false,
  );
  if (isThere) location.reload();
}
