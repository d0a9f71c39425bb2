/** Longer than between two frames of a slow phone. */
const REST_MS = 100;

let last = Number.NEGATIVE_INFINITY;
const note = ({ timeStamp }: Event) => {
  last = timeStamp;
};
globalThis.document?.addEventListener('scroll', note, { capture: true, passive: true });

/** Whether anything on the screen is being scrolled, by a finger or by itself. */
export function isScrolling(): boolean {
  return performance.now() - last < REST_MS;
}
