/** Two phones in one room: what one gives, the other one sees, and the diamonds say the same. */
import { expect, type Page } from '@playwright/test';
import { drag, touch } from './fingers.ts';
import { diamondsShown, givenInChat } from './gifts-shown.ts';
import { greeted, ownDevice, signIn, test } from './phone.ts';

const PRICE = 5;
const rose = (page: Page) => page.getByRole('button', { name: /^玫瑰/ });
/** By a key: after a gift that was taken back at once, a tap would be half of a double one, and count for nothing. */
const giveAgain = (page: Page) => rose(page).press('Enter');

test('gifts over a line that loses answers', async ({ page, anotherPhone, request, service }) => {
  const device = ownDevice('gifts');
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  // In the hottest one others talk, who come from other tests.
  const id = rooms.filter(({ kind }) => kind === 'Free')[4]?.id;
  const room = `/live/room/${id}`;
  // Others would give roses too, and talk until the chat's last lines are theirs.
  await request.put(`${service}/dev/rooms/${id}/activity`, { data: {} });
  await signIn(page, device, '13800138000', room);
  const other = await anotherPhone();
  await Promise.all([greeted(other), signIn(other, ownDevice('gifts-other'), '13800138008', room)]);

  await page.getByRole('button', { name: '送礼物' }).tap();
  await rose(page).tap();
  const before = await diamondsShown(page);
  const loseAnswers = (kind: 'cut' | 'lost', times: number | null) =>
    request.put(`${service}/dev/devices/${device}/faults`, {
      data: [{ kind, path: '/p/gift/send', server: 'api', ms: 0, times, oneIn: 1 }],
    });
  // The browser asks again by itself.
  await loseAnswers('cut', 1);
  await rose(page).tap();
  await expect.poll(() => givenInChat(other, '玫瑰')).toBe(1);
  await expect.poll(() => diamondsShown(page)).toBe(before - PRICE);
  await loseAnswers('lost', null);
  await rose(page).tap();
  await expect.poll(() => givenInChat(other, '玫瑰')).toBe(2);
  await expect.poll(() => diamondsShown(page)).toBe(before - 2 * PRICE);
  // Where it stood is the combo button, until nobody has tapped that for a while.
  await giveAgain(page);
  await expect.poll(() => givenInChat(other, '玫瑰')).toBe(3);
  await expect.poll(() => diamondsShown(page)).toBe(before - 3 * PRICE);
  // The sheet may go while its combo runs.
  await giveAgain(page);
  await page.mouse.click(100, 100);
  await expect(rose(page)).toHaveCount(0);
  await expect.poll(() => givenInChat(other, '玫瑰')).toBe(4);
  await expect.poll(() => givenInChat(page, '玫瑰')).toBe(4);
  await expect(page.getByRole('button', { name: '送礼物' })).toBeVisible();
});

test('the combo button gives no more than a key or a finger means', async ({ page, request, service }) => {
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  const id = rooms.filter(({ kind }) => kind === 'Free')[5]?.id;
  await signIn(page, ownDevice('gifts-held'), '13800138020', `/live/room/${id}`);
  const hand = await page.context().newCDPSession(page);
  await page.getByRole('button', { name: '送礼物' }).tap();
  const combo = page.getByRole('button', { name: '连击' });
  const heart = page.getByRole('button', { name: /^小心心/, pressed: true });
  await expect.poll(() => diamondsShown(page)).toBeGreaterThan(0);
  const before = await diamondsShown(page);
  const { x = 0, y = 0, width = 0, height = 0 } = (await heart.boundingBox()) ?? {};

  // A key that is held comes again and again, from the second time on to the combo button.
  await heart.focus();
  for (let times = 0; times < 4; times++) await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  await expect(combo).toHaveCount(0);
  await expect.poll(() => diamondsShown(page)).toBe(before - 1);

  // A finger slips off the edge: one more, and nothing of what lies beside it.
  await heart.press('Enter');
  const button = await combo.boundingBox();
  const edge = (button?.x ?? 0) + (button?.width ?? 0);
  await touch(hand, 'touchStart', [edge - 4, y + height / 2]);
  await touch(hand, 'touchMove', [edge + 10, y + height / 2]);
  await touch(hand, 'touchEnd');
  await expect(combo).toHaveCount(0);
  await expect.poll(() => diamondsShown(page)).toBe(before - 3);

  // A finger strays as if it pulled the sheet, and lifts. The combo waits for the next one, and is over.
  await heart.press('Enter');
  await drag(hand, [x + width / 2, y + height / 2], [x + width / 2, y + height / 2 + 60]);
  await expect(combo).toHaveCount(0);
});
