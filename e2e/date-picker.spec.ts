/*
 * Drives the date picker in the catalogue through two samples, one with a narrow range of days and
 * one that reaches back to 1900. Each step opens a sample's sheet, picks in it and then reads the
 * result from the figure around the sample. The clock is fixed before the page loads, since the
 * limits of the second sample depend on today.
 */
import { expect } from '@playwright/test';
import { test } from './phone.ts';

test('days, months and years are picked within their range, at every width', async ({ page }) => {
  // Months count from zero, so this is noon on 10 March 2026.
  await page.clock.setFixedTime(new Date(2026, 2, 10, 12));
  await page.goto('/workshop/catalogue?control=MvDatePicker');
  const sheet = page.getByRole('dialog');
  // Without the exact match, '2' would also find 12, 20 and the year.
  const button = (name: string) => sheet.getByRole('button', { name, exact: true });
  const open = async (sample: string) => {
    const figure = page.locator('figure').filter({ hasText: sample });
    await figure.getByRole('button').click();
    return figure;
  };

  await test.step('a day of the next month, from this one', async () => {
    const figure = await open('a few days');
    await expect(button('2025年3月')).toBeVisible();
    await expect(button('上个月')).toBeDisabled();
    await expect(button('9').first()).toBeDisabled();
    // The sheet of March also shows days of April. March's own 2 is out of range, so the first 2
    // that isn't disabled is April's, and tapping it turns the sheet.
    await sheet.getByRole('button', { name: '2', exact: true, disabled: false }).first().click();
    await expect(button('2025年4月')).toBeVisible();
    await expect(button('下个月')).toBeDisabled();

    // A drag upwards that starts on the 15 must neither turn to the month after nor pick that day:
    // the result below is still 2 April.
    const { x, y } = (await button('15').boundingBox()) ?? { x: 0, y: 0 };
    await page.mouse.move(x, y);
    await page.mouse.down();
    await page.mouse.move(x, y - 150, { steps: 5 });
    await page.mouse.up();
    await expect(button('2025年4月')).toBeVisible();
    await button('确定').click();
    await expect(figure).toContainText('2025/4/2');
  });

  await test.step('a year: they open where the shown one is', async () => {
    for (const width of [320, 430]) {
      await page.setViewportSize({ width, height: 844 });
      const figure = await open('from 1900');
      await button('1998年5月').click();
      await expect(button('1998年').last()).toBeInViewport({ ratio: 1 });
      await expect(button('1990年')).not.toBeInViewport();
      // May has not come yet this year.
      await button('2026年').click();
      // The month falls back from May to March, the last one that the fixed clock allows in 2026.
      await expect(button('2026年3月')).toBeVisible();
      // Cancelling leaves the sample without a value, so the second width starts as the first did.
      await button('取消').click();
      await expect(figure).toContainText('nothing');
    }
  });
});
