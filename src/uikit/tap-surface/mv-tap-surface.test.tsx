// @vitest-environment happy-dom

import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { MvTapSurface } from './mv-tap-surface';

let clock: ReturnType<typeof FakeClock.install>;
/**
 * What the handlers said, in order. `tell` looks this variable up only when a handler runs, so a
 * test may put a new array here midway.
 */
let told: string[];
const tell = (what: string) => () => told.push(what);

beforeEach(() => {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  clock = FakeClock.install();
  told = [];
});
afterEach(() => {
  // A press sets timers for its long hold and for the click after it. None may outlive its test.
  expect(clock.waiting).toBe(0);
  clock.restore();
  document.body.replaceChildren();
});

function show(view: ReactNode): void {
  const root = document.body.appendChild(document.createElement('div'));
  // `act` has the view in the document before it returns, so that `element` finds it.
  act(() => createRoot(root).render(view));
}

function element(id: string): HTMLElement {
  const found = document.getElementById(id);
  if (!found) throw new Error(`No element ${id}`);
  return found;
}

function point(type: string, id: string, clientX = 0): void {
  // `onPointerDown` ignores what is not primary or not button 0, and a move counts only under the
  // `pointerId` that went down.
  const how = { bubbles: true, cancelable: true, isPrimary: true, button: 0, pointerId: 1, clientX };
  element(id).dispatchEvent(type === 'click' ? new MouseEvent(type, how) : new PointerEvent(type, how));
}

/**
 * Held for 50 ms it stays well below the 500 of a long press, and a `moveTo` of 0 sends no move.
 */
async function tap(id: string, { hold = 50, moveTo = 0 } = {}): Promise<void> {
  point('pointerdown', id);
  if (moveTo) point('pointermove', id, moveTo);
  await clock.pass(hold);
  point('pointerup', id);
  point('click', id);
  await clock.pass(1000);
}

const nested = (inner: ReactNode) => (
  <MvTapSurface
    id="outer"
    onTap={tell('outer tap')}
    onLongPress={tell('outer hold')}
    onTapDown={tell('outer down')}
  >
    {inner}
  </MvTapSurface>
);

it('gives each gesture to the innermost that asks for it', async () => {
  show(nested(<MvTapSurface id="inner" onTap={tell('tap')} onTapDown={tell('down')} />));
  await tap('inner');
  expect(told).toEqual(['down', 'tap']);
  told = [];
  // The inner one takes the tap but asks for no long press, so that falls to the outer. The click
  // afterwards is stopped before React sees it.
  await tap('inner', { hold: 600 });
  expect(told).toEqual(['down', 'outer hold']);
});

it('passes taps on a disabled surface to the one around it', async () => {
  show(nested(<MvTapSurface id="inner" disabled onTap={tell('tap')} onLongPress={tell('hold')} />));
  await tap('inner');
  expect(told).toEqual(['outer down', 'outer tap']);
});

it('keeps the taps of whoever is impatient with a busy surface, also from the one around it', async () => {
  // Busy, it still takes the tap and marks the click as taken, but calls nothing.
  show(nested(<MvTapSurface id="inner" busy onTap={tell('tap')} onTapDown={tell('down')} />));
  await tap('inner');
  expect(told).toEqual([]);
});

it('takes no press that moved away for a tap or a long press', async () => {
  show(nested(null));
  // 30 px is beyond the slop of 18, which cancels the timer and spoils the click; 10 px below is
  // within it.
  await tap('outer', { moveTo: 30, hold: 600 });
  expect(told).toEqual(['outer down']);
  await tap('outer', { moveTo: 10 });
  expect(told).toEqual(['outer down', 'outer down', 'outer tap']);
});

it('taps nothing when a mouse is let go beside what it pressed', async () => {
  show(nested(<MvTapSurface id="inner" onTap={tell('tap')} />));
  point('pointerdown', 'inner');
  point('pointerup', 'outer');
  // The tap belongs to the inner one, which does not contain this click's target.
  point('click', 'outer');
  await clock.pass(1000);
  expect(told).toEqual([]);
});

it('ends a long press that the browser takes over to scroll', async () => {
  show(nested(null));
  point('pointerdown', 'outer');
  point('pointercancel', 'outer');
  await clock.pass(1000);
  expect(told).toEqual(['outer down']);
});

it('asks nothing for what has gone from under the finger', async () => {
  show(nested(null));
  point('pointerdown', 'outer');
  element('outer').remove();
  await clock.pass(1000);
  expect(told).toEqual(['outer down']);
  // The element is gone, so the window gets this directly. The press listens there, and ends 100
  // ms later.
  dispatchEvent(new PointerEvent('pointerup'));
  await clock.pass(1000);
});

it('leaves a native control inside to itself', async () => {
  show(nested(<input id="field" />));
  // Neither the pointer nor the click counts as the surface's own, so no press begins.
  await tap('field');
  expect(told).toEqual([]);
});

it('answers Enter and Space, once while they are held', () => {
  show(<MvTapSurface id="key" onTap={tell('tap')} />);
  // The repeated Enter and the letter are ignored, which leaves two taps of four.
  for (const how of [{ key: 'Enter' }, { key: 'Enter', repeat: true }, { key: ' ' }, { key: 'a' }]) {
    element('key').dispatchEvent(new KeyboardEvent('keydown', { bubbles: true, ...how }));
  }
  expect(told).toEqual(['tap', 'tap']);
});
