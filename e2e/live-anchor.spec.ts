/** An anchor's broadcast from the preparation to the end, on two phones, while somebody watches. */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, tapUntilShown, test } from './phone.ts';

const ANCHOR = '13800138003';
const VIEWER = '13800138014';

const picture = '[data-native-view] video';

/** Looks every 50 ms whether the picture has moved on, and tells at any time how long it has stood still at the most. */
const watchPicture = (page: Page) =>
  page.evaluateHandle((selector) => {
    const watch = { longestStill: 0 };
    let [last, since] = [-1, performance.now()];
    setInterval(() => {
      const now =
        [...document.querySelectorAll<HTMLVideoElement>(selector)].at(-1)?.getVideoPlaybackQuality()
          .totalVideoFrames ?? -1;
      if (now !== last) [last, since] = [now, performance.now()];
      watch.longestStill = Math.max(watch.longestStill, Math.round(performance.now() - since));
    }, 50);
    return watch;
  }, picture);

/**
 * Ends when an anchor's phone has heard that the broadcast is its own, which takes its first pictures. Whoever ends it before
 * only leaves it to the other phone.
 */
const hasBroadcast = (page: Page) =>
  page.waitForResponse(
    async (answer) =>
      /anchors\/me\/current|media-check/.test(answer.url()) &&
      (await answer.json()).data?.controlStatus === 'ACTIVE',
  );

/** The picture moves, and not by a single step. */
async function expectMoving(page: Page): Promise<void> {
  const frames = () =>
    page
      .locator(picture)
      .last()
      .evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames);
  await expect
    .poll(async () => {
      const before = await frames();
      await page.waitForTimeout(400);
      const between = await frames();
      await page.waitForTimeout(400);
      return before < between && between < (await frames());
    })
    .toBe(true);
}

/** How green the upper edge of the newest picture is, from 0 to 255. */
const greenAbove = (page: Page) =>
  page.evaluate(() => {
    const video = [...document.querySelectorAll<HTMLVideoElement>('[data-native-view] video')].at(-1);
    const context = new OffscreenCanvas(8, 8).getContext('2d');
    if (video) context?.drawImage(video, 0, 0, 8, 8);
    return context?.getImageData(4, 0, 1, 1).data[1] ?? 0;
  });

test('an anchor goes live, changes phones while somebody watches, and ends', async ({
  page: phone,
  anotherPhone,
  request,
  service,
}) => {
  const [first, second, third] = [ownDevice('anchor-1'), ownDevice('anchor-2'), ownDevice('anchor-viewer')];
  const agree = (page: Page) => page.getByRole('checkbox').tap();
  const begin = (page: Page) => page.getByText('开始视频直播').tap();
  const header = (page: Page) => page.getByRole('button', { name: '结束直播' });

  await signIn(phone, first, ANCHOR, '/workshop/account');
  const own = await request.post(`${service}/dev/devices/${first}/live/anchor`);
  expect(own.ok()).toBe(true);

  const roomId = await test.step('prepares and goes live', async () => {
    await phone.goto(`/live?device=${first}`);
    await agree(phone);
    await phone.getByText('更换封面').tap();
    await phone.getByRole('button', { name: '从相册选择' }).tap();
    await phone.getByRole('checkbox', { name: '选择' }).first().tap();
    await phone.getByRole('button', { name: /^确认/ }).tap();
    await phone.getByRole('button', { name: '裁剪' }).tap();
    await expect(phone.getByRole('button', { name: '更换封面' }).locator('img')).toBeVisible();
    await phone.getByPlaceholder('直播标题').fill('晚间歌会');
    await phone.getByRole('radio', { name: '唱歌' }).tap();
    await phone.getByText('美颜', { exact: true }).tap();
    await tapUntilShown(
      phone.getByRole('tab', { name: '滤镜' }),
      phone.getByRole('button', { name: '清新' }),
    );
    await phone.getByRole('button', { name: '清新' }).tap();
    await expect(phone.getByRole('button', { name: '清新' })).toHaveAttribute('aria-pressed', 'true');
    await phone.goBack();
    await begin(phone);
    await expect(phone.getByRole('timer')).toBeVisible();
    await expect(phone.getByRole('timer')).toBeHidden();
    const rooms: { id: string; title: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
    return rooms.find(({ title }) => title === '晚间歌会')?.id ?? '';
  });

  // A busy machine alone may make the line slow: then the picture is at its smallest before anybody slows it down.
  const isReduced = phone.getByText(/网络不佳，自动调整为/).waitFor({ timeout: 0 });

  const viewer = await anotherPhone();
  await signIn(viewer, third, VIEWER, `/live/room/${roomId}`);
  await expect(viewer.locator(picture).last()).toBeVisible();
  await expectMoving(viewer);
  // Drawn with a filter, a picture has the colours of a screen; taken for a camera's, they are off by 50.
  expect(Math.abs((await greenAbove(viewer)) - (await greenAbove(phone)))).toBeLessThan(20);

  await test.step('sends a smaller picture over a slow line', async () => {
    const slowDown = (uplink: number | null) =>
      request.put(`${service}/dev/devices/${first}/switches/media.uplink`, { data: JSON.stringify(uplink) });
    // Less than the sound alone needs: however few pictures a busy machine makes, they pile up.
    await slowDown(16);
    await isReduced;
    await slowDown(null);
    await expectMoving(viewer);
  });

  await test.step('goes on with another phone', async () => {
    const other = await anotherPhone();
    await signIn(other, second, ANCHOR, '/live');
    await agree(other);
    await begin(other);
    const watch = await watchPicture(viewer);
    const isTakenOver = hasBroadcast(other);
    await other.getByText('接管直播', { exact: true }).tap();
    await expect(header(other)).toBeVisible();
    await expect(phone.getByText('开始视频直播')).toBeVisible();
    await expectMoving(viewer);
    const { longestStill } = await watch.jsonValue();
    test.info().annotations.push({ type: 'longest still picture', description: `${longestStill} ms` });

    await isTakenOver;
    await header(other).tap();
    await other.getByText('确认', { exact: true }).tap();
    await expect(other.getByText('观看人数')).toBeVisible();
  });
  await expect(viewer.getByText('直播已结束')).toBeVisible();
});
