// @vitest-environment happy-dom

import { act } from 'react';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvTooltip } from './mv-tooltip';

const clock = testClock();
beforeEach(() => {
  // `Bubble` calls `showPopover` in its layout effect. An empty method is enough, since the tests
  // only ask whether the element is there.
  Object.assign(HTMLElement.prototype, { showPopover() {} });
  mountInTest(
    <MvTooltip message="Settings">
      <button type="button">icon</button>
    </MvTooltip>,
  );
});
afterEach(() => {
  document.body.replaceChildren();
});

const isShown = () => document.querySelector('[role="tooltip"]') !== null;
/**
 * Runs inside `act`, so that React has applied a phase change before the next step.
 */
const pass = (ms: number) => act(() => clock.pass(ms));
const point = (type: string, pointerType = 'touch') =>
  act(() => {
    const how = { bubbles: true, isPrimary: true, button: 0, pointerId: 1, pointerType };
    document.querySelector('button')?.dispatchEvent(new PointerEvent(type, how));
  });

it('comes with a long press and stays a moment after it', async () => {
  point('pointerdown');
  await pass(3000);
  expect(isShown()).toBe(true);
  point('pointerup');
  await pass(1500);
  expect(isShown()).toBe(true);
  // The timer for 'fading' is set only once React has rendered that phase, so its 75 ms pass in a
  // step of their own.
  await pass(75);
  expect(isShown()).toBe(false);
});

it('goes too when the finger drags something around it', async () => {
  point('pointerdown');
  await pass(600);
  // This alone turns 'held' into 'released'; the `pointerup` below finds the bubble hidden
  // already.
  point('lostpointercapture');
  await pass(1500);
  await pass(75);
  expect(isShown()).toBe(false);
  point('pointerup');
  await pass(100);
});

it('stays away from a tap', async () => {
  point('pointerdown');
  await pass(300);
  point('pointerup');
  await pass(1000);
  expect(isShown()).toBe(false);
});

it('goes soon after the mouse has left', async () => {
  point('pointerdown', 'mouse');
  await pass(600);
  // React derives `onPointerLeave` from a bubbling `pointerout`. For a mouse it leads to 'left',
  // which lasts 100 ms where 'released' lasts 1500.
  point('pointerout', 'mouse');
  await pass(100);
  await pass(75);
  expect(isShown()).toBe(false);
  // No press outlives its test: other files share the window.
  point('pointerup', 'mouse');
  await pass(100);
});
