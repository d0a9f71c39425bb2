/**
 * A transparent film over a full page, with the processor slowed four times: how many of its frames are
 * painted, and what that leaves of the main thread.
 */
import { openPhone } from './open-phone.ts';

const FRAMES_PER_SECOND = 25;
const phone = await openPhone({ slowed: 4 });
const { page } = phone;

// An init script runs before the page's own scripts, so the wrapper is in place before any worker
// gets its first message.
await page.addInitScript(() => {
  const painted: number[] = [];
  Object.assign(globalThis, { painted });
  const post = Worker.prototype.postMessage as (message: unknown, how: unknown) => void;
  Worker.prototype.postMessage = function (message, how?: unknown) {
    // A frame's timestamp is in microseconds, so 1e6 makes seconds of it. Messages without a frame
    // pass through uncounted.
    if (message.call?.frame) painted.push(message.call.frame.timestamp / 1e6);
    post.call(this, message, how);
  };
});
await page.goto(`${phone.url}/workshop/files`);
const film = page.getByRole('button', { name: '城堡' });
await film.waitFor();
await page.waitForTimeout(1500);
const mainThreadMs = async () => {
  const { metrics } = await phone.cdp.send('Performance.getMetrics');
  // TaskDuration is a running total in seconds, which is why two readings are subtracted. If the
  // metric were absent, NaN would show in the output, where 0 would pass for an idle thread.
  return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? Number.NaN);
};
await phone.cdp.send('Performance.enable');
const before = await mainThreadMs();
await film.tap();
await page.getByText('播完').waitFor();
const busy = (await mainThreadMs()) - before;
const painted = await page.evaluate(() => (globalThis as unknown as { painted: number[] }).painted);
await phone.close();

/**
 * The last painted timestamp stands for the film's length. With 4 s there, 4 × 25 + 1 = 101 frames
 * are expected, the extra one being the frame at 0.
 */
const seconds = painted.at(-1) ?? 0;
console.log(
  `painted ${painted.length} of ${Math.round(seconds * FRAMES_PER_SECOND) + 1} frames, ${(painted.length / seconds).toFixed(1)} a second; the main thread was busy for ${(busy / seconds / 10).toFixed(0)} % of the time`,
);
