/*
 * Checks when the policy asks for a smaller or a larger profile, with times made up by the tests
 * instead of a clock. Each test takes a fresh policy, reset at 0, and feeds it samples and busy
 * marks in seconds, which the helpers turn into the milliseconds that the policy takes.
 */
import { expect, it } from 'vitest';
import { LiveAnchorQualityPolicy } from './live-anchor-quality-policy';

const good = { fps: 25, videoBitrate: 1500, audioBitrate: 20, netSpeed: 2000, rtt: 50 };

/** Sending for 10 seconds; times are in seconds. */
function policy() {
  const of = new LiveAnchorQualityPolicy();
  of.reset(0);
  const stats = (from: number, to: number, more: Partial<typeof good> = {}) => {
    // Samples lie 2.1 seconds apart, so stats(10, 16) records at 10, 12.1 and 14.2; the next,
    // 16.3, is past the end.
    for (let at = from; at <= to; at += 2.1) of.recordStats(at * 1000, { ...good, ...more }, 'ultraHd');
  };
  const busy = (...times: number[]) => {
    for (const at of times) of.recordBusy(at * 1000);
  };
  return { of, stats, busy };
}

// Asked at 14 seconds, it takes several marks spread over time: 10, 12, 14 span 4 seconds and
// suffice, while 13.9 as the last falls just short. Four marks within 2 seconds don't suffice
// either.
it.each([
  [[10, 12, 13.9], false],
  [[10, 12, 14], true],
  [[10, 14], false],
  [[1, 3, 5, 7], false],
  [[10, 12, 12, 12], false],
])('reduces after marks at %j: %s', (times, reduces) => {
  const { of, busy } = policy();
  busy(...times);
  expect(of.shouldReduce(14_000)).toBe(reduces);
});

it('rests for 8 seconds after any change', () => {
  const { of, busy } = policy();
  of.didAttempt(20_000, true);
  busy(21, 23, 25, 27, 28);
  // The change was at 20,000, so 28,000 is still within the rest and 28,001 is the first moment
  // after it.
  expect([of.shouldReduce(28_000), of.shouldReduce(28_001)]).toEqual([false, true]);
});

it.each([
  [2000, 'hd'],
  [900, 'sd'],
  [100, 'lowBandwidth'],
])('recommends what a line of %i kbit/s can carry', (netSpeed, profile) => {
  const { of, stats, busy } = policy();
  stats(10, 16, { netSpeed });
  busy(11, 13, 15.5);
  expect(of.recommendation(16_000, 'ultraHd')).toBe(profile);
  // Nothing is smaller than lowBandwidth, so the same strain leads to no recommendation there.
  expect(of.recommendation(16_000, 'lowBandwidth')).toBeNull();
});

it('takes the next smaller one while it knows too little of the line', () => {
  const { of, busy } = policy();
  // No sample was recorded, so the line's speed is unknown and the answer is one step down from
  // blueLight.
  busy(11, 13, 15.5);
  expect(of.recommendation(16_000, 'blueLight')).toBe('ultraHd');
});

it('grows after a good minute, or after two when growing has failed before', () => {
  const { of, stats, busy } = policy();
  stats(10, 72);
  // The good run begins at 10: at 69 it has lasted 59 seconds, at 72 it has lasted 62.
  expect([of.isRecovered(21_000), of.shouldIncrease(69_000), of.shouldIncrease(72_000)]).toEqual([
    true,
    false,
    true,
  ]);
  // The mark at 90 makes this growth a failed one. The new run begins at 91, so 155 is 64 seconds
  // in, enough before but not now, and 212 is 121 seconds in.
  of.didAttempt(72_000, true);
  busy(90);
  stats(91, 212);
  expect([of.shouldIncrease(155_000), of.shouldIncrease(212_000)]).toEqual([false, true]);
});

it('starts its good run afresh after a silence or a slow picture', () => {
  const { of, stats } = policy();
  stats(10, 22);
  // The last sample before was at 20.5. The silence until 30 ends that run, so at 34 the new one
  // is just 4 seconds old.
  stats(30, 33);
  expect(of.isRecovered(34_000)).toBe(false);
  stats(36, 45);
  expect(of.isRecovered(46_000)).toBe(true);
  // Records a single sample, at 47: one slow picture is enough to end the run.
  stats(47, 48, { fps: 20 });
  expect(of.isRecovered(48_000)).toBe(false);
});
