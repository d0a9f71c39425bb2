/*
 * Puts profile pages under a real touch and under a second phone. One test drags over the
 * signed-in user's own profile and compares every position before and after, so a drag has to move
 * exactly the expected thing or nothing; its drags start from where the last one ended, so their
 * order matters. The other lets one phone follow the other's user, then puts both phones offline
 * and reloads them, to see the same count again.
 */
import { expect, type Page } from '@playwright/test';
import { drag, type Point } from './fingers';
import { ownDevice, signIn, test } from './phone';

const fansOf = (page: Page) => page.getByRole('button', { name: /粉丝$/ }).last();

test('one finger moves one thing of a profile', async ({ page }) => {
  await signIn(page, ownDevice('profile'), '13800138041', '/mine');
  await expect(fansOf(page)).toBeVisible();
  const hand = await page.context().newCDPSession(page);
  /** Everything that a finger could move, and where it has come to rest: for so many frames, however long they take. */
  const places = async () => {
    // `frames` counts the readings in a row that equal the one before. A single difference sets it
    // back to 0, so a list that pauses for 19 frames and glides on is waited for anew.
    let [place, frames] = [await placesNow(), 0];
    while (frames < 20) {
      await page.evaluate(() => new Promise(requestAnimationFrame));
      const now = await placesNow();
      frames = JSON.stringify(now) === JSON.stringify(place) ? frames + 1 : 0;
      place = now;
    }
    return place;
  };
  const placesNow = () =>
    page.evaluate(() => {
      const inList = '[tabindex="0"]:not([role]) [role=tab][aria-selected=true]';
      const tabs = document.querySelector(inList) as HTMLElement;
      const list = tabs.closest('[tabindex="0"]:not([role])') as HTMLElement;
      const orders = [...list.querySelectorAll('[role=button]')].find((it) =>
        it.textContent?.includes('我的订单'),
      );
      const strip = orders?.parentElement as HTMLElement;
      return {
        scroll: list.scrollTop,
        actions: strip.scrollLeft,
        tab: [...(tabs.parentElement?.children ?? [])].indexOf(tabs),
        // It pushes the page aside.
        panel: list.getBoundingClientRect().left,
      };
    });
  const moves = async (from: Point, to: Point) => {
    const before = await places();
    await drag(hand, from, to);
    const after = await places();
    // Half a pixel is allowed for rounding. A change of tab is at least 1 and so is always
    // reported.
    return Object.entries(after).flatMap(([name, value]) =>
      Math.abs(value - before[name as keyof typeof before]) > 0.5 ? name : [],
    );
  };
  expect(await moves([200, 700], [200, 600])).toEqual(['scroll']);
  expect(await moves([200, 600], [200, 700])).toEqual(['scroll']);
  expect(await moves([300, 275], [100, 275])).toEqual(['actions']);
  // At their end they still keep the finger.
  expect(await moves([300, 275], [100, 275])).toEqual([]);
  // The same leftward drag has two owners: at y 600 it changes the tab, at y 150 it moves the
  // whole page.
  expect(await moves([370, 600], [60, 600])).toEqual(['tab']);
  expect(await moves([300, 150], [100, 150])).toEqual(['panel']);
});

test('a follow on one phone counts on the other, and a profile opens whole without a line', async ({
  page,
  anotherPhone,
  request,
  service,
}) => {
  const [star, fan] = [ownDevice('star'), ownDevice('fan')];
  await signIn(page, star, '13800138042', '/mine');
  const fansOn = async (phone: Page) => Number((await fansOf(phone).textContent())?.replace('粉丝', ''));
  await expect(fansOf(page)).toBeVisible();
  const before = await fansOn(page);
  await fansOf(page).tap();
  await expect(page).toHaveURL(/followers\?user-id=\d+/);
  // `?user-id=7&device=x` becomes `?user-id=7`, so that the other phone's own device can be
  // appended.
  const profile = `/user-profile${new URL(page.url()).search.replace(/&.*/, '')}`;
  await page.goBack();

  const other = await anotherPhone();
  await signIn(other, fan, '13800138043', '/mall');
  await other.goto(`${profile}&device=${fan}`);
  await other.getByRole('button', { name: '关注', exact: true }).tap();
  await expect(other.getByRole('button', { name: /^(已关注|互关)$/ })).toBeVisible();
  await expect.poll(() => fansOn(other)).toBe(before + 1);

  await expect.poll(() => fansOn(page)).toBe(before + 1);

  // Both phones get the same list. Called without arguments it sends an empty one, which is how a
  // failed attempt below gets its pages back from the service.
  const setFaults = async (...faults: object[]) => {
    for (const device of [star, fan])
      await request.put(`${service}/dev/devices/${device}/faults`, { data: faults });
  };
  // What is seen is written down a moment later, and a busy machine takes its time for that.
  let patience = 2000;
  // Each attempt waits twice as long as the last: 2 s, 4 s, 8 s. A failed one lifts the faults and
  // reloads, so that there is something to write down again, and rethrows so that `toPass` goes
  // on. After a success the faults stay, and the checks below run offline.
  await expect(async () => {
    await other.waitForTimeout(patience);
    patience *= 2;
    await setFaults({ kind: 'offline' });
    await Promise.all([other.reload(), page.reload()]);
    const isWhole = fansOf(other).waitFor({ timeout: 20_000 });
    await isWhole.catch(async (error) => {
      await setFaults();
      await Promise.all([other.reload(), page.reload()]);
      throw error;
    });
  }).toPass();
  await expect.poll(() => fansOn(other)).toBe(before + 1);
  await expect(other.getByRole('button', { name: /^(已关注|互关)$/ })).toBeVisible();
  await expect(other.getByText('个人信息')).toBeVisible();
  // One's own, too.
  await expect.poll(() => fansOn(page)).toBe(before + 1);
  await expect(page.getByText('个人信息')).toBeVisible();
});
