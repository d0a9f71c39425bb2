import { expect, type Page } from '@playwright/test';
import { ownDevice, signIn, tapUntilGone, test } from './phone.ts';

const typeDigits = async (page: Page, title: string, digits: string) => {
  const cells = page.getByRole('textbox', { name: title });
  await cells.fill(digits);
  const next = page.getByRole('button', { name: /^(下一步|确认)$/ }).filter({ visible: true });
  // The page beneath is in sight until this one has come.
  await tapUntilGone(next.last(), cells);
};

test('a locked phone shows lessons and nothing else until the guardian opens it, signed in or not', async ({
  page,
  context,
  service,
}) => {
  const device = ownDevice('youth-mode');
  const exit = page.getByText('退出青少年模式');
  await signIn(page, device, '13800138028', '/mine/youth-mode');
  const secondTab = await context.newPage();
  await secondTab.goto(`/mine/settings?device=${device}`);
  await expect(secondTab.getByText('账号与安全')).toBeVisible();

  await page.getByRole('button', { name: '开启青少年模式' }).tap();
  await typeDigits(page, '设置监护密码', '1234');
  await typeDigits(page, '确认监护密码', '1234');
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

  await exit.tap();
  await typeDigits(page, '输入监护密码', '4321');
  await expect(page.getByText('监护密码错误，请重试')).toBeVisible();
  await typeDigits(page, '输入监护密码', '1234');
  await expect(page).toHaveURL(/\/\?device/);
  await page.goto(`/mine/settings?device=${device}`);
  await expect(page.getByRole('button', { name: '青少年模式' })).toContainText('未开启');
});
