/** A feed of a thousand posts: how it flings with the processor slowed four times, and what a like costs there. */
import { signIn } from '../e2e/phone.ts';
import { people } from '../service/world/people/people.ts';
import { measureFlings, PHONE_SCREEN } from './fling.ts';
import { addPosts, readToEnd } from './many-posts.ts';
import { openPhone } from './open-phone.ts';
import { recordMainThread } from './record-main-thread.ts';

const COUNT = 1000;

const phone = await openPhone();
const { page, cdp, service } = phone;
const authors = [...service.world.get(people).keys()];
// Authors take turns: with 30 of them, posts 0, 30 and 60 share the first one. The empty string is
// reached only when there are no people at all.
addPosts(service, COUNT, (at) => authors[at % authors.length] ?? '');

await cdp.send('Emulation.setDeviceMetricsOverride', PHONE_SCREEN);
await signIn(page, 'a', '13800138001', '/mall');
const list = page.locator('[tabindex="0"]:not([role])', { has: page.getByRole('article') });
await list.waitFor();
await measureFlings(phone, list, 'down, while pages come', 'end', 14);

await readToEnd(page, list);
await measureFlings(phone, list, `back up from the end of ${COUNT} posts`, 'start', 12);

// The list has come to rest, and its cards stay.
await page.waitForTimeout(3000);
await cdp.send('Emulation.setCPUThrottlingRate', { rate: 4 });
// Starts only after the list has rested, or cards still arriving would count as changed by the
// like. A text node has no `closest`, so its parent is asked instead. A card added or removed as a
// whole reports the list around it as target and isn't counted. The set keeps each card once,
// however many of its nodes change.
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
const endLike = await recordMainThread(cdp);
// Takes the first heart in document order that isn't pressed and lies more than 100 px below the
// top of the view, which skips cards already scrolled past. Clicking from inside the page needs no
// scrolling, which would itself change cards.
await page.evaluate(() => {
  const hearts = document.querySelectorAll<HTMLElement>('[role=article] [aria-pressed=false]');
  [...hearts].find((heart) => heart.getBoundingClientRect().top > 100)?.click();
});
await page.waitForTimeout(1000);
/**
 * The size is read in the page, since a set of elements can't be handed over to Node.
 */
const cards = await page.evaluate(() => (globalThis as unknown as { touched: Set<Element> }).touched.size);
/**
 * Ends the record begun before the click, so it has to come before the phone closes.
 */
const longestOfLike = Math.max(...(await endLike()).map(({ ms }) => ms));
await phone.close();

console.log(`a like changed ${cards} card, its longest task took ${longestOfLike.toFixed(0)} ms`);
