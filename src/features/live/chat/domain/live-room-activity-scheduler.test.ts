/*
 * Plays the scheduler's rules through on a clock that the tests move themselves. Each test starts
 * with an empty scheduler; `come` and `add` feed it, `pass` plays the owner that wakes it, and
 * `shown` boils the current line down to what is compared.
 */
import { beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { chatMessage } from './chat-message';
import { LiveRoomActivityScheduler } from './live-room-activity-scheduler';

const clock = testClock();
let strip: LiveRoomActivityScheduler;
beforeEach(() => {
  strip = new LiveRoomActivityScheduler();
});

const line = (id: string, senderId: string | null = id) =>
  chatMessage({ id, createdAt: 0, text: '', senderId });
const come = (...ids: string[]) => {
  for (const id of ids) strip.add('arrival', line(id));
};
const shown = () => strip.current && [strip.current.kind, strip.current.message.id, strip.current.count];
/** Lets time pass as an owner does who is woken when it asked for it. */
async function pass(ms: number) {
  const end = clock.now() + ms;
  // Asked again after each `advance`, since one step may set the next wake time.
  for (let at = strip.nextWakeAt; at !== null && at <= end; at = strip.nextWakeAt) {
    await clock.pass(Math.max(0, at - clock.now()));
    strip.advance();
  }
  await clock.pass(end - clock.now());
}

it('shows each for a second, and the last one for two', async () => {
  come('anna');
  await pass(500);
  // Anna is only 500 ms old, so the like waits until she has had her full 1000.
  strip.add('like', line('ben'));
  expect(shown()).toEqual(['arrival', 'anna', null]);
  await pass(500);
  expect(shown()).toEqual(['like', 'ben', null]);
  await pass(1999);
  expect(shown()).toEqual(['like', 'ben', null]);
  await pass(1);
  expect(shown()).toBeNull();
});

it('sums up who came within five seconds, but not one alone', async () => {
  come('anna');
  await pass(5000);
  expect(shown()).toBeNull();
  // The second "ben" has an id already seen and is dropped, so two are counted and carl stays
  // last.
  come('ben', 'carl', 'ben');
  await pass(5000);
  expect(shown()).toEqual(['arrivalSummary', 'carl', 2]);
  await pass(6000);
  expect([shown(), strip.nextWakeAt]).toEqual([null, null]);
});

it('gives no number for more than a thousand', async () => {
  // The 1001st user no longer fits among the 1000 counted, which makes the count null.
  come(...Array.from({ length: 1001 }, (_, i) => `u${i}`));
  await pass(5000);
  expect(shown()).toEqual(['arrivalSummary', 'u1000', null]);
});

it('shows nothing of those who are muted', async () => {
  come('anna');
  strip.setMutedUsers([' anna ']);
  expect(shown()).toBeNull();
  strip.add('like', line('x', 'anna'));
  expect(shown()).toBeNull();
  await pass(5000);
  expect(shown()).toBeNull();
});
