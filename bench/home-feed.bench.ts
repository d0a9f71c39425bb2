/** The mall's feed on the home page with 400 products: how it flings with the processor slowed four times. */
import { touch } from '../e2e/fingers.ts';
import { products } from '../service/world/products.ts';
import { openPhone, recordTasks } from './open-phone.ts';

const COUNT = 400;
const FLINGS = 8;

const phone = await openPhone();
const { page, cdp, service } = phone;
const shelf = service.world.get(products);
const known = [...shelf.values()].filter(({ onSale }) => onSale);
for (let at = known.length; at < COUNT; at++) {
  const product = known[at % known.length];
  if (product) shelf.set(`9${at}`, { ...product, id: `9${at}`, name: `${at} ${product.name}` });
}

// The service draws its pictures, which keeps the page's own thread busy; people's photos don't.
await page.setContent(
  '<div style="width:360px;height:360px;background:linear-gradient(45deg,#f80,#08f,#0c6)">',
);
const photo = await page.locator('div').screenshot({ type: 'jpeg' });
await page.route('**/pictures/**', (route) => route.fulfill({ body: photo, contentType: 'image/jpeg' }));

// As phones have it: with fewer pixels the browser scrolls a list in the page's own thread.
const screen = { width: 390, height: 844, deviceScaleFactor: 2, mobile: true };
await cdp.send('Emulation.setDeviceMetricsOverride', screen);
await page.goto('/');
await page.getByRole('tab', { name: '商城' }).tap();
const list = page.locator('[data-feed="recommended"]');
await list.waitFor();

/** Frames that the page was given, and the longest time without one. */
const watchFrames = () =>
  page.evaluate(() => {
    const frames: number[] = [];
    const tick = (time: number) => {
      frames.push(time);
      requestAnimationFrame(tick);
    };
    requestAnimationFrame(tick);
    Object.assign(globalThis, { frames });
  });
const fling = async (from: number, to: number) => {
  const step = (to - from) / 6;
  await touch(cdp, 'touchStart', [200, from]);
  for (let at = 1; at <= 6; at++) await touch(cdp, 'touchMove', [200, from + at * step]);
  await touch(cdp, 'touchEnd');
  await page.waitForTimeout(900);
};

async function measure(name: string, from: number, to: number) {
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await watchFrames();
  const end = await recordTasks(cdp);
  for (let at = 0; at < FLINGS; at++) await fling(from, to);
  const tasks = await end();
  const frames = await page.evaluate(() => (globalThis as unknown as { frames: number[] }).frames);
  await cdp.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const gaps = frames.slice(1).map((time, at) => time - (frames[at] ?? 0));
  const seconds = gaps.reduce((sum, ms) => sum + ms, 0) / 1000;
  const long = tasks.filter((ms) => ms > 50);
  console.log(
    `${name}: ${(gaps.length / seconds).toFixed(0)} frames a second, the longest gap ${Math.max(...gaps).toFixed(0)} ms; ${long.length} tasks over 50 ms of the thread's own time, the longest ${Math.max(...tasks).toFixed(0)} ms`,
  );
}

await measure('down, while pages come', 700, 250);
const cards = () => list.locator('img').count();
for (let before = 0; before < (await cards()); ) {
  before = await cards();
  for (let look = 0; look < 20 && before === (await cards()); look++) {
    await list.evaluate((feed) => feed.scrollTo(0, feed.scrollHeight));
    await page.waitForTimeout(100);
  }
}
await measure(`back up through ${await cards()} cards`, 250, 700);
await phone.close();
