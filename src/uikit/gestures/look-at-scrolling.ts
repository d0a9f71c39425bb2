import { clock } from '@/core/async/clock';

const PAUSE_MS = 100;

/**
 * For the scroll events of a list: `look` is called ten times a second while it runs, and once more where it ends. Each
 * event comes just before the list is laid out, and whoever measures then has that done twice.
 */
export function lookAtScrolling(
  look: (list: HTMLElement) => void,
): (event: { readonly currentTarget: EventTarget | null }) => void {
  let isWaiting = false;
  return ({ currentTarget: list }) => {
    if (isWaiting || !(list instanceof HTMLElement)) return;
    isWaiting = true;
    clock.after(PAUSE_MS, () => {
      isWaiting = false;
      look(list);
    });
  };
}
