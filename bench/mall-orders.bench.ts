/** A buyer's list of 500 orders: how it flings, down while its pages come and back up. */
import { signIn } from '../e2e/phone.ts';
import { orders } from '../service/world/mall/orders.ts';
import { accounts } from '../service/world/people/accounts.ts';
import { measureFlings, PHONE_SCREEN } from './fling.ts';
import { readToEnd } from './many-posts.ts';
import { openPhone } from './open-phone.ts';

const COUNT = 500;
const MOBILE = '13800138001';
const HOUR_MS = 3_600_000;

const phone = await openPhone();
const { page, cdp, service } = phone;
const buyerId = service.world.get(accounts).withMobile(MOBILE)?.personId ?? '';
const book = service.world.get(orders);
/**
 * The filter makes a list of its own, so orders placed below aren't copied in turn.
 */
const known = book.everything().filter(({ status }) => status !== 'unpaid');
// Fills the buyer's list up to `COUNT`, each order an hour older than the one before: number 20 is
// placed 20 hours back.
for (let at = book.of(buyerId).length; at < COUNT; at++) {
  const like = known[at % known.length];
  // Without any order to copy, the index is NaN and the loop would add nothing.
  if (!like) break;
  const { status, paidAt, sentAt, endedAt } = like;
  // The state and times are set on what `place` returns, so that the new order matches the one it
  // is modelled on.
  Object.assign(book.place({ ...like, buyerId }, Date.now() - at * HOUR_MS), {
    status,
    paidAt,
    sentAt,
    endedAt,
  });
}

await cdp.send('Emulation.setDeviceMetricsOverride', PHONE_SCREEN);
await signIn(page, 'a', MOBILE, '/mall_shop/orders');
/**
 * The list has no role to find it by, so it is the first focusable element without one that holds
 * articles.
 */
const list = page.locator('[tabindex="0"]:not([role])', { has: page.getByRole('article') }).first();
await list.waitFor();

await measureFlings(phone, list, 'down, while pages come', 'end', 14);
await readToEnd(page, list);
await measureFlings(phone, list, `back up from the end of ${COUNT} orders`, 'start', 12);
await phone.close();
