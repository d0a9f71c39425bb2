/** A feed of a thousand posts: how it flings with the processor slowed four times, and what a like costs there. */
import { touch } from '../e2e/fingers.ts';
import { signIn } from '../e2e/phone.ts';
import { people } from '../service/world/people.ts';
import { posts } from '../service/world/posts.ts';
import { openPhone, recordTasks } from './open-phone.ts';

const COUNT = 1000;
const FLINGS = 8;

const phone = await openPhone();
const { page, cdp, service } = phone;
const known = service.world.get(posts).newest();
const authors = [...service.world.get(people).keys()];
for (let at = 0; at < COUNT; at++) {
  const { content = '', media = [] } = known[at % known.length] ?? {};
  const authorId = authors[at % authors.length] ?? '';
  service.world.get(posts).add({ authorId, content: `${at} ${content}`, visibility: 1 }, media);
}

// The service draws its pictures, which keeps the page's own thread busy; people's photos don't.
await page.setContent(
  '<div style="width:360px;height:480px;background:linear-gradient(45deg,#f80,#08f,#0c6)">',
);
const photo = await page.locator('div').screenshot({ type: 'jpeg' });
await page.route('**/pictures/**', (route) => route.fulfill({ body: photo, contentType: 'image/jpeg' }));

await signIn(page, 'a', '13800138001', '/mall');
await page.getByRole('article').first().waitFor();
/** Goes to the end of what has been read, and says how high that is. */
const readOn = () =>
  page.evaluate(() => {
    const list = document.querySelector('[role=article]')?.closest('[tabindex="0"]:not([role])');
    list?.scrollTo(0, list.scrollHeight);
    return list?.scrollHeight ?? 0;
  });
for (let height = 0, next = 1; next > height; ) {
  height = next;
  for (let look = 0; look < 20 && next === height; look++) {
    await page.waitForTimeout(100);
    next = await readOn();
  }
}

// As phones have it: with fewer pixels the browser paints a list in another way.
const screen = { width: 390, height: 844, deviceScaleFactor: 2, mobile: true };
await cdp.send('Emulation.setDeviceMetricsOverride', screen);
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
await page.waitForTimeout(3000);
const end = await recordTasks(cdp);
const start = performance.now();
for (let fling = 0; fling < FLINGS; fling++) {
  // Upwards, through what has been drawn once and long been left.
  await touch(cdp, 'touchStart', [200, 250]);
  for (let y = 250; y <= 700; y += 75) await touch(cdp, 'touchMove', [200, y]);
  await touch(cdp, 'touchEnd');
  await page.waitForTimeout(800);
}
const lasted = performance.now() - start;
const tasks = await end();

await page.evaluate(() => {
  const touched = new Set<Element>();
  Object.assign(globalThis, { touched });
  new MutationObserver((changes) => {
    for (const { target } of changes) {
      const card = (target instanceof Element ? target : target.parentElement)?.closest('[role=article]');
      if (card) touched.add(card);
    }
  }).observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });
});
const endLike = await recordTasks(cdp);
await page.evaluate(() => {
  const hearts = document.querySelectorAll<HTMLElement>('[role=article] [aria-pressed=false]');
  [...hearts].find((heart) => heart.getBoundingClientRect().top > 100)?.click();
});
await page.waitForTimeout(1000);
const cards = await page.evaluate(() => (globalThis as unknown as { touched: Set<Element> }).touched.size);
const longestOfLike = Math.max(...(await endLike()));
await phone.close();

const busy = tasks.reduce((sum, ms) => sum + ms, 0) / lasted;
const long = tasks.filter((ms) => ms > 50);
console.log(
  `flung, the page's own thread is busy for ${(100 * busy).toFixed(0)} % of the time; ${long.length} tasks over 50 ms, the longest ${Math.max(...tasks).toFixed(0)} ms`,
);
console.log(`a like changed ${cards} card, its longest task took ${longestOfLike.toFixed(0)} ms`);
