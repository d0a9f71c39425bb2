/** An anchor's broadcast from the preparation to the end, on two phones, while somebody watches. */
import { type BrowserContext, expect, type Page } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

const ANCHOR = '13800138003';
const VIEWER = '13800138001';

const picture = '[data-native-view] video';

async function openPhone(context: BrowserContext, device: string, mobile: string, location: string) {
  const page = await context.newPage();
  await signIn(page, device, mobile, location);
  return page;
}

/** Looks every 50 ms whether the picture has moved on, and tells at any time how long it has stood still at the most. */
const watchPicture = (page: Page) =>
  page.evaluateHandle((selector) => {
    const watch = { longestStill: 0 };
    let [last, since] = [-1, performance.now()];
    setInterval(() => {
      const now = [...document.querySelectorAll<HTMLVideoElement>(selector)].at(-1)?.currentTime ?? -1;
      if (now !== last) [last, since] = [now, performance.now()];
      watch.longestStill = Math.max(watch.longestStill, Math.round(performance.now() - since));
    }, 50);
    return watch;
  }, picture);

/** The picture moves, and not by a single step. */
async function expectMoving(page: Page): Promise<void> {
  const time = () =>
    page
      .locator(picture)
      .last()
      .evaluate((video: HTMLVideoElement) => video.currentTime);
  await expect
    .poll(async () => {
      const before = await time();
      await page.waitForTimeout(400);
      const between = await time();
      await page.waitForTimeout(400);
      return before < between && between < (await time());
    })
    .toBe(true);
}

test('an anchor goes live, changes phones while somebody watches, and ends', async ({
  context,
  request,
  service,
}) => {
  const [first, second, third] = [ownDevice('anchor-1'), ownDevice('anchor-2'), ownDevice('anchor-viewer')];
  const agree = (page: Page) => page.getByRole('checkbox').tap();
  const begin = (page: Page) => page.getByText('开始视频直播').tap();
  const header = (page: Page) => page.getByRole('button', { name: '结束直播' });

  const phone = await openPhone(context, first, ANCHOR, '/workshop/account');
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
    await begin(phone);
    await expect(phone.getByRole('timer')).toBeVisible();
    await expect(phone.getByRole('timer')).toBeHidden();
    const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
    return rooms.find(({ kind }) => kind.startsWith('From a phone'))?.id ?? '';
  });

  const viewer = await openPhone(context, third, VIEWER, `/live/room/${roomId}`);
  await expect(viewer.locator(picture).last()).toBeVisible();
  await expectMoving(viewer);

  await test.step('goes on with another phone', async () => {
    const other = await openPhone(context, second, ANCHOR, '/live');
    await agree(other);
    await begin(other);
    const watch = await watchPicture(viewer);
    await other.getByText('接管直播', { exact: true }).tap();
    await expect(header(other)).toBeVisible();
    await expect(phone.getByText('开始视频直播')).toBeVisible();
    await expectMoving(viewer);
    const { longestStill } = await watch.jsonValue();
    test.info().annotations.push({ type: 'longest still picture', description: `${longestStill} ms` });

    await header(other).tap();
    await other.getByText('确认', { exact: true }).tap();
    await expect(other.getByText('观看人数')).toBeVisible();
  });
  await expect(viewer.getByText('直播已结束')).toBeVisible();
});
