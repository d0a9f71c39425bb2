import { expect, type Page } from '@playwright/test';
import { drag, touch } from './fingers.ts';
import { ownDevice, signIn, test } from './phone.ts';

const goods = (page: Page) => page.locator('[data-feed="recommended"]');
const topOf = (page: Page) => goods(page).evaluate((list) => Math.round(list.scrollTop));
const heightOf = async (page: Page, name: string) => (await page.getByText(name).boundingBox())?.y ?? 0;

test('a guest comes back without a network, signs in, and finds the feeds as they left them', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('home');
  await page.goto(`/?device=${device}`);
  const room = page.getByText('TOP 1').first();
  const hand = await page.context().newCDPSession(page);

  await test.step('what was shown last time is there without a network, and a refresh says once that it failed', async () => {
    await expect(room).toBeVisible();
    await expect(page.getByText('热门商品')).toBeVisible();
    const faults = `${service}/dev/devices/${device}/faults`;
    await request.put(faults, { data: [{ kind: 'offline' }] });
    await page.reload();
    await expect(room).toBeVisible();
    await expect(page.getByText('热门商品')).toBeVisible();

    await drag(hand, [200, 300], [200, 600]);
    await expect(page.getByText('刷新失败，已显示缓存内容')).toHaveCount(1);
    await expect(room).toBeVisible();
    await request.put(faults, { data: [] });
  });

  await test.step('a live card leads a guest to the login page', async () => {
    await room.tap();
    await expect(page).toHaveURL(/\/login/);
    await signIn(page, device, '13800138013', '/');
  });

  await test.step('a feed of the mall scrolls the shortcuts away, keeps its place, and is pulled in the stroke that brings it back', async () => {
    await page.getByRole('tab', { name: '商城' }).tap();
    await expect(goods(page).getByText('¥').first()).toBeVisible();
    const open = await heightOf(page, '我的订单');
    await goods(page).evaluate((list) => list.scrollTo(0, 300));
    await expect.poll(() => heightOf(page, '我的订单')).toBeLessThan(open - 50);

    await page.getByRole('tab', { name: '护肤' }).tap();
    await expect.poll(() => heightOf(page, '我的订单')).toBe(open);
    await page.getByRole('tab', { name: '推荐' }).last().tap();
    await expect.poll(() => heightOf(page, '我的订单')).toBeLessThan(open - 50);
    expect(await topOf(page)).toBe(300);

    const answer = page.waitForResponse(/category\/categoryInfo/);
    await touch(hand, 'touchStart', [200, 250]);
    for (let y = 260; y <= 810; y += 10) await touch(hand, 'touchMove', [200, y]);
    await touch(hand, 'touchEnd');
    await answer;
    expect(await topOf(page)).toBe(0);
  });

  await test.step('and a user into the room', async () => {
    await page.getByRole('tab', { name: '推荐' }).first().tap();
    await room.tap();
    await expect(page).toHaveURL(/\/live\/room\//);
  });
});
