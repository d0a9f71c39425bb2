/*
 * Drives the app in a browser through its start, a late chunk that fails at first, and
 * notification cards. Each test takes hold of something the page depends on before it acts: the
 * scripts, the requests for one chunk, or the clock. The last one goes from card to message page
 * to closed app, each step starting where the one before ended.
 */
import { expect } from '@playwright/test';
import { holdBack, ownDevice, test } from './phone.ts';

test('the mark is there before any script, and the home page right after', async ({ page }) => {
  const letThrough = await holdBack(page, /\/assets\/.*\.js$/);
  // Waiting for the load event instead would hang: it can't come while the scripts are held, and
  // they are let go only further down.
  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.getByRole('img', { name: 'Morvane' })).toBeVisible();
  await expect(page).toHaveTitle('墨凡');
  letThrough();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('code that the first picture doesn’t need may come late', async ({ page }) => {
  const late = /\/assets\/rest-of-app.*\.js$/;
  let refused = 0;
  // The count is compared before it grows: requests one to three are aborted, the fourth goes
  // through and leaves the count at four.
  await page.route(late, (route) => (refused++ < 3 ? route.abort() : route.continue()));
  await page.goto('/workshop/notices');
  await page.getByText('三个操作接连失败').tap();
  await expect(page.getByText('点赞失败，请稍后重试')).toBeVisible();
  expect(refused).toBeGreaterThan(3);
});

test('a notification comes as a card that a push sends away and a tap opens, and the back key closes page after page, and then the app', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('notices');
  // A card stays for four seconds of the page's time, and that passes only as the test lets it.
  await page.clock.install();
  await page.goto(`/workshop/notices?device=${device}`);
  const notices = page.getByRole('heading', { name: '提示' });
  await expect(notices).toBeVisible();
  // An hour ahead, since the clock can only jump forward and the page's time has run on since the
  // install.
  await page.clock.pauseAt(Date.now() + 3_600_000);
  const card = (words: string) => page.getByRole('button').filter({ hasText: words });
  const long = card('已经发货');
  await page.getByText('收到很长的通知').tap();
  // Its code may still be on the way.
  const comes = async () => {
    await page.clock.runFor(100);
    return long.isVisible();
  };
  await expect.poll(comes).toBe(true);
  await page.clock.runFor(1000);
  const top = async () => (await long.boundingBox())?.y ?? -1;
  expect(await top(), 'it has come down').toBeGreaterThan(0);
  const [x, y] = [195, (await top()) + 40];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Each of the five moves goes up by 8 pixels, 40 in all.
  await page.mouse.move(x, y - 40, { steps: 5 });
  await page.mouse.up();
  await page.clock.runFor(1000);
  await expect(long).toBeHidden();
  await expect(notices).toBeVisible();

  await page.getByText('收到通知').tap();
  await page.clock.runFor(1000);
  await card('小鹿赞了你的作品').tap();
  await page.clock.resume();
  await expect(page).toHaveURL(/\/message\b/);
  await expect(card('小鹿赞了你的作品')).toBeHidden();

  const press = () =>
    request.post(`${service}/dev/devices/${device}/events`, {
      data: { channel: 'morvane/back_key', method: 'pressed' },
    });
  await press();
  await expect(notices).toBeHidden();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
  await press();
  await expect(page.getByText('应用已关闭，轻触重新打开')).toBeVisible();
});
