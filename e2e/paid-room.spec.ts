/** A host who sells a broadcast, and a viewer who looks on for nothing, pays and goes on watching. */
import { expect, type Page } from '@playwright/test';
import { followLink, ownDevice, signInToAsk, test } from './phone.ts';

/**
 * Taken from what signInToAsk returns, so the user id, the headers and the bound `ask` stay in
 * step with it.
 */
type Phone = Awaited<ReturnType<typeof signInToAsk>>;

/** A cover and a title, as they are left by an earlier broadcast. */
async function haveBeenLive({ userId: roomId, headers, ask }: Phone, device: string): Promise<void> {
  await ask('post', `/dev/devices/${device}/live/anchor`);
  const { activeRecord, controlGrant } = await ask('post', '/p/live/runtime/v2/records/start', {
    sourceMode: 'OBS',
    roomId,
    title: '晚风与歌',
    coverUrl: '/storage/cover.webp',
    category: 1,
    restartCurrent: true,
  });
  // `ask` sends this very headers object, so the token set here goes out with the stop call below
  // and with whatever this phone asks later.
  headers['X-Live-Control-Token'] = controlGrant.controlToken;
  await ask('post', `/p/live/runtime/v2/records/${activeRecord.liveRecordId}/stop`);
}

/**
 * Goes through Number, so that the balance can be compared and reckoned with even if it comes as
 * text.
 */
const diamondsOf = async ({ ask }: Phone): Promise<number> =>
  Number(
    (await ask('get', '/p/app/asset/account/balance/detail?assetCode=DIAMOND&accountTypeCode=WALLET'))
      .availableBalance,
  );

async function expectPicture(page: Page): Promise<void> {
  const picture = page.locator('[data-native-view] video').last();
  await expect(picture).toBeVisible();
  // A visible video can still stand on one frame. The count of frames must therefore grow after
  // the first look before the picture counts as playing.
  const frames = () =>
    picture.evaluate((video: HTMLVideoElement) => video.getVideoPlaybackQuality().totalVideoFrames);
  const before = await frames();
  await expect.poll(frames).toBeGreaterThan(before);
}

test('a broadcast is sold at the price that its viewer has seen', async ({
  page: host,
  anotherPhone,
  service,
}) => {
  const [hostDevice, viewerDevice] = [ownDevice('paid-host'), ownDevice('paid-viewer')];
  const viewer = await anotherPhone();
  // The viewer's phone is an hour ahead: what is left to see for nothing is the service's to say.
  await viewer.addInitScript(() => {
    // The real clock is bound before it is replaced; without that the new function would call
    // itself for ever. Init scripts only reach pages loaded afterwards, so this has to come before
    // the sign-in.
    const now = Date.now.bind(Date);
    Date.now = () => now() + 3_600_000;
  });
  const [seller, buyer] = await Promise.all([
    signInToAsk(host, service, hostDevice, '13800138006', '/workshop/account'),
    signInToAsk(viewer, service, viewerDevice, '13800138007', '/workshop/account'),
  ]);
  const openSettings = async () => {
    await host.getByRole('button', { name: '更多' }).last().tap();
    await host.getByText('付费设置', { exact: true }).tap();
  };
  const sellFor = async (price: string) => {
    await host.getByRole('button', { name: price, exact: true }).tap();
    await host.getByRole('button', { name: '提交' }).tap();
    await expect(host.getByText('门票设置成功')).toBeVisible();
  };

  await test.step('the host goes live and asks for a ticket, with 30 seconds for nothing', async () => {
    await haveBeenLive(seller, hostDevice);
    await host.goto(`/live?device=${hostDevice}`);
    await host.getByRole('checkbox').last().tap();
    await host.getByText('开始视频直播').tap();
    await openSettings();
    // The free time is chosen first, because sellFor also submits the sheet.
    await host.getByText('免费观看时长').tap();
    await host.getByRole('radio', { name: '30秒', exact: true }).tap();
    await sellFor('30钻');
  });

  await test.step('the viewer looks on, until the service says that it is over', async () => {
    // The link reaches the app while it runs, so the viewer stays signed in and no page is loaded.
    // The room goes by the seller's user id.
    await followLink(viewer, service, viewerDevice, `mv://live/room/${seller.userId}`);
    // On a slow machine the seconds are over soon after the picture has come.
    await Promise.all([expect(viewer.getByText(/试看中 00:\d\d/)).toBeVisible(), expectPicture(viewer)]);
    await expect(viewer.getByText('免费试看结束')).toBeVisible();
    await expect(viewer.getByRole('radio', { name: /门票 30 钻石/ })).toBeChecked();
  });

  // Read after the free look and before any purchase: both later checks of the balance start from
  // this number.
  const before = await diamondsOf(buyer);
  await test.step('the price rises meanwhile: nothing is paid before the viewer has seen it', async () => {
    await openSettings();
    await sellFor('52钻');
    const buy = viewer.getByRole('dialog').getByRole('button', { name: '开通门票' });
    // The sheet still offers 30 when this is tapped. The tap may only bring the new price of 52
    // into view, with the balance untouched; the same button pays when it is tapped again.
    await buy.tap();
    await expect(viewer.getByRole('radio', { name: /门票 52 钻石/ })).toBeChecked();
    expect(await diamondsOf(buyer)).toBe(before);
    await buy.tap();
    await expect(viewer.getByRole('dialog')).toBeHidden();
    await expectPicture(viewer);
    // The viewer pays the price last seen: 100 diamonds would become 48, not 70 as at the old
    // price.
    expect(await diamondsOf(buyer)).toBe(before - 52);
  });

  await test.step('the host sees who has paid, and how much', async () => {
    await openSettings();
    await host.getByText('本场付费列表').tap();
    await expect(host.getByText('1人', { exact: true })).toBeVisible();
    await expect(host.getByText('52钻', { exact: true })).toHaveCount(2);
  });
});
