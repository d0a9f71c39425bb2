import type { PageStack } from '@/router/page-stack';
import { depthOf } from '@/router/stack-view';
import type { OpenSurface, Slot } from './surfaces';

/** Where a surface is to be seen: the small window, or beneath the page of one of its slots. */
export interface Place {
  readonly slot: Slot | null;
  readonly depth: number;
  readonly isShown: boolean;
}

/** Over every page. */
const TOP = 1_000_000;

export function placeOf({ slots, window }: OpenSurface, view: PageStack['view']): Place {
  if (window) return { slot: null, depth: TOP, isShown: true };
  const slot = shownSlot(slots, view);
  if (!slot) return { slot: null, depth: 0, isShown: false };
  return { slot, depth: depthOf(view, slot.entry) - 1, isShown: !view.covered.has(slot.entry) };
}

/** The highest page shows it that has arrived and stays, so that a picture never waits at the side for its page. */
function shownSlot(slots: readonly Slot[], view: PageStack['view']): Slot | null {
  const highestFirst = slots
    .filter(({ entry }) => view.entries.includes(entry))
    .toSorted((a, b) => view.entries.indexOf(b.entry) - view.entries.indexOf(a.entry));
  const staying = highestFirst.filter(({ entry }) => !entry.isLeaving);
  return staying.find(({ entry }) => entry.progress.value === 1) ?? staying[0] ?? highestFirst[0] ?? null;
}
