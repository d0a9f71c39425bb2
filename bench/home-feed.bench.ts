/** The mall's feed on the home page with 400 products: how it flings, down while its pages come and back up. */
import { products } from '../service/world/mall/products.ts';
import { measureFlings, PHONE_SCREEN } from './fling.ts';
import { openPhone } from './open-phone.ts';

const COUNT = 400;

const phone = await openPhone();
const { page, cdp, service } = phone;
const shelf = service.world.get(products);
const known = [...shelf.values()].filter(({ onSale }) => onSale);
// Begins at the number already on sale, so the shelf is filled up to `COUNT`. `known` is taken
// before the loop, so copies are made of the first products only: with 30 on sale, number 30
// copies `known[0]` under the id 930. If nothing is on sale, `at % 0` is NaN and nothing is added.
for (let at = known.length; at < COUNT; at++) {
  const product = known[at % known.length];
  if (product) shelf.set(`9${at}`, { ...product, id: `9${at}`, name: `${at} ${product.name}` });
}

await cdp.send('Emulation.setDeviceMetricsOverride', PHONE_SCREEN);
await page.goto('/');
await page.getByRole('tab', { name: '商城' }).tap();
const list = page.locator('[data-feed="recommended"]');
await list.locator('img').first().waitFor();
const cards = () => list.locator('img').count();

await measureFlings(phone, list, 'down, while pages come', 'end', 14);
// Ends when 20 looks, about two seconds, bring no further card.
for (let before = 0; before < (await cards()); ) {
  before = await cards();
  for (let look = 0; look < 20 && before === (await cards()); look++) {
    await list.evaluate((feed) => feed.scrollTo(0, feed.scrollHeight));
    await page.waitForTimeout(100);
  }
}
await measureFlings(phone, list, `back up through ${await cards()} cards`, 'start', 12);
await phone.close();
