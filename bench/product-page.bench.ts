/**
 * A product whose description is made of fifty long pictures, with the processor slowed four times: how it flings, beside
 * one that shows the same picture fifty times; how far what is being read moves while they arrive; and where a tap on a tab
 * ends meanwhile.
 */
import { expect } from '@playwright/test';
import { longPictureOf } from '../service/pictures/long-picture.ts';
import { products } from '../service/world/mall/products.ts';
import { measureFlings, PHONE_SCREEN } from './fling.ts';
import { openPhone } from './open-phone.ts';

const LAYOUTS = ['title', 'reasons', 'close', 'pair', 'facts'] as const;
const LATE_MS = 400;

const phone = await openPhone();
const { page, cdp, service } = phone;
const product = [...service.world.get(products).values()].find(({ onSale }) => onSale);
if (!product) throw new Error('Nothing is sold');

const COUNT = 50;
let different = COUNT;
let pictureDelay = 0;
await page.route(/prod\/prodInfo/, async (route) => {
  const answer = await route.fetch();
  const pictures = Array.from({ length: COUNT }, (_, place) => {
    const at = place % different;
    const layout = LAYOUTS[at % LAYOUTS.length] ?? 'title';
    const { path, width, height } = longPictureOf(product.kind.theme, `bench${at}`, layout, [
      `第 ${at + 1} 张`,
    ]);
    return `<p><img src="${service.addresses.files}${path}" width="${width}" height="${height}"></p>`;
  });
  const body = (await answer.text()).replace(
    /"content":"(?:[^"\\]|\\.)*"/,
    () => `"content":${JSON.stringify(pictures.join(''))}`,
  );
  await route.fulfill({ response: answer, body });
});
await page.route(/pictures\/long/, async (route) => {
  if (pictureDelay) await new Promise((resolve) => setTimeout(resolve, pictureDelay));
  await route.continue();
});

const list = page.locator('[tabindex="0"]:not([role])', { has: page.getByText('商品详情') });
async function open(pictures: number): Promise<void> {
  different = pictures;
  await page.goto(`/mall_shop/product/${product?.id}`);
  await list.waitFor();
}
/** Has every picture fetched, which the service paints when it is first asked. */
async function seeAll(): Promise<void> {
  for (let isEnd = false; !isEnd; ) {
    isEnd = await list.evaluate((scroller) => {
      scroller.scrollTop += scroller.clientHeight;
      return scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1;
    });
    await expect
      .poll(() =>
        list.evaluate((scroller) =>
          [...scroller.querySelectorAll('img')].every((picture) => {
            const { top, bottom } = picture.getBoundingClientRect();
            return bottom <= 0 || top >= innerHeight || picture.complete;
          }),
        ),
      )
      .toBe(true);
  }
  await list.evaluate((scroller) => scroller.scrollTo(0, 0));
}

await cdp.send('Emulation.setDeviceMetricsOverride', PHONE_SCREEN);
// Twice, since the machine may be busy with other things for a while.
for (const pictures of [1, COUNT, 1, COUNT]) {
  await open(pictures);
  await seeAll();
  const name = pictures === 1 ? 'the same picture' : 'all different';
  await measureFlings(phone, list, `${name}, down`, 'end', 6);
  await measureFlings(phone, list, `${name}, up`, 'start', 6);
}

pictureDelay = LATE_MS;
await cdp.send('Network.setCacheDisabled', { cacheDisabled: true });
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
await open(COUNT);
const details = list.locator('section').last();
await page.getByRole('tab', { name: '详情' }).dispatchEvent('click');
await page.waitForTimeout(3000);
const [bar, section] = await Promise.all([page.getByRole('tablist').boundingBox(), details.boundingBox()]);
console.log(
  `a tap on 详情 while pictures arrive ends ${((section?.y ?? 0) - (bar?.y ?? 0) - (bar?.height ?? 0)).toFixed(0)} px under the tabs`,
);

const moved = await list.evaluate(async (scroller) => {
  let sum = 0;
  for (let step = 0; step < 20; step++) {
    scroller.scrollTop += scroller.clientHeight;
    // A picture that nobody has seen yet: does anything that comes after it move?
    const seen = [...scroller.querySelectorAll('img')].filter((picture) => {
      const { top, bottom } = picture.getBoundingClientRect();
      return bottom > 0 && top < innerHeight;
    });
    const places = () => seen.map((picture) => picture.getBoundingClientRect().top);
    const before = places();
    await new Promise((resolve) => setTimeout(resolve, 600));
    sum += Math.max(0, ...places().map((top, at) => Math.abs(top - (before[at] ?? 0))));
  }
  return sum;
});
console.log(`while 50 pictures arrive, what is being read moves by ${moved.toFixed(0)} px`);
await phone.close();
