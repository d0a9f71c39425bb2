/** An anchor's broadcast from the preparation to the end, on two phones, while somebody watches. */
import { type BrowserContext, expect, type Page } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test.use({
  launchOptions: {
    executablePath: process.env.MORVANE_CHROMIUM ?? '/usr/bin/chromium',
    args: ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'],
  },
  permissions: ['camera', 'microphone'],
});

const ANCHOR = '13800138003';
const VIEWER = '13800138001';

const serviceOf = (page: Page) =>
  new URL(page.url()).origin.replace(/\d+$/, (port) => String(Number(port) + 1));

async function phoneOf(context: BrowserContext, device: string, mobile: string): Promise<Page> {
  const page = await context.newPage();
  await signIn(page, device, mobile, '/workshop/account');
  await expect(page).toHaveURL(/^[^?]*\/workshop\/account/);
  return page;
}

/** Every 50 ms, whether the viewer's picture has moved on: answers the longest time that it stood still. */
const longestStill = (page: Page, ms: number) =>
  page.evaluate(async (during) => {
    const video = () => [...document.querySelectorAll<HTMLVideoElement>('[data-native-view] video')].at(-1);
    const end = performance.now() + during;
    let [last, since, longest] = [-1, performance.now(), 0];
    while (performance.now() < end) {
      await new Promise((resolve) => setTimeout(resolve, 50));
      const now = video()?.currentTime ?? -1;
      if (now !== last) [last, since] = [now, performance.now()];
      longest = Math.max(longest, performance.now() - since);
    }
    return Math.round(longest);
  }, ms);

test('an anchor goes live, changes phones while somebody watches, and ends', async ({ context, request }) => {
  const [first, second, third] = [ownDevice('anchor-1'), ownDevice('anchor-2'), ownDevice('anchor-viewer')];
  const open = async (page: Page, device: string) => {
    await page.goto(`/live?device=${device}`);
    await page.getByRole('checkbox').tap();
  };
  const begin = (page: Page) => page.getByText('开始视频直播').tap();
  const header = (page: Page) => page.getByRole('button', { name: '结束直播' });

  const phone = await phoneOf(context, first, ANCHOR);
  const own = await request.post(`${serviceOf(phone)}/dev/devices/${first}/live/anchor`);
  expect(own.ok()).toBe(true);

  const roomId = await test.step('prepares and goes live', async () => {
    await open(phone, first);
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
    const rooms: { id: string; kind: string }[] = await (
      await request.get(`${serviceOf(phone)}/dev/rooms`)
    ).json();
    return rooms.find(({ kind }) => kind.startsWith('From a phone'))?.id ?? '';
  });

  const viewer = await phoneOf(context, third, VIEWER);
  await viewer.goto(`/live/room/${roomId}?device=${third}`);
  await expect(viewer.locator('[data-native-view] video').last()).toBeVisible();
  await expect.poll(() => longestStill(viewer, 500)).toBeLessThan(400);

  await test.step('goes on with another phone', async () => {
    const other = await phoneOf(context, second, ANCHOR);
    await open(other, second);
    await begin(other);
    const still = longestStill(viewer, 12_000);
    await other.getByText('接管直播', { exact: true }).tap();
    await expect(header(other)).toBeVisible();
    await expect(phone.getByText('开始视频直播')).toBeVisible();
    test.info().annotations.push({ type: 'longest still picture', description: `${await still} ms` });
    await expect.poll(() => longestStill(viewer, 500)).toBeLessThan(400);

    await header(other).tap();
    await other.getByText('确认', { exact: true }).tap();
    await expect(other.getByText('观看人数')).toBeVisible();
  });
  await expect(viewer.getByText('直播已结束')).toBeVisible();
});
