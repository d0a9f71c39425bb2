/** Two phones in one room: what one gives, the other one sees, and the diamonds say the same. */
import { expect, type Page } from '@playwright/test';
import { hurryThroughStart, ownDevice, signIn, test } from './phone.ts';

const PRICE = 5;
const rose = (page: Page) => page.getByRole('button', { name: /^玫瑰/ });

/** How many the chat says that somebody has given. */
async function given(page: Page): Promise<number> {
  const lines = await page
    .getByRole('log')
    .getByText(/送出.*玫瑰/)
    .allTextContents();
  return lines.reduce((sum, line) => sum + Number(/X(\d+)$/.exec(line)?.[1] ?? 1), 0);
}

const diamonds = async (page: Page): Promise<number> => {
  const label = await page.getByRole('button', { name: /^余额/ }).getAttribute('aria-label');
  return Number(/\d+/.exec(label ?? '')?.[0]);
};

test('gifts over a line that loses answers', async ({ page, browser, request }) => {
  const device = ownDevice('gifts');
  await signIn(page, device, '13800138000', '/mine');
  const service = new URL(page.url()).origin.replace(/\d+$/, (port) => String(Number(port) + 1));
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  const room = `/live/room/${rooms.find(({ kind }) => kind === 'Free')?.id}`;
  await page.goto(`${room}?device=${device}`);
  const elsewhere = await browser.newContext();
  await hurryThroughStart(elsewhere);
  const other = await elsewhere.newPage();
  await signIn(other, ownDevice('gifts-other'), '13800138001', room);
  await other.getByRole('log').waitFor();

  await page.getByRole('button', { name: '送礼物' }).tap();
  await rose(page).tap();
  const before = await diamonds(page);
  await request.put(`${service}/dev/devices/${device}/faults`, {
    data: [{ kind: 'lost', path: '/p/gift/send', server: 'api', ms: 0, times: null, oneIn: 1 }],
  });
  await rose(page).tap();
  // Where it stood is the combo button, until nobody has tapped that for a while.
  await rose(page).tap();
  await expect.poll(() => given(page)).toBe(2);
  await expect.poll(() => given(other)).toBe(2);
  await expect.poll(() => diamonds(page)).toBe(before - 2 * PRICE);
  // The sheet may go while its combo runs.
  await rose(page).tap();
  await page.mouse.click(100, 100);
  await expect(rose(page)).toHaveCount(0);
  await expect.poll(() => given(other)).toBe(3);
  await expect(page.getByRole('button', { name: '送礼物' })).toBeVisible();
  await elsewhere.close();
});
