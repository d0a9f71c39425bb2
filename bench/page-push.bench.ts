/**
 * A page of 300 rows pushed over another of 300, with the processor slowed four times: when its first moving frame and
 * its first rows are there, and the longest task on the main thread meanwhile.
 */
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const PUSHES = 6;
const phone = await openPhone({ slowed: 4 });
const { page } = phone;

interface Measured {
  moving: number;
  rows: number;
  longest: number;
}

await page.goto(`${phone.url}/workshop/rows/1`);
await page.locator('[data-location="/workshop/rows/1"] small').nth(299).waitFor({ state: 'attached' });
await page.waitForTimeout(1500);

const measured: Measured[] = [];
for (let depth = 1; depth <= PUSHES; depth++) {
  const record = await recordMainThread(phone.cdp);
  // Set up before the tap, which would else overtake it on a busy machine.
  await page.evaluate(
    (next) => {
      const pushed = new Promise<{ moving: number; rows: number }>((resolve) => {
        let lifted = 0;
        let moving = 0;
        addEventListener(
          'pointerup',
          (event) => {
            lifted = event.timeStamp;
          },
          { once: true, capture: true },
        );
        const look = (time: number) => {
          const layer = document.querySelector<HTMLElement>(`[data-location="${next}"]`);
          const x = layer && /translate3d\(([\d.]+)%/.exec(layer.style.transform)?.[1];
          if (!moving && x && Number(x) < 100) moving = time - lifted;
          if (moving && layer?.querySelector('small')) resolve({ moving, rows: time - lifted });
          else requestAnimationFrame(look);
        };
        requestAnimationFrame(look);
      });
      Object.assign(window, { pushed });
    },
    `/workshop/rows/${depth + 1}`,
  );
  await page.touchscreen.tap(200, 300);
  const times = await page.evaluate(
    () => (window as unknown as { pushed: Promise<{ moving: number; rows: number }> }).pushed,
  );
  await page.waitForTimeout(2500);
  const tasks = await record();
  measured.push({ ...times, longest: Math.max(...tasks.map(({ ms }) => ms)) });
}
await phone.close();

const [first, ...rest] = measured;
const line = (name: string, { moving, rows, longest }: Measured) =>
  console.log(
    `${name}: moving after ${moving.toFixed(0)} ms, rows after ${rows.toFixed(0)} ms, longest task ${longest.toFixed(0)} ms`,
  );
line('first push    ', first as Measured);
line('median of rest', {
  moving: median(rest.map((m) => m.moving)),
  rows: median(rest.map((m) => m.rows)),
  longest: median(rest.map((m) => m.longest)),
});
