/** Chats between two phones, and the input that they stand on. */
import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, tapUntilShown, test } from './phone.ts';

const [ONE, OTHER] = ['13800138040', '13800138041'];
const field = (page: Page) => page.getByPlaceholder('发消息...');
const marks = (page: Page) => page.getByRole('button', { name: '发送失败，点击重试' });

/** Does something to a device from outside. */
async function set(page: Page, service: string, device: string, path: string, data: unknown): Promise<void> {
  const answer = await page.request.put(`${service}/dev/devices/${device}/${path}`, { data });
  expect(answer.ok()).toBe(true);
}

async function write(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await page.getByRole('button', { name: '发送', exact: true }).tap();
}

test('the emojis take the keyboard’s place without a jump, and write at the caret', async ({
  page,
  service,
}) => {
  const device = ownDevice('chat-input');
  await page.goto(`/workshop/catalogue?control=ChatInput&device=${device}`);
  // Set before the field is tapped, because the tap is what should bring the keyboard up.
  await set(page, service, device, 'switches/window.keyboard', true);
  // Measures the last child of the nearest wrapper that keeps the focus, the area below the input
  // that keyboard and emojis share. It gives undefined while there is no such wrapper.
  const bottom = () =>
    field(page).evaluate(
      (input) => input.closest('[data-keeps-focus]:not([data-editor])')?.lastElementChild?.clientHeight,
    );
  await field(page).tap();
  await expect.poll(bottom).toBe(300);
  await field(page).pressSequentially('晚安');
  // Puts the caret between the two characters, so an emoji written at the caret gives 晚😄安, and one
  // merely appended would give 晚安😄.
  await field(page).press('ArrowLeft');

  // The set stays in the page and the handle only points to it. The look repeats in each animation
  // frame, so heights are still being collected during the taps that follow.
  const heights = await page.evaluateHandle(() => {
    const seen = new Set<number>();
    const area = document.querySelector('textarea')?.closest('[data-keeps-focus]:not([data-editor])');
    const look = () => {
      seen.add(area?.lastElementChild?.clientHeight ?? 0);
      requestAnimationFrame(look);
    };
    look();
    return seen;
  });
  await page.getByRole('button', { name: '表情' }).first().tap();
  await page.getByRole('button', { name: '😄' }).first().tap();
  await expect(field(page)).toHaveValue('晚😄安');
  await expect(field(page)).toBeFocused();
  await expect(page.locator('.screen-keyboard.up')).toHaveCount(0);
  await page.getByRole('button', { name: '键盘' }).first().tap();
  await expect(page.locator('.screen-keyboard.up')).toHaveCount(1);
  // The keyboard tells its height at the end of its way.
  await page.waitForTimeout(400);
  // A single frame at another height, such as 0 between keyboard and emojis, would add a second
  // entry and fail here.
  expect(await heights.evaluate((seen) => [...seen])).toEqual([300]);
});

test('two phones chat, and what didn’t go out is sent again after a restart', async ({
  anotherPhone,
  service,
}) => {
  const phones = await Promise.all(
    [ONE, OTHER].map(async (mobile, at) => {
      const page = await anotherPhone();
      const device = ownDevice(`chat-${at}`);
      await signIn(page, device, mobile, '/message');
      // The list of chats is kept under its owner's name as soon as it is there.
      const found = await page.waitForFunction(
        () =>
          Object.keys(localStorage)
            .join()
            .match(/private_chat_sessions:v1:u_(\d+)/)?.[1],
      );
      // The digits caught from the storage key: a key ending in private_chat_sessions:v1:u_42
      // gives 42. Each phone needs the other's id to open the chat.
      const id = await found.jsonValue();
      return { page, device, id };
    }),
  );
  // To the type checker the mapped array may have any length; the cast says that both phones are
  // there.
  const [one, other] = phones as [(typeof phones)[0], (typeof phones)[0]];
  await one.page.goto(`/private_chat?device=${one.device}&target-user-id=${other.id}`);
  await other.page.goto(`/private_chat?device=${other.device}&target-user-id=${one.id}`);
  await write(one.page, 'ok');
  // By key: a tap this soon would be half of a double one.
  await field(one.page).fill('ok');
  await one.page.getByRole('button', { name: '发送', exact: true }).press('Enter');
  // The same text sent twice must arrive as two messages and not be taken for a repeat of one.
  await expect(other.page.getByText('ok', { exact: true })).toHaveCount(2);
  await write(other.page, '收到');
  await expect(one.page.getByText('收到')).toBeVisible();

  const pictures = other.page.locator('[data-location*=private_chat] img');
  const before = await pictures.count();
  // Granted beforehand, so that no permission prompt stands in the way of the camera.
  await one.page.context().grantPermissions(['camera']);
  const camera = one.page.getByText('拍照', { exact: true });
  await tapUntilShown(one.page.getByRole('button', { name: '更多' }).last(), camera);
  await camera.tap();
  await one.page.locator('.camera-app .shutter').tap();
  // The photo is sent only after it has been confirmed here. With 5 images before, the other phone
  // must then show at least 7.
  await one.page.getByRole('button', { name: '使用照片' }).tap();
  // The photo, and who sent it.
  await expect.poll(() => pictures.count()).toBeGreaterThan(before + 1);

  // Only this phone goes offline; the other stays connected and can later show what arrives.
  await set(one.page, service, one.device, 'network-state', 'deviceOffline');
  await write(one.page, '没有网络');
  // The mark has to be there before the reload, or the page could be gone before the message has
  // failed.
  await expect(marks(one.page)).toHaveCount(1);
  // Whatever lived only in the page's memory is lost here, so the message can be sent again only
  // if it was kept elsewhere.
  await one.page.reload();
  await expect(one.page.getByText('收到')).toBeVisible();
  await set(one.page, service, one.device, 'network-state', 'connected');
  await marks(one.page).tap();
  await one.page.getByRole('button', { name: '确认', exact: true }).tap();
  // Exactly one: sending again must neither lose the message nor deliver it twice.
  await expect(other.page.getByText('没有网络')).toHaveCount(1);
  await expect(marks(one.page)).toHaveCount(0);
});
