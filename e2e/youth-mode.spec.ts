/*
 * Locks the app with a guardian's code in one tab, watches a second tab follow, and then tries to
 * get out by going back and by the address of another page. In between the sessions are expired,
 * so the lock has to hold without a valid sign-in. A wrong code is refused before the right one
 * opens the app, and the settings then show the mode as off.
 */
import { expect, type Locator, type Page } from '@playwright/test';
import { ownDevice, signIn, tapUntilShown, test } from './phone.ts';

/** And goes on, to where `next` is in sight. */
const typeDigits = async (page: Page, title: string, digits: string, next: Locator) => {
  await page.getByRole('textbox', { name: title }).fill(digits);
  // The button goes by either name, and more than one may be in the document: hidden ones are
  // dropped, and of the rest the last is taken.
  const button = page.getByRole('button', { name: /^(下一步|确认)$/ }).filter({ visible: true });
  await tapUntilShown(button.last(), next);
};

test('a locked phone shows lessons and nothing else until the guardian opens it, signed in or not', async ({
  page,
  context,
  service,
}) => {
  const device = ownDevice('youth-mode');
  // One lesson may still be leaving while the next comes.
  const exit = page.getByText('退出青少年模式').last();
  await signIn(page, device, '13800138028', '/mine/youth-mode');
  // Opened before the lock and not reloaded, so the lesson it shows later can come only from what
  // the first tab did.
  const secondTab = await context.newPage();
  await secondTab.goto(`/mine/settings?device=${device}`);
  await expect(secondTab.getByText('账号与安全')).toBeVisible();

  await page.getByRole('button', { name: '开启青少年模式' }).tap();
  await typeDigits(page, '设置监护密码', '1234', page.getByRole('textbox', { name: '确认监护密码' }));
  await typeDigits(page, '确认监护密码', '1234', exit);
  await expect(exit).toBeVisible();
  await expect(secondTab.getByText('退出青少年模式')).toBeVisible();
  await secondTab.close();

  // Nothing of the app lies behind it.
  await page.goBack();
  await expect(exit).toHaveCount(0);
  await expect(page.getByRole('button')).toHaveCount(0);
  for (const what of ['access', 'refresh'])
    await page.request.post(`${service}/dev/devices/${device}/sessions/expire`, { data: { what } });
  await page.goto(`/mine/wallet?device=${device}`);
  await expect(exit).toBeVisible();
  await expect(page).toHaveURL(/education\/player\/default/);

  await tapUntilShown(exit, page.getByRole('textbox', { name: '输入监护密码' }));
  await typeDigits(page, '输入监护密码', '4321', page.getByText('监护密码错误，请重试'));
  await typeDigits(page, '输入监护密码', '1234', page.getByRole('tab', { name: '首页' }));
  await expect(page).toHaveURL(/\/\?device/);
  await page.goto(`/mine/settings?device=${device}`);
  await expect(page.getByRole('button', { name: '青少年模式' })).toContainText('未开启');
});
