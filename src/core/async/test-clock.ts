import { afterEach, beforeEach } from 'vitest';
import { replaceClock } from './clock';
import { FakeClock } from './fake-clock';

/** Puts a fake clock in place of the real one for each test of a file. It begins anew with each. */
export function testClock(start?: number): FakeClock {
  const clock = new FakeClock(start);
  let restore = () => {};
  beforeEach(() => {
    clock.reset();
    restore = replaceClock(clock);
  });
  afterEach(() => restore());
  return clock;
}
