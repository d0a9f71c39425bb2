/**
 * A chat of 5,000 messages, with the processor slowed four times: how long after the tap its newest message is there, and
 * how evenly it scrolls back, first while its pages come in and then with all of them.
 */
import { signIn } from '../e2e/phone.ts';
import { median, openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const MESSAGES = 5000;
const OPENINGS = 5;
const FRAMES = 600;
/** Pixels a frame, of a hurried finger. */
const FAST = 40;

const phone = await openPhone({ slowed: 4 });
const { page, cdp, url } = phone;
const api = url.replace(/\d+$/, (port) => String(Number(port) + 1));
await signIn(page, 'long-chat', '13800138000', '/message');
await page.request.post(`${api}/dev/chats/talk`, { data: { count: MESSAGES } });
await page.reload();
const chat = page.getByText(new RegExp(`^${MESSAGES} `)).first();
await chat.waitFor();
await page.waitForTimeout(3000);

const openings: number[] = [];
for (let opening = 0; opening < OPENINGS; opening++) {
  const box = await chat.boundingBox();
  if (!box) throw new Error('The chat can’t be seen');
  await page.evaluate((newest) => {
    const opened = new Promise<number>((resolve) => {
      let lifted = 0;
      addEventListener('pointerup', ({ timeStamp }) => (lifted = timeStamp), { once: true, capture: true });
      const look = (time: number) => {
        const last = [...document.querySelectorAll('[aria-haspopup=menu]')].at(-1);
        if (lifted && last?.textContent?.startsWith(newest)) resolve(time - lifted);
        else requestAnimationFrame(look);
      };
      requestAnimationFrame(look);
    });
    Object.assign(window, { opened });
  }, `${MESSAGES} `);
  await page.touchscreen.tap(box.x + 40, box.y + 8);
  openings.push(await page.evaluate(() => (window as unknown as { opened: Promise<number> }).opened));
  await page.waitForTimeout(1500);
  if (opening < OPENINGS - 1) await page.goBack();
  await page.waitForTimeout(1500);
}
console.log(`opens at its newest message after ${median(openings).toFixed(0)} ms`);

/** Moves the timeline by so many pixels a frame. Answers how many messages are drawn then. */
const scroll = (step: number, frames: number): Promise<number> =>
  page.evaluate(
    ([step, frames]) =>
      new Promise<number>((resolve) => {
        const rows = () => document.querySelectorAll('[aria-haspopup=menu]');
        let scroller = rows()[0]?.parentElement as HTMLElement;
        while (getComputedStyle(scroller).overflowY !== 'auto')
          scroller = scroller.parentElement as HTMLElement;
        let moved = 0;
        const move = () => {
          scroller.scrollTop -= step;
          if (++moved < frames) requestAnimationFrame(move);
          else resolve(rows().length);
        };
        requestAnimationFrame(move);
      }),
    [step, frames] as const,
  );

/** What a frame costs the page's thread; below 16.7 ms it is drawn in time. */
async function measure(what: string, step: number): Promise<void> {
  const record = await recordMainThread(cdp);
  const rows = await scroll(step, FRAMES);
  const tasks = (await record()).map(({ ms }) => ms);
  const frame = tasks.reduce((sum, ms) => sum + ms, 0) / FRAMES;
  const late = tasks.filter((ms) => ms > 16.7).length / FRAMES;
  console.log(
    `${what}: ${frame.toFixed(1)} ms a frame, ${(late * 100).toFixed(1)} % too long, at worst ${Math.max(...tasks).toFixed(0)} ms (${rows} messages)`,
  );
}

await measure('back while pages come in', FAST);
while (!(await page.getByText(/^1 /).first().isVisible())) await scroll(3000, 200);
await measure('forth with all of them  ', -FAST);
await measure('back with all of them   ', FAST);
await phone.close();
