/**
 * Puts the tiles of a row into another order: one that is held long enough comes off the row and follows the finger,
 * and the others make room for it. A finger that sets off at once scrolls the row.
 */
import { flushSync } from 'react-dom';
import { type Cancel, clock } from '@/core/async/clock';
import { MvMotion, mvMotion } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';
import { HandScroll } from '@/uikit/gestures/hand-scroll';

export interface Reordering {
  /** The finger has held a tile long enough. */
  lift(index: number): void;
  stop(): void;
}

interface Lifted {
  readonly from: number;
  to: number;
  /** How far the finger has carried it. */
  way: number;
  readonly scrollAtStart: number;
}

/** So near to an end of the row, in pixels, a tile that is carried there scrolls it, and so fast with each frame. */
const EDGE = 16;
const EDGE_SPEED = 6;
const LIFTED_SCALE = 1.1;

/** `move` is told the place where a tile was and the one that it has now. */
export function reorderByDrag(row: HTMLElement, move: (from: number, to: number) => void): Reordering {
  const scroll = new HandScroll(row, 'x');
  const listening = new AbortController();
  let lifted: Lifted | null = null;
  let cancelFrame: Cancel = () => {};
  /** Ends the way of a tile that was let go. */
  let settle = () => {};

  const tiles = () => [...row.querySelectorAll<HTMLElement>('[data-tile]')];
  const stepOf = ([first, second]: readonly HTMLElement[]) =>
    first && second ? second.offsetLeft - first.offsetLeft : 1;

  const paint = ({ from, way, scrollAtStart }: Lifted): number => {
    const all = tiles();
    const step = stepOf(all);
    const offset = way + row.scrollLeft - scrollAtStart;
    const to = Math.min(all.length - 1, Math.max(0, Math.round(from + offset / step)));
    for (const [at, { style }] of all.entries()) {
      const makesRoom = at > from && at <= to ? -step : at < from && at >= to ? step : 0;
      style.transform =
        at === from ? `translateX(${offset}px) scale(${LIFTED_SCALE})` : `translateX(${makesRoom}px)`;
    }
    return to;
  };

  const carry = () => {
    if (!lifted) return;
    const tile = tiles()[lifted.from]?.getBoundingClientRect();
    const view = row.getBoundingClientRect();
    if (tile && lifted.way < 0 && tile.left < view.left + EDGE) row.scrollLeft -= EDGE_SPEED;
    if (tile && lifted.way > 0 && tile.right > view.right - EDGE) row.scrollLeft += EDGE_SPEED;
    lifted.to = paint(lifted);
    cancelFrame = clock.frame(carry);
  };

  const drop = () => {
    if (!lifted) return;
    const { from, to } = lifted;
    lifted = null;
    cancelFrame();
    const all = tiles();
    const tile = all[from];
    tile?.removeAttribute('data-lifted');
    if (tile) tile.style.transform = `translateX(${(to - from) * stepOf(all)}px)`;
    const cancelTimer = clock.after(MvMotion.resolveDuration(mvMotion.normal), () => settle());
    cancelFrame = cancelTimer;
    settle = () => {
      settle = () => {};
      cancelTimer();
      row.removeAttribute('data-sorting');
      for (const { style } of tiles()) style.transform = '';
      // In the same frame, or the tiles would be seen in their old places.
      if (from !== to) flushSync(() => move(from, to));
    };
  };

  const stopPan = followPan(row, {
    axis: 'x',
    hold: () => {
      const wasMoving = scroll.isMoving;
      scroll.stop();
      return wasMoving;
    },
    move({ x }) {
      if (lifted) lifted.way += x;
      else scroll.by(-x);
    },
    end({ x }) {
      if (lifted) drop();
      else scroll.fling(-x);
    },
  });
  // Whoever sends the pictures at once sends them in their new order.
  addEventListener('pointerdown', () => settle(), { capture: true, signal: listening.signal });
  // A tile that was lifted and not carried anywhere.
  for (const name of ['pointerup', 'pointercancel'])
    addEventListener(name, () => drop(), { signal: listening.signal });

  return {
    lift(from) {
      lifted = { from, to: from, way: 0, scrollAtStart: row.scrollLeft };
      row.setAttribute('data-sorting', '');
      tiles()[from]?.setAttribute('data-lifted', '');
      carry();
    },
    stop() {
      listening.abort();
      stopPan();
      scroll.stop();
      cancelFrame();
    },
  };
}
