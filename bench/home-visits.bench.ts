/** Home on a warm start, in the first frame without the splash; and what a hundred changes of tabs and categories leave. */
import { openPhone } from './open-phone.ts';

const CHANGES = 100;

const phone = await openPhone();
const { page, cdp } = phone;

/** What can be seen when the splash has just gone, and whether it is all there. */
await page.addInitScript(() => {
  // The script runs before the page has a body, so a missing splash can mean that it hasn't come
  // yet. Only one that was seen and is now missing ends the looking.
  let hadSplash = false;
  const look = () => {
    const splash = document.querySelector('[data-location="/splash"]');
    hadSplash ||= splash !== null;
    if (splash || !hadSplash) return void requestAnimationFrame(look);
    const isSeen = (element: Element) => {
      const { top, bottom, left, right, width } = element.getBoundingClientRect();
      const isInWindow = bottom > 0 && top < innerHeight && right > 0 && left < innerWidth;
      // The box alone would let through elements in the window that are hidden by their style.
      return width > 0 && isInWindow && element.checkVisibility({ visibilityProperty: true });
    };
    const pictures = [...document.querySelectorAll('img')].filter(isSeen);
    // `complete` is also true of a picture that failed to load, hence the check of its width. The
    // opacity leaves out one that is still fading in.
    const isThere = (picture: HTMLImageElement) =>
      picture.complete && picture.naturalWidth > 0 && getComputedStyle(picture).opacity === '1';
    // Each `goto` gives the page a new global object and runs this script again, so `start` can't
    // read the frame of an earlier start.
    Object.assign(globalThis, {
      firstFrame: {
        all: pictures.length,
        there: pictures.filter(isThere).length,
        text: document.body.textContent,
      },
    });
  };
  requestAnimationFrame(look);
});
interface FirstFrame {
  readonly all: number;
  readonly there: number;
  readonly text: string;
}
const start = async () => {
  await page.goto('/');
  await page.getByText('热门商品').waitFor();
  await page.waitForFunction(() => 'firstFrame' in globalThis);
  const frame = await page.evaluate(() => (globalThis as unknown as { firstFrame: FirstFrame }).firstFrame);
  const sections = ['TOP 1', '热门商品', '¥'].filter((text) => frame.text.includes(text)).length;
  return `${frame.there} of ${frame.all} pictures and ${sections} of 3 sections`;
};
// This result is dropped: the start only prepares the warm one below.
await start();
await page.waitForTimeout(2000);
console.log(`warm, in the first frame after the splash: ${await start()}`);

const measure = async () => {
  await page.waitForTimeout(1000);
  // Otherwise garbage that merely hasn't been collected would count as left behind.
  await cdp.send('HeapProfiler.collectGarbage');
  const { metrics } = await cdp.send('Performance.getMetrics');
  const of = (name: string) => metrics.find((metric) => metric.name === name)?.value ?? Number.NaN;
  return { nodes: of('Nodes'), listeners: of('JSEventListeners'), heap: of('JSHeapUsedSize') / 1e6 };
};
await cdp.send('Performance.enable');
const change = async (count: number) => {
  const [home, live, mall] = ['推荐', '直播', '商城'].map((name) => page.getByRole('tab', { name }).first());
  // A locator is looked up at each tap, so `last()` is the last list of tabs at that moment, with
  // the mall open.
  const categories = page.locator('[role=tablist]').last().getByRole('tab');
  // A round is five taps, so a count of 100 makes 20 rounds and 10 makes two. Both end on the home
  // tab, which keeps the two measurements comparable.
  for (let at = 0; at < count; at += 5) {
    await live?.tap();
    await mall?.tap();
    await categories.nth(1).tap();
    await categories.nth(0).tap();
    await home?.tap();
  }
};
// Once through, so that everything is there that is kept on purpose.
await change(10);
const before = await measure();
await change(CHANGES);
const after = await measure();
console.log(
  `${CHANGES} changes of tabs and categories leave ${after.nodes - before.nodes} nodes, ${after.listeners - before.listeners} listeners and ${(after.heap - before.heap).toFixed(1)} MB behind`,
);
await phone.close();
