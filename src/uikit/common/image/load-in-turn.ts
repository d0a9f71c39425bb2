/** Pictures of lists are fetched a few at a time, and none while nobody could see it. */
import { inFrame } from '@/core/async/after-frame';
import { type Cancel, clock } from '@/core/async/clock';

/** To ask for one costs time: each frame has some for a few. */
const A_FRAME = 3;
const waiting = new Set<() => void>();
let nextLoads: Cancel | null = null;

/** Runs what fetches a picture when it is its turn, unless it is cancelled before. */
export function loadInTurn(load: () => void): Cancel {
  waiting.add(load);
  nextLoads ??= inFrame(loadSome);
  return () => waiting.delete(load);
}

function loadSome(): void {
  for (const load of [...waiting].slice(0, A_FRAME)) {
    waiting.delete(load);
    load();
  }
  nextLoads = waiting.size > 0 ? inFrame(loadSome) : null;
}

const HURRY_MS = 150;

/**
 * A list says so again and again while it runs too fast for its pictures to be seen: none is fetched meanwhile, so that
 * the line and the processor are free for those where it comes to rest.
 */
export function hurryPastPictures(): void {
  nextLoads?.();
  nextLoads = clock.after(HURRY_MS, loadSome);
}
