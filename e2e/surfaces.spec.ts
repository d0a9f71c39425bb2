/*
 * Follows one video element through a pushed page, a sheet, the full screen and the small window,
 * checking its width along the way and counting interruptions on the element itself. The count
 * starts once the first frame has loaded and is read at the end of the tour, before the small
 * window is closed.
 */
import { expect } from '@playwright/test';
import { test } from './phone.ts';

test('a picture plays on through pages, sheets, the full screen and the small window', async ({ page }) => {
  await page.goto('/workshop/surfaces/part');
  const video = page.locator('video');
  const tap = (name: string) => page.getByText(name, { exact: true }).last().tap();
  const width = async () => Math.round((await video.boundingBox())?.width ?? 0);
  await video.evaluate((starting: HTMLVideoElement) => {
    // Checked first, since the event of a video that has already loaded wouldn't come again.
    if (starting.readyState < 2)
      return new Promise((resolve) => starting.addEventListener('loadeddata', resolve));
  });
  // A break would stop it: taken out of the page and put back, a video pauses.
  await video.evaluate((playing) => {
    // The count lives on the element: a replacement would lack the attribute and fail the check
    // for `0` as surely as a pause would.
    playing.dataset.breaks = '0';
    for (const event of ['pause', 'emptied']) {
      playing.addEventListener(event, () => {
        playing.dataset.breaks = `${Number(playing.dataset.breaks) + 1}`;
      });
    }
  });
  const part = await width();

  await tap('推页');
  await expect(video).toBeHidden();
  await page.goBack();
  await expect(video).toBeVisible();
  expect(await width()).toBe(part);

  await tap('抽屉');
  await expect(page.getByText('画面在下面继续播放')).toBeVisible();
  await page.goBack();
  await tap('全屏');
  await expect.poll(width).toBe(page.viewportSize()?.width);
  await page.goBack();
  await expect.poll(width).toBe(part);

  await tap('小窗');
  await expect(page.getByText('小窗里的画面')).toBeVisible();
  await expect.poll(width).toBe(150);
  await page.getByText('小窗里的画面').tap();
  await expect.poll(width).toBe(part);
  await expect(page.getByText('小窗里的画面')).toBeHidden();
  await expect(video).toHaveAttribute('data-breaks', '0');

  await tap('小窗');
  await page.getByRole('button', { name: '关闭小窗' }).tap();
  await expect(video).toHaveCount(0);
});
