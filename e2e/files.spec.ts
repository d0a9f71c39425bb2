/** Files on their way from the device into the storage, and films that are transparent. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('files find their way into the storage, and transparent films to their end', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('files');
  await signIn(page, device, '13800138021', '/workshop/files');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  /** The next calls of a path that meet a fault. */
  const spoil = async (path: string, fault: object) => {
    // The fault is spread after the path, so each caller adds its kind, how often it strikes and,
    // for a slow one, its milliseconds.
    const answer = await request.post(`${service}/dev/devices/${device}/faults`, {
      data: { path, ...fault },
    });
    expect(answer.ok()).toBe(true);
  };

  await test.step('a film ends once, whether it can be played or not', async () => {
    // The element gathers every end as a word, and the whole text is compared. A film that ended
    // twice would therefore add a word and fail.
    const ends = page.getByTestId('films');
    await page.getByRole('button', { name: '不存在的' }).tap();
    await expect(ends).toHaveText('失败');
    await page.getByRole('button', { name: '跑车' }).tap();
    await expect(ends).toHaveText('失败 播完');
  });

  await test.step('a picture of the album is cropped and uploaded, at the second try, without the token', async () => {
    // One entry for each upload: the authorization header, or null where the request had none.
    const uploads: (string | null)[] = [];
    page.on('request', async (sent) => {
      if (sent.method() === 'PUT' && sent.url().includes('/storage/'))
        uploads.push(await sent.headerValue('authorization'));
    });
    const choose = async () => {
      await button('头像').tap();
      await button('从相册选择').tap();
      await page.getByRole('checkbox', { name: '选择' }).nth(2).tap();
      await button('确认').tap();
      await button('向右旋转').tap();
      await button('裁剪').tap();
    };
    // Only the next upload fails, so the first choice ends in the error and the second gets
    // through.
    await spoil('/storage/*', { kind: '503', times: 1 });
    await choose();
    await expect(page.getByText('发生错误')).toBeVisible();
    await choose();
    const picture = page.locator('[data-tile] img');
    await expect(picture).toBeVisible();
    // The crop has to be square. Until the picture has loaded, 0 / 0 gives NaN, which isn't 1, so
    // polling goes on.
    await expect
      .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth / image.naturalHeight))
      .toBe(1);
    // Two entries prove that the failed upload was really sent, and both nulls that neither
    // carried the token.
    expect(uploads).toEqual([null, null]);

    // A tap in its middle looks at it, and doesn't take it away.
    await picture.tap();
    await expect(page.getByRole('dialog', { name: '查看图片' })).toBeVisible();
    await page.goBack();
    await expect(picture).toBeVisible();
  });

  await test.step('whoever leaves an upload finds the app as free as ever, and the file arrives', async () => {
    const network = await page.context().newCDPSession(page);
    // Only sending is slowed, to 15 MiB or 15,728,640 bytes a second; -1 leaves receiving without
    // a limit. The upload thus still runs while the test moves on.
    const limits = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 15 * 2 ** 20 };
    await network.send('Network.emulateNetworkConditions', limits);
    // Deliberately not awaited here: waiting begins before the upload does, so the answer can't
    // slip by, and the end of the step collects it.
    const arrived = page.waitForResponse(/uploadSuccess/);
    await button('上传').tap();
    await expect(page.getByTestId('large-file')).toHaveText('上传中');

    // Five seconds of delay hold the second upload at its loading sign, long enough to leave it by
    // going back.
    await spoil('/p/file/getPreSignUrl', { kind: 'slow', ms: 5000, times: 1 });
    await button('多选').tap();
    await page.getByRole('checkbox', { name: '选择' }).first().tap();
    await page.getByRole('button', { name: /^确认/ }).tap();
    const loading = page.getByRole('status').filter({ hasText: '加载中' });
    await expect(loading).toBeVisible();
    await page.goBack();
    await expect(loading).toBeHidden();
    // A sign that stayed behind would lie over the tabs and catch this tap.
    await page.getByRole('tab', { name: '消息' }).tap();
    await expect(page).toHaveURL(/\/message/);
    expect((await arrived).ok()).toBe(true);
  });
});
