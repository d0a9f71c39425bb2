/**
 * What moves under a finger, with the processor slowed four times: the longest task on the main thread during each
 * gesture and the movement after it, and how a list of 10,000 rows scrolls.
 */
import { median, openPhone, recordTasks } from './open-phone.ts';

const TIMES = 5;
const phone = await openPhone({ slowed: 4 });
const { page, cdp } = phone;

type Point = readonly [x: number, y: number];

async function touch(type: 'touchStart' | 'touchMove' | 'touchEnd', ...points: Point[]): Promise<void> {
  await cdp.send('Input.dispatchTouchEvent', { type, touchPoints: points.map(([x, y]) => ({ x, y })) });
}

async function drag(from: Point, to: Point): Promise<void> {
  const steps = 20;
  await touch('touchStart', from);
  for (let step = 1; step <= steps; step++) {
    const at = (axis: 0 | 1) => from[axis] + ((to[axis] - from[axis]) * step) / steps;
    await touch('touchMove', [at(0), at(1)]);
    await page.waitForTimeout(12);
  }
  await touch('touchEnd');
}

async function open(scene: string): Promise<void> {
  await page.goto(`${phone.url}/workshop/movement/${scene}`);
  await page.locator('small').nth(10).waitFor();
  await page.waitForTimeout(2000);
}

/** The longest task of each run; what is done between the runs isn't counted. */
async function measure(name: string, run: () => Promise<void>, restore = async () => {}): Promise<void> {
  const longest: number[] = [];
  for (let time = 0; time < TIMES; time++) {
    const record = await recordTasks(cdp);
    await run();
    await page.waitForTimeout(1000);
    longest.push(Math.max(...(await record())));
    await restore();
    await page.waitForTimeout(800);
  }
  const worst = Math.max(...longest).toFixed(0);
  console.log(`${name.padEnd(34)} longest task ${median(longest).toFixed(0)} ms, at worst ${worst} ms`);
}

await open('tabs');
const tab = (name: string) => page.getByRole('tab', { name }).tap();
await measure(
  'pages turn under a finger',
  () => drag([330, 400], [60, 400]),
  () => tab('推荐'),
);
await measure(
  'a tab is tapped',
  () => tab('商城'),
  () => tab('推荐'),
);
await measure('a list is pulled and refreshes', () => drag([200, 250], [200, 420]));
await measure(
  'a sheet comes up',
  () => page.getByRole('button', { name: 'showDraggable' }).tap(),
  () => page.touchscreen.tap(200, 60),
);
await page.getByRole('button', { name: 'showDraggable' }).tap();
await page.waitForTimeout(1500);
await measure(
  'a sheet grows under a finger',
  () => drag([200, 600], [200, 490]),
  () => page.getByRole('button', { name: 'Back' }).last().tap(),
);

await open('drawer');
const openDrawer = () => page.getByRole('button', { name: 'open' }).tap();
await measure('a drawer opens', openDrawer, () => page.touchscreen.tap(20, 400));
await openDrawer();
await page.waitForTimeout(1500);
await measure('a drawer is dragged away', () => drag([120, 400], [380, 400]), openDrawer);

await open('tabs');
for (const speed of [1500, 4000]) {
  const seen = page.evaluate(watchScrolling);
  await cdp.send('Input.synthesizeScrollGesture', {
    x: 200,
    y: 600,
    yDistance: -5 * speed,
    speed,
    gestureSourceType: 'touch',
    preventFling: true,
  });
  const { frames, seconds, bare } = await seen;
  const rate = (frames / seconds).toFixed(0);
  console.log(
    `10,000 rows at ${speed} pixels a second: ${rate} frames a second, ${bare} of ${frames} with a gap`,
  );
}
await phone.close();

/** Runs in the page: counts its frames while the list scrolls, and those in which rows were missing. */
function watchScrolling(): Promise<{ frames: number; seconds: number; bare: number }> {
  let list = document.querySelector('[data-location*=movement] [data-block]') as HTMLElement;
  while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement as HTMLElement;
  return new Promise((resolve) => {
    let [frames, bare, start, last, place] = [0, 0, 0, 0, list.scrollTop];
    const look = (time: number) => {
      if (list.scrollTop !== place) {
        start ||= time;
        last = time;
        frames++;
        const { top, bottom } = list.getBoundingClientRect();
        const blocks = [...list.querySelectorAll('[data-block]')].map((block) =>
          block.getBoundingClientRect(),
        );
        const isCovered = (blocks[0]?.top ?? bottom) <= top && (blocks.at(-1)?.bottom ?? top) >= bottom;
        if (!isCovered) bare++;
        place = list.scrollTop;
      }
      if (last && time - last > 500) resolve({ frames, seconds: (last - start) / 1000, bare });
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
}
