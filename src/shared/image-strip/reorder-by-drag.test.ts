// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { reorderByDrag } from './reorder-by-drag';

const clock = testClock();
/**
 * Pixels from one tile to the next, which the row reads back from the first two tiles.
 */
const STEP = 76;

it('whatever is pressed while a tile still settles finds the tiles in their new order', async () => {
  const row = document.createElement('div');
  for (const at of [0, 1, 2]) {
    const tile = document.createElement('div');
    tile.dataset.tile = '';
    // happy-dom lays nothing out, so the places are given by hand.
    Object.defineProperty(tile, 'offsetLeft', { value: at * STEP });
    row.append(tile);
  }
  document.body.append(row);
  const moves: [from: number, to: number][] = [];
  const { lift, stop } = reorderByDrag(row, (...move) => moves.push(move));
  const press = (type: string, clientX: number) =>
    row.dispatchEvent(new PointerEvent(type, { clientX, bubbles: true, isPrimary: true, pointerId: 1 }));

  press('pointerdown', 0);
  lift(0);
  press('pointermove', 10);
  // Carries the tile about one step of 76 pixels, which rounds to place 1.
  press('pointermove', 10 + STEP);
  await clock.pass(20);
  press('pointerup', 10 + STEP);
  expect(moves).toEqual([]);
  // The next press ends the settling at once and reports the move.
  press('pointerdown', 200);
  expect(moves).toEqual([[0, 1]]);
  await clock.pass(1000);
  // That also cancelled the timer, so nothing is told twice.
  expect(moves).toEqual([[0, 1]]);
  stop();
});
