/** What moves under a finger, moved by one: it follows, and comes to rest whatever ends the touch. */
import { expect, type Page } from '@playwright/test';
import { drag, touch } from './fingers.ts';
import { test } from './phone.ts';

const handOf = (page: Page) => page.context().newCDPSession(page);

test('the first touch of a fresh page pulls a list down, and it refreshes', async ({ page }) => {
  await page.goto('/workshop/movement/tabs');
  // Without locators: they bring listeners into the page that would keep the browser from scrolling by themselves.
  const gap = () =>
    page.evaluate(() => {
      const indicator = document.querySelector('[data-location*=movement] canvas');
      return indicator?.parentElement?.getBoundingClientRect().height;
    });
  await expect.poll(gap).toBe(0);
  const hand = await handOf(page);
  await drag(hand, [200, 250], [200, 450], 'stays');
  expect(await gap()).toBe(100);
  await touch(hand, 'touchEnd');
  await page.waitForTimeout(500);
  expect(await gap()).toBe(100);
  await expect.poll(gap).toBe(0);
});

test('pages turn under a finger and with their tabs, and never stop half-way', async ({ page }) => {
  await page.goto('/workshop/movement/tabs');
  const tab = (name: string) => page.getByRole('tab', { name });
  await expect(tab('推荐')).toHaveAttribute('aria-selected', 'true');
  const hand = await handOf(page);
  const isAtRest = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('[data-location*=movement] [data-block]')].some(
        (rows) => rows.getBoundingClientRect().left === 0,
      ),
    );

  await drag(hand, [340, 400], [60, 410]);
  await expect(tab('关注')).toHaveAttribute('aria-selected', 'true');
  await drag(hand, [340, 400], [240, 410], 'touchCancel');
  await expect.poll(isAtRest).toBe(true);
  await expect(tab('关注')).toHaveAttribute('aria-selected', 'true');
  await tab('商城').tap();
  await expect.poll(isAtRest).toBe(true);
  await drag(hand, [60, 400], [340, 410]);
  await expect(tab('短剧')).toHaveAttribute('aria-selected', 'true');
});

test('from the left edge a finger scrolls the page, and drags it away', async ({ page }) => {
  await page.goto('/workshop/movement/tabs');
  const layer = page.locator('[data-location*=movement]');
  const first = layer.getByText('1', { exact: true }).first();
  await expect(first).toBeInViewport();
  const hand = await handOf(page);

  await drag(hand, [6, 600], [12, 300]);
  await expect(first).not.toBeInViewport();
  await drag(hand, [6, 400], [90, 410], 'touchCancel');
  await expect.poll(() => layer.evaluate((element) => element.getBoundingClientRect().left)).toBe(0);
  await drag(hand, [6, 400], [300, 430]);
  await expect(layer).toHaveCount(0);
});

test('a finger that comes down on a row of tabs scrolls what the row stands in', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvTabBar');
  const row = page.locator('figure', { hasText: 'scrollable' }).first().getByRole('tablist');
  await row.scrollIntoViewIfNeeded();
  const top = () => row.evaluate((element) => element.getBoundingClientRect().top);
  const before = await top();
  await drag(await handOf(page), [200, before + 20], [204, before + 220]);
  await expect.poll(top).toBeGreaterThan(before + 50);
});

test('a sheet grows into a page, goes back and is dragged away', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=showDraggable');
  await page.getByRole('button', { name: 'open' }).first().tap();
  const sheet = page.getByRole('dialog');
  const first = sheet.getByText('第 1 行', { exact: true });
  await expect(first).toBeInViewport();
  const hand = await handOf(page);

  await drag(hand, [200, 600], [200, 450]);
  await sheet.getByRole('button', { name: 'Back' }).tap();
  await expect(sheet.getByRole('button', { name: 'Back' })).toHaveCount(0);
  await drag(hand, [200, 600], [200, 300]);
  await expect(first).not.toBeInViewport();
  await drag(hand, [200, 95], [200, 820]);
  await expect(sheet).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'ended with nothing' })).toBeVisible();
});

test('a drawer is dragged away, closes on back, and stays open when the touch is taken away', async ({
  page,
}) => {
  await page.goto('/workshop/movement/drawer');
  const open = page.getByRole('button', { name: 'open' });
  const barrier = page.getByRole('button', { name: 'Close' });
  const hand = await handOf(page);

  await open.tap();
  await drag(hand, [150, 400], [380, 410], 'touchCancel');
  await expect(barrier).toHaveCSS('opacity', '1');
  await drag(hand, [150, 400], [380, 410]);
  await expect(barrier).toHaveCount(0);
  await open.tap();
  await expect(barrier).toHaveCSS('opacity', '1');
  await page.goBack();
  await expect(barrier).toHaveCount(0);
  await expect(open).toBeVisible();
});

test('a list asks again for a page that failed, when it is scrolled again', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvListView');
  const list = page.locator('figure').filter({ hasText: 'a next page that fails' });
  const footer = list.getByText('加载中...');
  await list.getByText('订单 1', { exact: true }).hover();
  for (const way of [5000, -100, 100]) {
    await page.mouse.wheel(0, way);
    if (way > 0) await expect(footer).toBeVisible();
    await expect(footer).toHaveCount(0);
  }
});
