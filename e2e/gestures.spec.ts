/** What moves under a finger, moved by one: it follows, and comes to rest whatever ends the touch. */
import { expect, type Page } from '@playwright/test';
import { drag, touch } from './fingers.ts';
import { test } from './phone.ts';

/**
 * Each call opens a new session with the browser; a test takes one and uses it for all its
 * touches.
 */
const handOf = (page: Page) => page.context().newCDPSession(page);

test('a page of tabs follows the finger: down to refresh, sideways to turn, from the edge to leave', async ({
  page,
}) => {
  await page.goto('/workshop/movement/tabs');
  const hand = await handOf(page);

  await test.step('the first touch of a fresh page pulls a list down, and it refreshes', async () => {
    // Without locators: they bring listeners into the page that would keep the browser from scrolling by themselves.
    const gap = () =>
      page.evaluate(() => {
        // The gap is the height of the box around the indicator. Before the page is there it is
        // undefined, so polling for 0 also waits for the page.
        const indicator = document.querySelector('[data-location*=movement] canvas');
        return indicator?.parentElement?.getBoundingClientRect().height;
      });
    await expect.poll(gap).toBe(0);
    // The finger stays down, so the gap can be measured while it is held: 200 pixels of pulling
    // open 100.
    await drag(hand, [200, 250], [200, 450], 'stays');
    expect(await gap()).toBe(100);
    // The list refreshes for a second and a half; a pull that comes to nothing is back after half a second.
    const letGo = await page.evaluate(() => performance.now());
    await touch(hand, 'touchEnd');
    await expect.poll(gap, { intervals: [50] }).toBe(0);
    // One second lies between the two durations, so a gap that closed without refreshing would be
    // too early. Both times come from the page's own clock.
    expect(await page.evaluate(() => performance.now())).toBeGreaterThan(letGo + 1000);
  });

  const layer = page.locator('[data-location*=movement]');
  await test.step('from the left edge a finger scrolls the page, or begins to drag it away', async () => {
    const first = layer.getByText('1', { exact: true }).first();
    await expect(first).toBeInViewport();
    // 300 pixels up and only 6 sideways: although it starts at the edge, this must scroll.
    await drag(hand, [6, 600], [12, 300]);
    await expect(first).not.toBeInViewport();
    // Now 84 sideways and 10 down, which begins to drag the page. The touch is cancelled, so the
    // page has to return to the very left.
    await drag(hand, [6, 400], [90, 410], 'touchCancel');
    await expect.poll(() => layer.evaluate((element) => element.getBoundingClientRect().left)).toBe(0);
  });

  const tab = (name: string) => page.getByRole('tab', { name });
  await test.step('pages turn under a finger and with their tabs, and never stop half-way', async () => {
    // At rest, the rows of one tab begin exactly at the left edge; half-way through a turn none
    // do.
    const isAtRest = () =>
      page.evaluate(() =>
        [...document.querySelectorAll('[data-location*=movement] [data-block]')].some(
          (rows) => rows.getBoundingClientRect().left === 0,
        ),
      );
    await expect(tab('推荐')).toHaveAttribute('aria-selected', 'true');
    // 280 pixels to the left turn to the next tab.
    await drag(hand, [340, 400], [60, 410]);
    await expect(tab('关注')).toHaveAttribute('aria-selected', 'true');
    // A cancelled drag may not turn the page, so the tab chosen before must still be selected once
    // everything rests.
    await drag(hand, [340, 400], [240, 410], 'touchCancel');
    await expect.poll(isAtRest).toBe(true);
    await expect(tab('关注')).toHaveAttribute('aria-selected', 'true');
    await tab('商城').tap();
    await expect.poll(isAtRest).toBe(true);
    // In the other direction the finger brings back the tab before, also after a tab was reached
    // by tapping.
    await drag(hand, [60, 400], [340, 410]);
    await expect(tab('短剧')).toHaveAttribute('aria-selected', 'true');
    await expect.poll(isAtRest).toBe(true);
  });

  await test.step('from the left edge a finger drags the page away', async () => {
    // The same start at the edge as before, but let go after 294 pixels, which removes the page.
    await drag(hand, [6, 400], [300, 430]);
    await expect(layer).toHaveCount(0);
  });
});

