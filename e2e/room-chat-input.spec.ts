/** What somebody writes in a live room: composed in Chinese, to somebody, and while they may not. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('writing in a room', async ({ page, context, request }) => {
  const device = ownDevice('room-chat-input');
  await signIn(page, device, '13800138005', '/mine');
  // The service listens one port above the page: an origin ending in `:5000` gives `:5001`. This
  // needs the page to be open already, which `signIn` has seen to.
  const service = new URL(page.url()).origin.replace(/\d+$/, (port) => String(Number(port) + 1));
  const rooms: { id: string; kind: string }[] = await (await request.get(`${service}/dev/rooms`)).json();
  await page.goto(`/live/room/${rooms.find(({ kind }) => kind === 'Free')?.id}?device=${device}`);
  const input = page.getByPlaceholder('说点什么...');
  const send = page.getByRole('button', { name: '发送', exact: true });
  const chat = page.getByRole('log');

  await test.step('nothing is cut while an input method composes', async () => {
    // 48 characters and the 7 of `ting ge` make 55, beyond the limit of 50, and must stay while
    // they are only composed. Once 听歌吧 is committed there are 51, so the last character goes and
    // 听歌 remains.
    const start = '好'.repeat(48);
    await input.tap();
    await page.keyboard.insertText(start);
    const hand = await context.newCDPSession(page);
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

  await test.step('a mention comes from a card, and goes as a whole', async () => {
    await page.getByRole('button', { name: /的资料卡$/ }).tap();
    await page.getByRole('button', { name: '@Ta' }).tap();
    // A zero-width space stands before the ordinary one at the end of the mention. A single
    // Backspace has to take all of it, not just that last space.
    await expect(input).toHaveValue(/^@.+\u200b $/);
    await expect(input).toBeFocused();
    await page.keyboard.press('Backspace');
    await expect(input).toHaveValue('');
  });

  await test.step('whoever is muted keeps what they have written', async () => {
    await request.post(`${service}/dev/devices/${device}/live/mute`);
    // Until the phone has heard of it, what is written still goes out.
    await expect(async () => {
      // A message that still went out has emptied the field, so it is filled again for the next
      // attempt. Once the mute is known the text stays, and the check after the loop finds it.
      if ((await input.inputValue()) === '') await input.fill('我还能说话吗');
      await send.tap({ timeout: 2000 });
      await expect(page.getByText('本场直播禁言中')).toBeVisible({ timeout: 2000 });
    }).toPass();
    await expect(input).toHaveValue('我还能说话吗');
  });
});
