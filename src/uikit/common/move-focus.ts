/**
 * The arrow keys lead through what is in a list and has the role, from the last on to the first. Answers where the
 * focus went, or null for any other key.
 */
export function moveFocus(key: string, list: HTMLElement, role: string): HTMLElement | null {
  const stops = [...list.querySelectorAll<HTMLElement>(`[role="${role}"]:not([aria-disabled])`)];
  const at = stops.indexOf(document.activeElement as HTMLElement);
  const next = (at + 1) % stops.length;
  const before = Math.max(at, 0) - 1;
  const to = { ArrowDown: next, ArrowRight: next, ArrowUp: before, ArrowLeft: before, Home: 0, End: -1 }[key];
  if (to === undefined) return null;
  const stop = stops.at(to) ?? null;
  stop?.focus();
  return stop;
}
