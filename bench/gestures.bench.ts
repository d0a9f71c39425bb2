/**
 * What moves under a finger, with the processor slowed four times: the longest task on the main thread during each
 * gesture and the movement after it, and how a list of 10,000 rows scrolls.
 */
import { drag, type Point } from '../e2e/fingers.ts';
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const TIMES = 5;
const phone = await openPhone({ slowed: 4 });
const { page, cdp } = phone;

async function open(scene: string): Promise<void> {
  await page.goto(`${phone.url}/workshop/movement/${scene}`);
  await page.locator('small').nth(10).waitFor();
  await page.waitForTimeout(2000);
}

/** The longest task of each run; what is done between the runs isn't counted. */
async function measure(name: string, run: () => Promise<void>, restore = async () => {}): Promise<void> {
  const longest: number[] = [];
  for (let time = 0; time < TIMES; time++) {
    const record = await recordMainThread(cdp);
    await run();
    await page.waitForTimeout(1000);
    longest.push(Math.max(...(await record()).map(({ ms }) => ms)));
    await restore();
    await page.waitForTimeout(800);
  }
  const worst = Math.max(...longest).toFixed(0);
  console.log(`${name.padEnd(34)} longest task ${median(longest).toFixed(0)} ms, at worst ${worst} ms`);
}

/** Where to tap: looking for it costs the page more than the tap does, so it is done before. */
async function middleOf(name: string): Promise<Point> {
  const box = await page.getByText(name, { exact: true }).last().boundingBox();
  if (!box) throw new Error(`${name} can't be seen`);
  return [box.x + box.width / 2, box.y + box.height / 2];
}

const tapOn = (place: Point) => () => page.touchscreen.tap(...place);

await open('tabs');
const [first, last, sheet] = [
  await middleOf('推荐'),
  await middleOf('商城'),
  await middleOf('showDraggable'),
];
await measure('pages turn under a finger', () => drag(cdp, [330, 400], [60, 400]), tapOn(first));
await measure('a tab is tapped', tapOn(last), tapOn(first));
await measure('a list is pulled and refreshes', () => drag(cdp, [200, 250], [200, 420]));
await measure('a sheet comes up', tapOn(sheet), tapOn([200, 60]));
await tapOn(sheet)();
await page.waitForTimeout(1500);
await measure('a sheet grows under a finger', () => drag(cdp, [200, 600], [200, 490]), tapOn([40, 96]));

await open('drawer');
const drawer = await middleOf('open');
await measure('a drawer opens', tapOn(drawer), tapOn([20, 400]));
await tapOn(drawer)();
await page.waitForTimeout(1500);
await measure('a drawer is dragged away', () => drag(cdp, [120, 400], [380, 400]), tapOn(drawer));

await open('tabs');
for (const speed of [1500, 4000]) {
  const seen = page.evaluate(watchScrolling);
  // A wheel, since Chromium makes up no finger that scrolls at an even speed.
  await cdp.send('Input.synthesizeScrollGesture', {
    x: 200,
    y: 600,
    yDistance: -5 * speed,
    speed,
    gestureSourceType: 'mouse',
  });
  const { frames, seconds, bare } = await seen;
  const rate = (frames / seconds).toFixed(0);
  console.log(
    `10,000 rows, ${speed} pixels a second  ${rate} frames a second, ${bare} of ${frames} with a gap`,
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
