/** A profile over a thousand posts: how its header goes and comes under a finger, and how its posts fling. */
import { drag } from '../e2e/fingers.ts';
import { signIn } from '../e2e/phone.ts';
import { accounts } from '../service/world/people/accounts.ts';
import { measureFlings, measureFrames, PHONE_SCREEN } from './fling.ts';
import { addPosts, readToEnd } from './many-posts.ts';
import { openPhone } from './open-phone.ts';

const COUNT = 1000;
const MOBILE = '13800138001';

const phone = await openPhone();
const { page, cdp, service } = phone;
/**
 * The posts go to whoever this number belongs to, and the same number signs in below, so the
 * profile opened at /mine is the one that holds all of them.
 */
const author = service.world.get(accounts).withMobile(MOBILE)?.personId ?? '';
addPosts(service, COUNT, () => author);

await cdp.send('Emulation.setDeviceMetricsOverride', PHONE_SCREEN);
await signIn(page, 'a', MOBILE, '/mine');
await page.getByRole('tab', { name: '动态' }).tap();
const list = page.locator('[tabindex="0"]:not([role])', { has: page.getByRole('article') });
await list.waitFor();

/**
 * Each round moves the finger 250 px up and the same 250 px down again, so the header is asked to
 * go and to come back in equal measure. The pauses of 300 ms keep one drag from running into the
 * next.
 */
const header = await measureFrames(phone, async () => {
  for (let at = 0; at < 10; at++) {
    await drag(cdp, [200, 600], [200, 350]);
    await page.waitForTimeout(300);
    await drag(cdp, [200, 350], [200, 600]);
    await page.waitForTimeout(300);
  }
});
console.log(`the header goes and comes ten times: ${header.frames}`);

await measureFlings(phone, list, 'down, while pages come', 'end', 14);
// Stands between the two flings because the way up has to start from the end of the list.
await readToEnd(page, list);
await measureFlings(phone, list, `back up from the end of ${COUNT} posts`, 'start', 12);
await phone.close();
