/*
 * Plays dramas and listens for what can really be heard. Films are judged by their video elements,
 * which must run and have data, and the live room by the gain node through which its sound passes.
 * The first test follows one viewer through swiping, a lost connection and a restart. The second
 * checks that the room in the small window falls silent for a film and is heard again afterwards.
 */
import { expect, type Page } from '@playwright/test';
import { drag } from './fingers.ts';
import { followLink, ownDevice, signIn, test, typePassword } from './phone.ts';

/** The films that can be heard, by the second at which they stand. */
const heard = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll<HTMLVideoElement>('[data-film] video')]
      .filter((video) => !video.paused && video.readyState > 2)
      .map((video) => video.currentTime),
  );
/**
 * Waits until exactly one film is heard and has passed the given second. The whole check is
 * repeated, as during a change of episodes there may be none or two for a moment.
 */
const soundsAlone = (page: Page, from: number) =>
  expect(async () => {
    // With nothing to hear, the default of -1 fails the comparison below, so silence doesn't count
    // as success.
    const [first = -1, ...others] = await heard(page);
    expect(others).toEqual([]);
    expect(first).toBeGreaterThan(from);
  }).toPass();

test('a drama is watched with one thumb, through a cut, and goes on tomorrow where it stood', async ({
  page,
  service,
  request,
}) => {
  const device = ownDevice('drama');
  const found = await (await request.get(`${service}/p/video/search?current=1&size=1`)).text();
  // The id is cut out of the raw text and stays a string of digits, never passing through a
  // number.
  const drama = /"videoId":(\d+)/.exec(found)?.[1];
  await page.goto(`/drama/detail/${drama}?device=${device}`);
  await page.getByRole('button', { name: '播放', exact: true }).tap();
  const label = page.getByRole('heading', { name: /^第\d+集$/ });
  await expect(label).toHaveText('第1集');
  await soundsAlone(page, 0.5);

  const hand = await page.context().newCDPSession(page);
  // The thumb goes up by 500 pixels, which turns to the next episode.
  await drag(hand, [190, 600], [190, 100]);
  await expect(label).toHaveText('第2集');
  await soundsAlone(page, 0.5);

  const faults = `${service}/dev/devices/${device}/faults`;
  // The fault belongs to this device alone; the empty list further down takes it away again.
  await request.put(faults, { data: [{ kind: 'offline' }] });
  // Further than it has come: what it has would carry it over a short cut.
  const bar = await page.getByRole('slider').filter({ visible: true }).boundingBox();
  // Aims at 70 percent of the bar's length, 13 pixels below its upper edge. A bar at x = 16 that
  // is 358 wide would be tapped at 16 + 250.6 = 266.6.
  await page.touchscreen.tap((bar?.x ?? 0) + 0.7 * (bar?.width ?? 0), (bar?.y ?? 0) + 13);
  await expect(page.getByText('正在恢复播放...')).toBeVisible();
  await request.put(faults, { data: [] });
  await soundsAlone(page, 20);
  // On a busy machine the next episode may have begun, and this one would be over before the app ends.
  await page.getByRole('button', { name: '暂停' }).tap();
  // Read after the pause, when the episode can no longer change, so it is the one that the next
  // start has to show.
  const watched = (await label.textContent()) ?? '';

  // The app loads afresh for the same device. Sound beyond second 20 straight after playing shows
  // that it resumed and didn't begin again.
  await page.goto(`/drama/detail/${drama}?device=${device}`);
  await page.getByRole('button', { name: '播放', exact: true }).tap();
  await expect(label).toHaveText(watched);
  await soundsAlone(page, 20);

  await test.step('a guest who wants to say something signs in and writes', async () => {
    await page.getByRole('button', { name: '评论' }).tap();
    await page.getByRole('button', { name: '发信息...' }).tap();
    await page.getByRole('button', { name: '短信登录' }).tap();
    await typePassword(page, '13800138046');
    await page.getByRole('button', { name: '登录', exact: true }).tap();
    // After signing in, the guest is back at the comment with the cursor in the field, and needn't
    // tap it once more.
    await expect(page.getByRole('textbox', { name: '发信息...' })).toBeFocused();
  });
});

test('beside a live room in the small window, only the film is heard', async ({ page, service, request }) => {
  const device = ownDevice('drama-live');
  // Runs before any script of the page, so the app finds the replaced class when it makes its
  // first gain node. The list of nodes then lets the test read the loudness, which no element
  // shows.
  await page.addInitScript(() => {
    const gains: GainNode[] = [];
    // Keeps the browser's own class, which the replacement extends, since the global name is about
    // to be overwritten.
    const Node = GainNode;
    Object.assign(globalThis, {
      gains,
      GainNode: class extends Node {
        constructor(context: BaseAudioContext, options?: GainOptions) {
          super(context, options);
          gains.push(this);
        }
      },
    });
  });
  /** How loud the live room is. */
  const volume = () => page.evaluate('gains.at(-1).gain.value');
  await signIn(page, device, '13800138028', '/workshop/domain-views');
  // The home page beneath has cards, too, and the last one here leads nowhere.
  const card = page.getByText('TOP 1', { exact: true }).nth(-2);
  await expect(card).toBeVisible();
  await card.tap();
  await expect(page).toHaveURL(/live\/room/);
  await page.getByRole('button', { name: '更多' }).last().tap();
  await page.getByText('小窗播放').tap();
  await expect(page).toHaveURL(/domain-views/);
  await expect.poll(volume).toBe(1);

  const found = await (await request.get(`${service}/p/video/search?current=1&size=1`)).text();
  await followLink(page, service, device, `mv://drama/${/"videoId":(\d+)/.exec(found)?.[1]}`);
  await page.getByRole('button', { name: '播放', exact: true }).tap();
  await soundsAlone(page, 0.5);
  // Read once without polling: when the film is heard, the room must be silent already, not some
  // time later.
  expect(await volume()).toBe(0);
  await page.goBack();
  await expect.poll(volume).toBe(1);

  // A product's film is silent until somebody wants to hear it.
  const goods = await (await request.get(`${service}/search/page?current=1&size=252`)).text();
  // The pattern can't leave the quotation marks of the picture's address, so the id belongs to the
  // very product whose picture has 'film' in it.
  const filmed = /"prodId":(\d+),"pic":"[^"]*film/.exec(goods)?.[1];
  await followLink(page, service, device, `mv://product/${filmed}`);
  // Only turning the sound on silences the room; leaving the product gives the room its sound
  // back.
  await page.getByRole('button', { name: '声音' }).tap();
  await expect.poll(volume).toBe(0);
  await page.goBack();
  await expect.poll(volume).toBe(1);
});
