/** A viewer's way through live rooms on one phone, and the host's on another. */
import { type APIRequestContext, expect, type Page } from '@playwright/test';
import { followLink, greeted, ownDevice, signIn, signInToAsk, test } from './phone.ts';

/** The service's code for rooms that are outdoors. */
const OUTDOOR = 0;

/** The seeded room of a kind. */
async function roomOf(service: string, request: APIRequestContext, kind: string): Promise<string> {
  const rooms = await (await request.get(`${service}/dev/rooms/examples`)).json();
  return rooms.find((room: { kind: string }) => room.kind.startsWith(kind)).id;
}

/**
 * Somebody who can go live outdoors: commands the broadcast by the service's calls, and sends its picture with an encoder.
 * Until then they are on `location`.
 */
async function openHost(page: Page, service: string, device: string, location: string) {
  const { userId, headers, ask } = await signInToAsk(page, service, device, '13800138002', location);
  // A room's id is its anchor's.
  const roomId = userId;
  const post = (path: string, data?: object) => ask('post', path, data);
  const source = { sourceMode: 'OBS' };
  let record = '';
  const goLive = async () => {
    await post(`/dev/devices/${device}/live/anchor`);
    const { activeRecord, controlGrant } = await post('/p/live/runtime/v2/records/start', {
      ...source,
      roomId,
      title: '河边散步',
      coverUrl: '',
      category: OUTDOOR,
      restartCurrent: true,
    });
    headers['X-Live-Control-Token'] = controlGrant.controlToken;
    await post('/dev/encoder/start', { key: controlGrant.obsPublishCredential.streamKey });
    record = `/p/live/runtime/v2/records/${activeRecord.liveRecordId}`;
  };
  return {
    roomId,
    goLive,
    /** Stops sending, and says that the broadcast goes on in a moment. */
    async goAway() {
      await post('/dev/encoder/pause');
      // Until the encoder's line has closed there is still a picture, and nobody has to wait for the next one.
      const goOn = () => post(`${record}/continue`, { ...source, takeoverConfirmed: true });
      await expect.poll(async () => (await goOn()).activeRecord.liveState).toBe('PREPARING');
    },
    comeBack: () => post('/dev/encoder/resume'),
    end: () => post(`${record}/stop`),
  };
}

const picture = (page: Page) => page.locator('[data-native-view] video').last();

/** The picture moves, and nothing lies over it that stands in for it. */
async function expectPicture(page: Page): Promise<void> {
  await expect(picture(page)).toBeVisible();
  const frames = () =>
    picture(page).evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames);
  const before = await frames();
  await expect.poll(frames).toBeGreaterThan(before);
}

test('a viewer comes in, is asked for things, loses the host and is sent away', async ({
  page,
  anotherPhone,
  request,
  service,
}) => {
  const [viewer, other] = [ownDevice('live-viewer'), ownDevice('live-host')];
  const open = (id: string) => followLink(page, service, viewer, `mv://live/room/${id}`);
  const leave = () => page.getByRole('button', { name: '离开直播间' }).last().tap();

  // The home page beneath has cards, too.
  const card = page.getByText('TOP 1', { exact: true }).filter({ visible: true }).first();

  await test.step('from a card', async () => {
    await signIn(page, viewer, '13800138009', '/workshop/domain-views');
    await expect(card).toBeVisible();
    await card.tap();
    await expect(page).toHaveURL(/live\/room/);
    await expectPicture(page);
    await leave();
    await expect(page).toHaveURL(/domain-views/);
    await expect(picture(page)).toHaveCount(0);
  });

  const hostPage = await anotherPhone();
  const host = await test.step('talks, also from the small window', async () => {
    const isHeard = Promise.all([page, hostPage].map(greeted));
    await card.tap();
    await expectPicture(page);
    const link = new URL(page.url()).pathname;
    // Others would talk until the chat's last lines are theirs.
    await request.put(`${service}/dev/rooms/${link.split('/').at(-1)}/activity`, { data: {} });
    const friend = await openHost(hostPage, service, other, link);
    await isHeard;
    const said = page.getByText('晚上好呀').first();
    await page.getByPlaceholder('说点什么').fill('晚上好呀');
    await page.keyboard.press('Enter');
    await expect(hostPage.getByText('晚上好呀').first()).toBeVisible();

    await page.getByRole('button', { name: '更多' }).last().tap();
    await page.getByText('小窗播放').tap();
    await expect(page).toHaveURL(/domain-views/);
    await expectPicture(page);
    await picture(page).tap({ force: true });
    await expect(page).toHaveURL(/live\/room/);
    await expect(said).toBeVisible();
    await leave();
    return friend;
  });

  // Whoever has agreed once isn't asked again, wherever the next rooms are.
  await test.step('to a host outdoors, who goes, comes back and ends', async () => {
    await host.goLive();
    const isIn = greeted(page);
    await open(host.roomId);
    await page.getByRole('button', { name: /同意/ }).tap();
    await isIn;
    await expectPicture(page);
    await host.goAway();
    await expect(page.getByText('主播暂时离开')).toBeVisible();
    await host.comeBack();
    await expect(page.getByText('主播暂时离开')).toBeHidden();
    await expectPicture(page);
    await host.end();
    await expect(page.getByText('直播已结束')).toBeVisible();
  });

  await test.step('with a password', async () => {
    await open(await roomOf(service, request, 'Password'));
    const password = page.getByRole('textbox', { name: '四位密码' });
    await password.tap();
    await page.keyboard.type('4321');
    await page.getByRole('button', { name: '确认' }).tap();
    await expect(page.getByText('密码错误')).toBeVisible();
    // The cells are empty again, and wait for another one.
    await expect(password).toBeFocused();
    await page.keyboard.type('1234');
    await page.getByRole('button', { name: '确认' }).tap();
    await expectPicture(page);
  });

  await test.step('and is kicked', async () => {
    const isIn = greeted(page);
    await open(await roomOf(service, request, 'Free'));
    await isIn;
    await expectPicture(page);
    await request.post(`${service}/dev/devices/${viewer}/live/kick`);
    await expect(page).not.toHaveURL(/live\/room/);
    await expect(picture(page)).toHaveCount(0);
  });
});
