import { expect } from '@playwright/test';
import { test } from './phone.ts';

test('the mark is there before any script, and the home page right after', async ({ page }) => {
  let letThrough = () => {};
  const held = new Promise<void>((resolve) => {
    letThrough = resolve;
  });
  await page.route(/\/assets\/.*\.js$/, async (route) => {
    await held;
    await route.continue();
  });
  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.getByRole('img', { name: 'Morvane' })).toBeVisible();
  await expect(page).toHaveTitle('墨凡');
  letThrough();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('code that the first picture doesn’t need may come late', async ({ page }) => {
  const late = /\/assets\/rest-of-app.*\.js$/;
  let refused = 0;
  await page.route(late, (route) => (refused++ < 3 ? route.abort() : route.continue()));
  await page.goto('/workshop/notices');
  await page.getByText('三个操作接连失败').tap();
  await expect(page.getByText('点赞失败，请稍后重试')).toBeVisible();
  expect(refused).toBeGreaterThan(3);
});

test('a notification comes as a card that a tap opens and a push sends away', async ({ page }) => {
  await page.goto('/workshop/notices');
  const card = page.getByRole('button').filter({ hasText: '小鹿赞了你的作品' });
  await page.getByText('收到通知').tap();
  await expect(card).toBeVisible();
  const top = async () => (await card.boundingBox())?.y ?? -1;
  await expect.poll(top, 'it has come down').toBeGreaterThan(0);
  const [x, y] = [195, (await top()) + 40];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x, y - 40, { steps: 5 });
  await page.mouse.up();
  // By itself it would stay for four seconds.
  await expect(card).toBeHidden({ timeout: 3500 });
  await expect(page.getByRole('heading', { name: '提示' })).toBeVisible();

  await page.waitForTimeout(4000);
  await page.getByText('收到通知').tap();
  await card.tap();
  await expect(page).toHaveURL(/\/message$/);
  await expect(card).toBeHidden();
});

test('the back key closes page after page, and then the app', async ({ page, request }) => {
  await page.goto('/workshop/notices?device=back-key');
  await expect(page.getByRole('heading', { name: '提示' })).toBeVisible();
  const { protocol, hostname, port } = new URL(page.url());
  const press = () =>
    request.post(`${protocol}//${hostname}:${Number(port) + 1}/dev/devices/back-key/events`, {
      data: { channel: 'morvane/back_key', method: 'pressed' },
    });
  await press();
  await expect(page.getByRole('heading', { name: '提示' })).toBeHidden();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await press();
  await expect(page.getByText('应用已关闭，轻触重新打开')).toBeVisible();
});
