// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { hearPushAtEnd } from './push-at-end';

// Events are made by hand and the listeners called directly, so each source can be tried both
// before the end and at it.
it('hears a finger, a wheel and a key that go on where the scroller has ended, and nothing before', () => {
  const scroller = document.createElement('div');
  // The end is at 900 - 600 = 300, and scrollTop counts as there from 299 on.
  const place = { scrollHeight: 900, clientHeight: 600 };
  for (const [name, value] of Object.entries(place)) Object.defineProperty(scroller, name, { value });
  const tell = vi.fn();
  const stop = hearPushAtEnd(scroller, tell);
  const touch = (type: string, clientY: number) =>
    scroller.dispatchEvent(Object.assign(new Event(type), { touches: [{ clientY }] }));
  const push = () => {
    touch('touchstart', 400);
    // From 400, 395 is only 5 up and too little; 380 is 20 up and tells, which clears the start,
    // so 300 adds nothing.
    for (const y of [395, 380, 300]) touch('touchmove', y);
    scroller.dispatchEvent(Object.assign(new Event('wheel'), { deltaY: 20 }));
    scroller.dispatchEvent(new KeyboardEvent('keydown', { key: 'End' }));
  };
  push();
  expect(tell).not.toHaveBeenCalled();
  scroller.scrollTop = 300;
  push();
  expect(tell).toHaveBeenCalledTimes(3);
  touch('touchstart', 400);
  touch('touchmove', 500);
  scroller.dispatchEvent(Object.assign(new Event('wheel'), { deltaY: -20 }));
  stop();
  push();
  expect(tell).toHaveBeenCalledTimes(3);
});
