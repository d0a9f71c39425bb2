/*
 * Holds the stack of open pages against the browser's history, through typed addresses, reloads,
 * random steps and sheets over a tab. `open` reads the stack from the document and `address` what
 * the browser shows, and the two have to agree once things have settled. The history state carries
 * a number, `morvane`, which is 0 at the bottom and grows by one with a page or a sheet on top.
 * Most checks poll, because pages take time to come and go.
 */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, tapUntilShown, test } from './phone.ts';

/** The locations of the pages that are open, lowest first. */
const open = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[data-location]')]
      .filter(
        (layer) =>
          layer.checkVisibility({ visibilityProperty: true }) ||
          getComputedStyle(layer).contentVisibility === 'hidden',
      )
      .filter((layer) => getComputedStyle(layer).visibility !== 'hidden')
      .map((layer) => layer.dataset.location as string),
  );
const address = (page: Page) => page.evaluate(() => location.pathname + location.search);

test('a typed address opens over the home page, also after a reload, and back leads home', async ({
  page,
}) => {
  await page.goto('/mall_shop/product/12?device=b');
  // A layer's location leaves out the `device` of the query, while the address keeps it, even
  // after going back home.
  const expected = ['/', '/mall_shop/product/12'];
  await expect.poll(() => open(page)).toEqual(expected);
  await expect(page.getByText('商品已下架')).toBeVisible();
  expect(await address(page)).toBe('/mall_shop/product/12?device=b');
  await page.reload();
  await expect.poll(() => open(page)).toEqual(expected);
  await page.goBack();
  await expect.poll(() => open(page)).toEqual(['/']);
  await expect.poll(() => address(page)).toBe('/?device=b');
});

test('taps, backs, forwards and reloads in any order leave one true page on top', async ({ page }) => {
  await page.goto('/workshop/rows/1');
  await test.step('an impatient double tap on back closes one page', async () => {
    await page.getByText('第 2 行').tap();
    const second = page.locator('[data-location="/workshop/rows/2"]');
    // A left edge of 0 means that the page has finished sliding in, so the double click meets its
    // back button and not a moving one.
    await expect.poll(() => second.evaluate((layer) => layer.getBoundingClientRect().left)).toBe(0);
    expect(await open(page)).toEqual(['/', '/workshop/rows/1', '/workshop/rows/2']);
    await page.mouse.dblclick(20, 25);
    // Gives a second page that closes by mistake the time to go. Otherwise the poll below could
    // pass on a state in between.
    await page.waitForTimeout(600);
  });

  let seed = 7;
  const random = (below: number) => {
    // A fixed seed repeats the same walk in each run. The first draw is 7 * 16807 = 117649, which
    // ends in 9 and so means a reload, and the next one is odd, so that step is checked.
    seed = (seed * 16807) % 2147483647;
    return seed % below;
  };
  await expect.poll(() => open(page)).toEqual(['/', '/workshop/rows/1']);
  for (let step = 0; step < 60; step++) {
    const kind = random(10);
    const before = await open(page);
    if (kind < 5) {
      // On whatever is there by now: a row, or a page that is just leaving. At home a banner would lead elsewhere.
      if (before.length > 1) await page.touchscreen.tap(200, 150);
    } else if (kind < 8 && before.length > 1) await page.goBack();
    else if (kind === 8) await page.evaluate(() => history.forward());
    else if (kind === 9 && before.length > 1) await page.reload();
    // Half of the steps come before the last one has settled.
    if (random(2) === 0) continue;
    // Stack, state and address are read one after another and may belong to different moments, so
    // they are read anew until they fit. Three open pages, for example, need a state of 2.
    await expect(async () => {
      const pages = await open(page);
      const top = page.locator(`[data-location="${pages.at(-1)}"]`);
      expect(await page.evaluate(() => history.state)).toEqual({ morvane: pages.length - 1 });
      expect(await address(page)).toBe(pages.at(-1));
      await expect(top.getByText(/推荐|第 2 行/).first()).toBeVisible({ timeout: 1000 });
    }, `after step ${step} (${kind})`).toPass();
  }
});

test('on a main tab back closes what is open over it, and the app stays', async ({ page }) => {
  await signIn(page, ownDevice('tabs'), '13800138001', '/mall');
  const sheet = page.getByRole('dialog');
  const post = () => tapUntilShown(page.getByRole('button', { name: '发动态' }), sheet);
  const entry = () => page.evaluate(() => history.state.morvane);

  await post();
  // Going back before the sheet has its own entry would leave the tab instead of closing the
  // sheet.
  await expect.poll(entry).toBe(1);
  await page.goBack();
  await expect(sheet).toHaveCount(0);
  await expect.poll(() => open(page)).toEqual(['/mall']);

  await test.step('the camera, which comes when a sheet has gone, takes that for no press on back', async () => {
    const camera = page.locator('.camera-app');
    // The second time its code is here already.
    for (let time = 0; time < 2; time++) {
      await post();
      await sheet.getByText('相机').tap();
      await expect(camera).toBeVisible();
      // The sheet's entry is taken out of the history while the camera is already open. The tap on
      // 取消 then needs a camera that has survived this.
      await expect.poll(entry).toBe(0);
      await camera.getByText('取消').tap();
      await expect(camera).toHaveCount(0);
    }
  });

  await test.step('the side panel', async () => {
    await page.getByRole('tab', { name: '我的' }).tap();
    const panel = page.getByText('切换账号');
    await tapUntilShown(page.getByRole('button', { name: '更多' }), panel);
    await expect.poll(entry).toBe(1);
    await page.goBack();
    await expect(panel).toHaveCount(0);
    await expect.poll(() => open(page)).toEqual(['/mine']);
  });
});
