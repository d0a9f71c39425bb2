/** Searching: nothing is asked while somebody types, the last words count, and one comes back to where one was. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('what was searched for last is shown, however late the first answer comes, and is still there after a look', async ({
  page,
}) => {
  const asked: string[] = [];
  let letGo = () => {};
  // The resolver is handed out of the promise, so that the test itself decides when the first
  // answer arrives. A promise runs its function at once, so `letGo` is the real one before any
  // request can come.
  const isLate = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  await page.route(/search\/fusion\/page/, async (route) => {
    const keyword = new URL(route.request().url()).searchParams.get('keyword') ?? '';
    asked.push(keyword);
    // The request goes out at once and only the answer for 小 is held. By then the page may have
    // given that request up, and `fulfill` would fail; the catch keeps this from breaking the
    // test.
    const response = await route.fetch();
    if (keyword === '小') await isLate;
    await route.fulfill({ response }).catch(() => {});
  });
  await signIn(page, ownDevice('search'), '13800138026', '/search');
  const field = page.getByRole('textbox');
  await expect(field).toBeFocused();
  await field.pressSequentially('小');
  await expect(page.getByText('热门直播').last()).toBeVisible();
  // Suggestions are in sight and a character has been typed, yet no search has been sent. Only
  // Enter sends one.
  expect(asked).toEqual([]);
  await field.press('Enter');
  await expect.poll(() => asked).toEqual(['小']);
  await field.fill('口红');
  await field.press('Enter');
  const results = page.getByRole('button', { name: /口红.*已售/ });
  await expect(results.first()).toBeVisible();
  // Counted before the late answer is let go: if that answer replaced the list, the count and the
  // names after coming back would no longer fit.
  const count = await results.count();
  letGo();

  await test.step('back from a result, the list is where it was', async () => {
    const last = results.last();
    await last.scrollIntoViewIfNeeded();
    const before = await last.boundingBox();
    await last.tap();
    await expect(page).toHaveURL(/mall_shop\/product/);
    await page.goBack();
    await expect(results).toHaveCount(count);
    await expect.poll(async () => (await last.boundingBox())?.y).toBe(before?.y);
  });

  await test.step('nothing found and no network have words of their own', async () => {
    await field.fill('没有的东西');
    await field.press('Enter');
    await expect(page.getByText('没有搜索到，试试搜索其它。')).toBeVisible();
    await page.unroute(/search\/fusion\/page/);
    await page.route(/search\/fusion\/page/, (route) => route.abort());
    await field.fill('茶');
    await field.press('Enter');
    await expect(page.getByText('搜索失败，请稍后重试').first()).toBeVisible();
  });
});

test('the mall’s search sorts and narrows what it finds', async ({ page }) => {
  await signIn(page, ownDevice('mall-search'), '13800138026', '/home-mall-search');
  await page.getByRole('textbox').fill('礼盒');
  await page.getByText('搜索', { exact: true }).tap();
  const prices = async () =>
    (await page.getByText(/^¥/).allTextContents()).map((text) => Number(text.replace('¥', '')));
  await expect.poll(async () => (await prices()).length).toBeGreaterThan(3);
  const price = page.getByRole('button', { name: '价格' });
  // `way` turns the comparison round: rising from 20 to 35 gives 1 * 15, falling from 35 to 20
  // gives -1 * -15, and both pass, as do equal prices. More than three prices are asked for
  // because `every` is also true of an empty list, which may show while a new order loads.
  for (const way of [1, -1]) {
    await price.tap();
    await expect
      .poll(async () => {
        const shown = await prices();
        return (
          shown.length > 3 && shown.every((one, at) => at === 0 || way * (one - (shown[at - 1] ?? 0)) >= 0)
        );
      })
      .toBe(true);
  }
  await page.getByText('筛选').tap();
  await page.getByRole('tab', { name: '价格' }).tap();
  await page.getByRole('textbox').last().fill('1a');
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('暂无相关商品')).toBeVisible();
});
