/*
 * Runs a ClipLoop over a made-up clip of four pictures on a test clock and counts what it sends.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { KEY, PICTURE } from '@/host/browser/media/stream-frame';
import type { ClipFile } from './clip-file';
import { ClipLoop } from './clip-loop';

const LENGTH = 1000;
const clock = testClock(0);

const clip: ClipFile = {
  length: LENGTH,
  frames: [0, 250, 500, 750].map((at) => ({
    at,
    kind: PICTURE,
    flags: at === 0 ? KEY : 0,
    data: new Uint8Array(21),
  })),
};

it.each([0, 100, 750, 999])('runs round and round for who comes %i ms after its beginning', async (ahead) => {
  let pictures = 0;
  const loop = new ClipLoop(() => clip, ahead);
  loop.start(() => pictures++);
  // start() sends the missed pictures before it returns, all four at 750 or 999 ms ahead; only the
  // 12 of three rounds count.
  const missed = pictures;
  await clock.pass(3 * LENGTH);
  loop.stop();
  expect(pictures - missed).toBe(3 * clip.frames.length);
});
