/*
 * Measures the picture of `MvStateView` in four samples of the catalogue, and checks that the text
 * stays visible in each.
 */
import { expect } from '@playwright/test';
import { test } from './phone.ts';

test('the picture makes do with the room that the text leaves', async ({ page }) => {
  await page.goto('/workshop/catalogue?control=MvStateView');
  // The third sample leaves 100 - 8 - 18 = 74. In a box of 20 the same sum would be below zero, so
  // the picture gives way entirely.
  const heights = [
    ['as it is', 160],
    ['at most 80 wide', 80],
    ['in a box 100 high', 100 - 8 - 18],
    ['in a box 20 high', 0],
  ] as const;
  for (const [sample, height] of heights) {
    const figure = page.locator('figure').filter({ has: page.getByText(sample, { exact: true }) });
    const picture = await figure.locator('img').evaluate((image) => image.getBoundingClientRect().height);
    expect(picture, sample).toBeCloseTo(height, 0);
    await expect(figure.getByText('暂无内容')).toBeVisible();
  }
});