test('lists, tabs and sheets share the finger with what they stand in', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvListView,MvTabBar,showDraggable');
  const hand = await handOf(page);

  await test.step('a list asks again for a page that failed, when it is scrolled again', async () => {
    const list = page.locator('figure').filter({ hasText: 'a next page that fails' });
    const footer = list.getByText('加载中...');
    // The wheel turns whatever lies under the mouse, so the mouse has to be over the list first.
    await list.getByText('订单 1', { exact: true }).hover();
    // The first turn reaches the end, where the next page is asked for and fails. Going up by 100
    // asks for nothing, and coming down again must show the footer a second time.
    for (const way of [5000, -100, 100]) {
      await page.mouse.wheel(0, way);
      if (way > 0) await expect(footer).toBeVisible();
      await expect(footer).toHaveCount(0);
    }
  });

  await test.step('a finger that comes down on a row of tabs scrolls what the row stands in', async () => {
    const row = page.locator('#MvTabBar figure', { hasText: 'scrollable' }).first().getByRole('tablist');
    await row.scrollIntoViewIfNeeded();
    const top = () => row.evaluate((element) => element.getBoundingClientRect().top);
    const before = await top();
    // The touch starts 20 pixels below the row's upper edge and goes 200 down with only 4
    // sideways. If the row kept the touch for itself, it would stay where it is.
    await drag(hand, [200, before + 20], [204, before + 220]);
    await expect.poll(top).toBeGreaterThan(before + 50);
  });

  await test.step('a sheet grows into a page, goes back and is dragged away', async () => {
    const samples = page.locator('article#showDraggable');
    await samples.getByRole('button', { name: 'open' }).first().tap();
    const sheet = page.getByRole('dialog');
    const first = sheet.getByText('第 1 行', { exact: true });
    await expect(first).toBeInViewport();
    // The first drag up makes the sheet a page and doesn't scroll its rows; the back button exists
    // only in that form.
    await drag(hand, [200, 600], [200, 450]);
    await sheet.getByRole('button', { name: '返回' }).tap();
    await expect(sheet.getByRole('button', { name: '返回' })).toHaveCount(0);
    // Once more into a page, this time by pulling near the sheet's upper edge.
    await drag(hand, [200, 185], [200, 90]);
    await expect(sheet.getByRole('button', { name: '返回' })).toBeVisible();
    // As a page there is nothing left to grow, so the same movement now scrolls the rows.
    await drag(hand, [200, 600], [200, 300]);
    await expect(first).not.toBeInViewport();
    // Pulled down from near its top, the page closes even though its rows are scrolled, and the
    // sample reports that nothing was chosen.
    await drag(hand, [200, 95], [200, 820]);
    await expect(sheet).toHaveCount(0);
    await expect(samples.getByRole('button', { name: 'ended with nothing' })).toBeVisible();
  });
});

test('a drawer is dragged away, closes on back, and stays open when the touch is taken away', async ({
  page,
}) => {
  await page.goto('/workshop/movement/drawer');
  const open = page.getByRole('button', { name: 'open' });
  const barrier = page.getByRole('button', { name: '关闭' });
  const hand = await handOf(page);

  await open.tap();
  // The same way as the drag after it, 230 pixels to the right; only the end differs. Taken away,
  // the drawer is wholly open again, and let go, it closes.
  await drag(hand, [150, 400], [380, 410], 'touchCancel');
  await expect(barrier).toHaveCSS('opacity', '1');
  await drag(hand, [150, 400], [380, 410]);
  await expect(barrier).toHaveCount(0);
  await open.tap();
  // Going back waits until the drawer is fully open, so it doesn't meet the opening half-way.
  await expect(barrier).toHaveCSS('opacity', '1');
  // Back closes the drawer alone: the button that opens it is still there, so the page below
  // hasn't been left.
  await page.goBack();
  await expect(barrier).toHaveCount(0);
  await expect(open).toBeVisible();
});
