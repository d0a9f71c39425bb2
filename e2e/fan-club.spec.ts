/** Two phones in one room: one user joins the host's fan club over a line that loses answers, and the other one sees it. */
import { type APIRequestContext, expect, type Page } from '@playwright/test';
import { greeted, ownDevice, signIn, tapUntilShown, test } from './phone.ts';

const PRICE = 99;
const NAME = '路过人间';

/** A room that anybody may watch, and whose club the user hasn't joined. */
async function findRoom(request: APIRequestContext, service: string): Promise<string> {
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  for (const { id, kind } of rooms) {
    if (kind !== 'Free') continue;
    const members = await request.get(`${service}/p/live/fanClub/${id}/members?keyword=${encodeURI(NAME)}`);
    if ((await members.json()).data?.total !== 0) continue;
    // Others would talk until the chat's last lines are theirs.
    await request.put(`${service}/dev/rooms/${id}/activity`, { data: {} });
    return `/live/room/${id}`;
  }
  throw new Error('Everybody is in every club');
}

/** The way there begins with following the host. */
async function openClub(page: Page): Promise<void> {
  const club = page.getByRole('button', { name: '真爱团', exact: true });
  const follow = page.getByRole('button', { name: '关注', exact: true });
  await club.or(follow).first().waitFor();
  if (await follow.isVisible()) await follow.tap();
  await tapUntilShown(club, page.getByRole('tab', { name: /团成员\([1-9]/ }));
}

async function countIn(page: Page): Promise<number> {
  const label = await page.getByRole('tab', { name: /团成员/ }).textContent();
  return Number(/\d+/.exec(label ?? '')?.[0]);
}

/** By the sheet with the gifts, which closes again. */
async function diamondsOf(page: Page): Promise<number> {
  await page.getByRole('button', { name: '送礼物' }).tap();
  const balance = page.getByRole('button', { name: /^余额.*[1-9]/ });
  const label = await balance.getAttribute('aria-label');
  await page.mouse.click(100, 200);
  await expect(balance).toHaveCount(0);
  return Number(/\d+/.exec(label ?? '')?.[0]);
}

test('joining a fan club over a line that loses answers', async ({
  page,
  anotherPhone,
  request,
  service,
}) => {
  const device = ownDevice('club');
  const room = await findRoom(request, service);
  await signIn(page, device, '13800138001', room);
  const other = await anotherPhone();
  await Promise.all([greeted(other), signIn(other, ownDevice('club-other'), '13800138010', room)]);
  const diamonds = await diamondsOf(page);
  await openClub(other);
  await openClub(page);
  const members = await countIn(other);

  await request.put(`${service}/dev/devices/${device}/faults`, {
    data: [{ kind: 'lost', path: '/p/live/fanClub/join', server: 'api', ms: 0, times: 1, oneIn: 1 }],
  });
  await page.getByRole('radio', { name: /月卡/ }).tap();
  await page.getByRole('button', { name: '加入TA的真爱团' }).tap();
  await expect(page.getByRole('button', { name: '续费TA真爱团' })).toBeVisible();
  await expect.poll(() => countIn(other)).toBe(members + 1);
  await page.mouse.click(100, 100);
  await expect.poll(() => diamondsOf(page)).toBe(diamonds - PRICE);

  // The room is told once, and what the user says bears the club's badge.
  await other.mouse.click(100, 100);
  const chat = other.getByRole('log');
  await expect(chat.getByText(new RegExp(`恭喜.*${NAME}.*加入`))).toHaveCount(1);
  await page.getByPlaceholder(/说点什么/).fill('大家好');
  await page.keyboard.press('Enter');
  const said = chat.locator('div', { has: other.getByRole('img', { name: /^LV\d+ / }) });
  await expect(said.getByText('大家好').first()).toBeVisible();

  await test.step('who leaves on the club’s own page is no member for those in the room either', async () => {
    await page.goto(`/mine/fan-club/${room.split('/').at(-1)}?device=${device}`);
    await page.getByText('退出团').tap();
    await page.getByText('确认', { exact: true }).tap();
    await expect(page.getByText('已退出真爱团')).toBeVisible();
    await openClub(other);
    await expect.poll(() => countIn(other)).toBe(members);
  });
});
