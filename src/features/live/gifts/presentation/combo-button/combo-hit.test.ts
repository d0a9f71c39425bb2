/*
 * Runs the combo button's logic on a test clock, without drawing anything. Each case opens a
 * button whose owner and effects write to one shared list, so the order of calls can be compared
 * as well as their times. Moving the clock triggers hits, countdowns and animations.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ComboHit } from './combo-hit';

const clock = testClock();

/** A button that notes what it tells; it refuses every hit after the first `accepts`. */
function open({ accepts = Number.POSITIVE_INFINITY, reducedMotion = false } = {}) {
  const told: string[] = [];
  const hits: number[] = [];
  const start = clock.now();
  const button = new ComboHit(
    {
      // `push` returns the new length, at least 1, so a recorded hit counts as accepted; a refused
      // one leaves no trace.
      onComboHit: () => hits.length < accepts && Boolean(hits.push(clock.now() - start)),
      onCountdownExpired: () => told.push(`expired ${clock.now() - start}`),
      onFlushRemainder: () => told.push('flush'),
      onPressingChanged: (isPressing) => told.push(isPressing ? 'down' : 'up'),
    },
    { playHit: () => told.push('*'), impact: (strength) => told.push(strength) },
    reducedMotion,
  );
  return { button, told, hits };
}

it('ends a combo that nobody goes on with', async () => {
  const { button, told } = open();
  await clock.pass(2499);
  expect([told, button.ring.value > 0.9]).toEqual([[], true]);
  await clock.pass(1);
  expect([told, button.ring.value]).toEqual([['expired 2500'], 1]);
});

it('a tap is one hit, and 2.5 seconds more', async () => {
  const { button, told } = open();
  await clock.pass(1000);
  expect(button.press()).toBe(true);
  expect(button.press()).toBe(false);
  await clock.pass(60);
  button.release();
  expect(told).toEqual(['down', '*', 'up', 'flush']);
  expect(button.badge.target).toBe(1);
  // The press at 1000 refills the ring within 400 to 500 ms, so by 1560 it has barely begun to
  // drain again.
  await clock.pass(500);
  expect(button.ring.value).toBeLessThan(0.1);
  // 1860 is 800 ms after the finger lifted at 1060, when the badge starts to hide.
  await clock.pass(300);
  expect(button.badge.target).toBe(0);
  await clock.pass(1700);
  // The countdown runs from the release, not the hit: 1060 + 2500 = 3560.
  expect(told.at(-1)).toBe('expired 3560');
});

it('a finger that stays hits after half a second, then seven times a second, and is never too late', async () => {
  const { button, told, hits } = open();
  button.press();
  await clock.pass(10_510);
  expect(hits.slice(0, 3).map(Math.round)).toEqual([0, 500, 643]);
  // One hit at 0, one at 500, then 70 repeats 1000/7 ms apart, the last at 10500.
  expect(hits).toHaveLength(2 + 70);
  expect(told.slice(0, 6)).toEqual(['down', '*', 'medium', '*', 'light', '*']);
  expect(button.ring.value).toBe(0);
  button.release();
  await clock.pass(2500);
  expect(hits).toHaveLength(2 + 70);
  expect(told.slice(-3)).toEqual(['up', 'flush', 'expired 13010']);
  expect([button.glow.value, button.tapScale.value]).toEqual([0, 1]);
});

it.each([
  ['the first hit', 0, ['down', 'up', 'flush']],
  ['one of a hold', 2, ['down', '*', 'medium', '*', 'up', 'flush']],
])('a refusal of %s ends the press like a lifted finger', async (_, accepts, ends) => {
  // With two accepted, the third hit at 643 is refused before its light impact is felt. The 2000
  // ms end before the restarted countdown does.
  const { button, told } = open({ accepts });
  button.press();
  await clock.pass(2000);
  expect(told).toEqual(ends);
});

it('less motion changes what is seen and felt, not when hits come', async () => {
  const { button, told, hits } = open({ reducedMotion: true });
  button.press();
  await clock.pass(1000);
  // Hits at 0, 500, 643, 786 and 929; the next would come at 1071.
  expect([told, hits.length]).toEqual([['down'], 5]);
  expect([button.tapScale.value, button.glow.value, button.badge.value]).toEqual([1, 0, 1]);
});

it('leaves nothing behind when it goes under a finger', async () => {
  const { button, told, hits } = open();
  button.press();
  await clock.pass(700);
  const before = hits.length;
  button.dispose();
  await clock.pass(5000);
  // Disposal reports the finger as up but flushes nothing, and no timer stays waiting.
  expect([hits.length, told.at(-1), clock.waiting]).toEqual([before, 'up', 0]);
});
