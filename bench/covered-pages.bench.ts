/** What ten quiet pages beneath the open one cost while that is scrolled, with the processor slowed four times. */
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const RUNS = 5;
const phone = await openPhone({ slowed: 4 });
const { page } = phone;

/** Main-thread time of a frame while the page scrolls for a second. */
async function scrolledFrame(): Promise<number> {
  const costs: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const record = await recordMainThread(phone.cdp);
    const frames = await page.evaluate(
      () =>
        new Promise<number>((resolve) => {
          const rows = [...document.querySelectorAll('[data-location^="/workshop"]')]
            .at(-1)
            ?.querySelector('[class*="rows"]');
          let frames = 0;
          const step = () => {
            if (frames++ === 60) return resolve(frames);
            if (rows) rows.scrollTop += 20;
            requestAnimationFrame(step);
          };
          if (rows) rows.scrollTop = 0;
          requestAnimationFrame(step);
        }),
    );
    const tasks = await record();
    costs.push(tasks.reduce((sum, { ms }) => sum + ms, 0) / frames);
  }
  return median(costs);
}

await page.goto(`${phone.url}/workshop/rows/1`);
await page.waitForTimeout(4000);
const alone = await scrolledFrame();
for (let depth = 2; depth <= 11; depth++) {
  await page.touchscreen.tap(200, 300);
  await page.waitForTimeout(2500);
}
const covering = await scrolledFrame();
await phone.close();
console.log(
  `a scrolled frame: ${alone.toFixed(2)} ms alone, ${covering.toFixed(2)} ms over ten pages, ${(covering - alone).toFixed(2)} ms more`,
);
