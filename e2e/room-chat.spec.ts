/** A busy room's chat in Chromium: it follows the newest line, and stands still while somebody reads back. */
import { expect, type Page } from '@playwright/test';
import { drag } from './fingers.ts';
import { ownDevice, signIn, test } from './phone.ts';

/** The rows in sight, and how far down the page the first of them stands. */
const seen = (page: Page) =>
  page.getByRole('log').evaluate((chat) => {
    const { top, bottom } = chat.getBoundingClientRect();
    const rows = [...(chat.firstElementChild?.firstElementChild?.children ?? [])];
    const inSight = rows.filter((row) => {
      const box = row.getBoundingClientRect();
      return box.bottom > top + 2 && box.top < bottom - 2;
    });
    const from = Math.round(inSight[0]?.getBoundingClientRect().top ?? 0);
    return { from, texts: inSight.map((row) => row.textContent), all: rows.length };
  });

test('reading back in a busy room', async ({ page, request }) => {
  const device = ownDevice('room-chat');
  await signIn(page, device, '13800138000', '/mine');
  const service = new URL(page.url()).origin.replace(/\d+$/, (port) => String(Number(port) + 1));
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  const room = rooms.filter(({ kind }) => kind === 'Free').at(-1);
  const talk = (texts: number) =>
    request.put(`${service}/dev/rooms/${room?.id}/activity`, { data: { texts, senders: 300 } });
  await page.goto(`/live/room/${room?.id}?device=${device}`);
  await talk(30);
  await expect.poll(async () => (await seen(page)).all).toBe(16);

  const hand = await page.context().newCDPSession(page);
  const { x = 0, y = 0, height = 0 } = (await page.getByRole('log').boundingBox()) ?? {};
  await drag(hand, [x + 80, y + 20], [x + 80, y + height - 10]);
  await expect.poll(async () => (await seen(page)).all).toBeGreaterThan(40);
  // What the finger has set going comes to rest.
  let rest = await seen(page);
  const isStill = async () => {
    const before = rest.from;
    rest = await seen(page);
    return rest.from === before;
  };
  await expect.poll(isStill).toBe(true);
  const { from, texts } = rest;
  await page.waitForTimeout(3000);
  expect(await seen(page)).toMatchObject({ from, texts });

  await page.getByRole('log').evaluate((chat) => chat.scrollTo({ top: 0 }));
  await expect.poll(async () => (await seen(page)).all).toBe(16);
  const newest = (await seen(page)).texts.at(-1);
  await expect.poll(async () => (await seen(page)).texts.at(-1)).not.toBe(newest);
  await talk(0);
});
