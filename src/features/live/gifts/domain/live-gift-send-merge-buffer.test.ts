/*
 * Runs the buffer through a line of steps and collects the size of each request, with answers that
 * come only when a step says so.
 */
import { expect, it } from 'vitest';
import { LiveGiftSendMergeBuffer } from './live-gift-send-merge-buffer';

/** `3` for hits, `flush` and `end` for the two ways to flush; a `.` answers the request that is under way. */
async function requestsOf(steps: string): Promise<readonly number[]> {
  const sent: number[] = [];
  // Does nothing until the first request replaces it with its own resolve.
  let answer = () => {};
  const buffer = new LiveGiftSendMergeBuffer((count) => {
    sent.push(count);
    return new Promise((resolve) => {
      answer = resolve;
    });
  });
  for (const step of steps.split(' ')) {
    if (step === '.') answer();
    else if (step === 'flush') buffer.forceFlush({ endsSession: false });
    else if (step === 'end') buffer.forceFlush({ endsSession: true });
    else if (step === 'drop') buffer.drop();
    else for (let hit = 0; hit < Number(step); hit++) buffer.onHit();
    // Lets the buffer go on after an answer and send its next request before the following step.
    for (let turn = 0; turn < 5; turn++) await Promise.resolve();
  }
  return sent;
}

// In `3 flush . 2 . . 1` the flush stays due while requests run, so the two later hits go too; the
// last hit waits, as the session goes on.
it.each([
  ['one goes at once', '1', [1]],
  ['eight', '8 . .', [1, 7]],
  ['what is left waits for a flush', '10 . . flush .', [1, 7, 2]],
  ['a flush that keeps the session', '3 flush . . 8 .', [1, 2, 7]],
  ['one that ends it', '3 end . . 8 . .', [1, 2, 1, 7]],
  ['a flush with nothing to send', '1 . end 2 .', [1, 1]],
  ['hits during a flush go with it', '3 flush . 2 . . 1', [1, 2, 2]],
  ['never two at once', '30', [1]],
  ['what was dropped is never sent', '9 drop . . 1 flush .', [1, 1]],
])('%s', async (_, steps, expected) => {
  expect(await requestsOf(steps)).toEqual(expected);
});
