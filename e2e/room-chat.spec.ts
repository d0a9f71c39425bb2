/**
 * A room's chat in Chromium: it follows the newest line and stands still while somebody reads back; and what they write,
 * composed in Chinese, to somebody, and while they may not.
 */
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

test('reading back in a busy room, and writing there', async ({ page, request, service }) => {
  const device = ownDevice('room-chat');
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  const room = rooms.filter(({ kind }) => kind === 'Free').at(-1);
  const talk = (texts: number, arrivals = 0) =>
    request.put(`${service}/dev/rooms/${room?.id}/activity`, { data: { texts, arrivals, senders: 300 } });
  await signIn(page, device, '13800138005', `/live/room/${room?.id}`);
  const hand = await page.context().newCDPSession(page);

  await test.step('it stands still while somebody reads back, and follows again', async () => {
    await talk(30);
    await expect.poll(async () => (await seen(page)).all).toBe(16);

    const { x = 0, y = 0, width = 0, height = 0 } = (await page.getByRole('log').boundingBox()) ?? {};
    // Beside the names: a busy machine lets the finger rest there for so long that it would speak to somebody.
    const edge = x + width - 8;
    await drag(hand, [edge, y + 20], [edge, y + height - 10]);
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
    // Whoever comes in is announced beneath the lines, and takes some of their room.
    await talk(30, 1);
    await expect(page.getByText('进入了直播间').last()).toBeVisible();
    await page.waitForTimeout(3000);
    const { from: now, texts: left } = await seen(page);
    expect(left[0]).toBe(texts[0]);
    expect(Math.abs(now - from)).toBeLessThan(2);

    await page.getByRole('log').evaluate((chat) => chat.scrollTo({ top: 0 }));
    await expect.poll(async () => (await seen(page)).all).toBe(16);
    const newest = (await seen(page)).texts.at(-1);
    await expect.poll(async () => (await seen(page)).texts.at(-1)).not.toBe(newest);
    await talk(0);
  });

  const input = page.getByPlaceholder('说点什么...');
  const send = page.getByRole('button', { name: '发送', exact: true });
  const chat = page.getByRole('log');

  await test.step('nothing is cut while an input method composes', async () => {
    const start = '好'.repeat(48);
    await input.tap();
    await page.keyboard.insertText(start);
    const composing = { text: 'ting ge', selectionStart: 7, selectionEnd: 7 };
    await hand.send('Input.imeSetComposition', composing);
    await expect(input).toHaveValue(`${start}ting ge`);
    await hand.send('Input.insertText', { text: '听歌吧' });
    await expect(input).toHaveValue(`${start}听歌`);
    await expect(page.getByText('最多输入50个字')).toBeVisible();
    await page.keyboard.press('Enter');
    await expect(chat.getByText(`${start}听歌`).last()).toBeVisible();
    await expect(input).toHaveValue('');
  });

  await test.step('even the first emoji that somebody uses stays under the finger', async () => {
    await page.getByRole('button', { name: '表情' }).tap();
    const emoji = page.getByRole('button', { name: '🙃' });
    await emoji.tap({ trial: true });
    const { x = 0, y = 0 } = (await emoji.boundingBox()) ?? {};
    for (let times = 0; times < 3; times++) await page.touchscreen.tap(x + 9, y + 9);
    await expect(input).toHaveValue('🙃🙃🙃');
    await input.fill('');
  });

  await test.step('a mention comes from a card, and goes as a whole', async () => {
    await page.getByRole('button', { name: /的资料卡$/ }).tap();
    await page.getByRole('button', { name: '@Ta' }).tap();
    await expect(input).toHaveValue(/^@.+\u200b $/);
    await expect(input).toBeFocused();
    await page.keyboard.press('Backspace');
    await expect(input).toHaveValue('');
  });

  await test.step('whoever is muted keeps what they have written', async () => {
    await request.post(`${service}/dev/devices/${device}/live/mute`);
    // Until the phone has heard of it, what is written still goes out.
    await expect(async () => {
      if ((await input.inputValue()) === '') await input.fill('我还能说话吗');
      await send.tap({ timeout: 10_000 });
      await expect(page.getByText('本场直播禁言中')).toBeVisible({ timeout: 2000 });
    }).toPass();
    await expect(input).toHaveValue('我还能说话吗');
  });
});
