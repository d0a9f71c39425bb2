import { sleep } from '@/core/async/sleep';
import type { Ref } from '@/core/state/provider';

const EVERY_MS = 5000;

/** For a phone that is told nothing of a broadcast: it looks by itself, every few seconds, for as long as `ref` lives. */
export async function lookNowAndThen(ref: Ref, look: () => Promise<unknown>): Promise<void> {
  for (;;) {
    await sleep(EVERY_MS, ref.signal).catch(() => {});
    if (!ref.isCurrent) return;
    await look();
  }
}
