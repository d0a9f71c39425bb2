/**
 * One picture that plays on through page, full screen, small window and the system's window, under pushes, sheets and back:
 * how long it stands still on each of these ways, and how often it starts anew.
 */
import { openPhone } from './open-phone.ts';

const STEP_MS = 1500;

const phone = await openPhone();
const { page } = phone;
await page.goto(`${phone.url}/workshop/surfaces/part`);
const video = page.locator('video');
await video.evaluate(watchPicture);

const tap = (name: string) => () => page.getByText(name, { exact: true }).last().tap();
const back = () => page.goBack();
const drag = async () => {
  await page.mouse.move(300, 700);
  await page.mouse.down();
  await page.mouse.move(100, 200, { steps: 30 });
  await page.mouse.up();
};
const systemWindow = () => video.evaluate((playing: HTMLVideoElement) => playing.requestPictureInPicture());
const steps: readonly [string, () => Promise<unknown>][] = [
  ['at rest', async () => {}],
  ['beneath a page', tap('推页')],
  ['back', back],
  ['under a sheet', tap('抽屉')],
  ['back', back],
  ['full screen', tap('全屏')],
  ['back', back],
  ['small window', tap('小窗')],
  ['dragged', drag],
  ['into the page', tap('小窗里的画面')],
  ['system’s window', systemWindow],
  ['back', () => page.evaluate(() => document.exitPictureInPicture())],
];
for (const [name, act] of steps) {
  await page.evaluate('seen.longest = 0');
  await act();
  await page.waitForTimeout(STEP_MS);
  const { longest, starts } = await page.evaluate(() => {
    const { seen } = globalThis as unknown as { seen: { longest: number; starts: number } };
    return seen;
  });
  console.log(`${name.padEnd(16)} ${longest.toFixed(0).padStart(4)} ms still, ${starts} starts`);
}
await phone.close();

/** Notes in `seen` the longest time without a new picture, while there is one to be seen. */
function watchPicture(playing: Element): void {
  const picture = playing as HTMLVideoElement;
  const seen = { longest: 0, starts: 0 };
  Object.assign(globalThis, { seen });
  for (const event of ['pause', 'emptied']) picture.addEventListener(event, () => seen.starts++);
  let last = performance.now();
  const note = () => {
    last = performance.now();
    picture.requestVideoFrameCallback(note);
  };
  note();
  const look = () => {
    const now = performance.now();
    if (getComputedStyle(picture).visibility === 'hidden') last = now;
    seen.longest = Math.max(seen.longest, now - last);
    requestAnimationFrame(look);
  };
  look();
}
