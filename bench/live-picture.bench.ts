/**
 * A picture from one phone to another, through the service's relay: how soon it is there, how far behind, what a slow
 * uplink does to it, and what 200 changes of room leave behind.
 */
import type { Page, Worker } from '@playwright/test';
import { median, openPhone } from './open-phone.ts';

const STARTS = 20;
const CHANGES = 200;

const phone = await openPhone();
const context = phone.page.context();
const button = (page: Page, name: string) => page.getByText(name, { exact: true });

async function open(device: string, stream: string): Promise<Page> {
  const page = await context.newPage();
  await page.goto(`${phone.url}/workshop/live-media/${stream}?device=${device}`);
  await button(page, '观看').waitFor();
  return page;
}

/** Notes from now on what the worker opens. */
async function noteOpened(worker: Worker): Promise<void> {
  await worker.evaluate('globalThis.__name = (made) => made');
  await worker.evaluate(() => {
    const scope = globalThis as unknown as Record<string, new (...given: never[]) => object>;
    const open = new Set<{ state?: string; readyState?: number }>();
    Object.assign(scope, { open });
    for (const name of ['VideoDecoder', 'AudioDecoder', 'WebSocket']) {
      const Real = scope[name] as new (...given: never[]) => object;
      scope[name] = class extends Real {
        constructor(...given: never[]) {
          super(...given);
          open.add(this);
        }
      };
    }
  });
}

const anchor = await open('a', 'bench');
await button(anchor, '开播').tap();
const other = await open('c', 'bench-2');
await button(other, '开播').tap();
const viewer = await open('b', 'bench');

// From the call that opens the stream to the first picture on the screen, and how old that picture's successors are.
await viewer.evaluate(() => {
  const seen = { openedAt: 0 };
  Object.assign(globalThis, { seen });
  const post = Worker.prototype.postMessage as (message: unknown, how: unknown) => void;
  Worker.prototype.postMessage = function (message, how?: unknown) {
    if (message.open) seen.openedAt = performance.now();
    post.call(this, message, how);
  };
});
const firstPicture = () =>
  viewer.evaluate(async () => {
    const { seen } = globalThis as unknown as { seen: { openedAt: number } };
    while (!seen.openedAt) await new Promise((resolve) => setTimeout(resolve, 1));
    const start = seen.openedAt;
    seen.openedAt = 0;
    const video = document.querySelector<HTMLVideoElement>('[data-native-view] video:last-child');
    await new Promise((resolve) => video?.requestVideoFrameCallback(resolve));
    return performance.now() - start;
  });

await button(viewer, '观看').tap();
const starts = [await firstPicture()];
const worker = viewer.workers().find((one) => one.url().includes('pull-worker')) as Worker;
await noteOpened(worker);
while (starts.length < STARTS) {
  await viewer.waitForTimeout(700);
  await button(viewer, '换房间').tap();
  starts.push(await firstPicture());
}
/** How old each picture is when it is seen, and how long after the one before it comes. */
const watch = (ms: number) =>
  viewer.evaluate(async (most) => {
    const [ages, gaps]: [number[], number[]] = [[], []];
    const video = document.querySelector<HTMLVideoElement>('[data-native-view] video:last-child');
    for (let last = performance.now(), end = last + most; video && last < end; ) {
      await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      const frame = new VideoFrame(video);
      ages.push(Date.now() - frame.timestamp / 1000);
      frame.close();
      gaps.push(performance.now() - last);
      last = performance.now();
    }
    return { ages, gaps };
  }, ms);

await viewer.waitForTimeout(500);
const steady = await watch(8000);
const { ages } = steady;
console.log(
  `first picture after ${median(starts).toFixed(0)} ms (median of ${starts.length}, slowest ${Math.max(...starts).toFixed(0)}); ${median(ages).toFixed(0)} ms behind the camera`,
);

// The last start was number 20, so it is the second phone whose picture is seen.
const watching = watch(8000);
for (const profile of ['sd', 'smooth', 'hd', 'ultraHd']) {
  await button(other, profile).tap();
  await viewer.waitForTimeout(1500);
}
const { gaps } = await watching;
console.log(
  `longest wait for the next picture: ${Math.max(...steady.gaps).toFixed(0)} ms, with four changes of quality ${Math.max(...gaps).toFixed(0)} ms`,
);

const cdp = await context.newCDPSession(viewer);
await cdp.send('Performance.enable');
/** What the page holds while one room plays, and later when none does. */
const held = async () => {
  for (let time = 0; time < 2; time++) {
    await cdp.send('HeapProfiler.collectGarbage');
    await viewer.waitForTimeout(1000);
  }
  const { metrics } = await cdp.send('Performance.getMetrics');
  const metric = (wanted: string) => metrics.find(({ name }) => name === wanted)?.value ?? Number.NaN;
  const heap = (metric('JSHeapUsedSize') / 1e6).toFixed(0);
  return `${viewer.workers().length} workers, ${metric('AudioHandlers')} sound nodes, ${heap} MB`;
};
const before = await held();
for (let change = 0; change < CHANGES; change++) {
  await button(viewer, '换房间').tap();
  await firstPicture();
}
await button(viewer, '返回').tap();
await viewer.waitForTimeout(3000);
const left = await worker.evaluate(() => {
  const { open } = globalThis as unknown as { open: Set<{ state?: string; readyState?: number }> };
  const isOpen = ({ state, readyState = 3 }: { state?: string; readyState?: number }) =>
    state === 'configured' || readyState < 2;
  return { opened: open.size, open: [...open].filter(isOpen).length };
});
console.log(
  `after ${CHANGES} changes of room: ${left.open} of ${left.opened} decoders and lines open; ${await held()} (before: ${before})`,
);
await phone.close();
