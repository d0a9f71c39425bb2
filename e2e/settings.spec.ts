/*
 * Walks through what a user changes about their accounts: a password, a deletion, profile details,
 * and which account the phone uses. Several accounts are signed in on one device, one after the
 * other, and picked from the list at account-switching. The later tests slow down or hold back
 * answers of the service, act in the meantime, and then check that the late answer doesn't undo or
 * override what the user did. Listeners for an answer are set up before the step that lets it
 * come, or it could be missed.
 */
import { expect } from '@playwright/test';
import { codeSentTo, holdBack, ownDevice, signIn, solveCaptcha, tapUntilShown, test } from './phone.ts';

const [FIRST, SECOND] = ['13800138018', '13800138019'] as const;

test('a password, a second account, and the first one deleted: neither sees the other, and nothing is left', async ({
  page,
  service,
}) => {
  const device = ownDevice('settings');
  // Matches that are in the document but not displayed are dropped; with two matches a tap would
  // fail. `row` differs in that its name need not be exact, since a row's name can hold its value
  // as well.
  const button = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true });
  const row = (name: string) => page.getByRole('button', { name }).filter({ visible: true });
  const keysWith = (text: string) =>
    page.evaluate((part) => Object.keys(localStorage).filter((key) => key.includes(part)), text);

  await signIn(page, device, FIRST, '/mine/account-and-security');
  await row('登录密码').tap();
  await page.getByPlaceholder('请输入密码').fill('New1pass!');
  await page.getByPlaceholder('请再次输入密码').fill('New1pass!');
  await button('获取验证码').tap();
  await solveCaptcha(page, service, device);
  await page.getByRole('textbox', { name: '验证码' }).fill(await codeSentTo(page, service, FIRST));
  await button('确定').tap();
  await expect(page.getByText('设置密码成功')).toBeVisible();
  await expect(page).toHaveURL(/\/\?device/);
  // The account's id is read from the end of a storage key: `login_password_configured_42` gives
  // `42`. Without such a key the id would be empty, and the check below stops the test, because an
  // empty text is part of every key.
  const [flag = ''] = await keysWith('login_password_configured_');
  const firstId = flag.split('_').at(-1) as string;
  expect(firstId).toMatch(/^\w+$/);

  await signIn(page, device, SECOND, '/mine/account-and-security');
  await expect(row('登录密码')).toContainText('未设置');
  await page.goto(`/mine/account-switching?device=${device}`);
  const accounts = page.getByText('墨凡号：');
  await expect(accounts).toHaveCount(2);
  // The last entry has to be the first account: its password row says 已设置 afterwards, while the
  // second account's said 未设置.
  await accounts.last().tap();
  await expect(page).toHaveURL(/\/\?device/);

  await page.goto(`/mine/account-and-security?device=${device}`);
  await expect(row('登录密码')).toContainText('已设置');
  await row('注销账号').tap();
  await page.getByRole('checkbox').tap();
  await button('申请注销').tap();
  await tapUntilShown(
    button('一键填入验证码'),
    page.getByRole('button', { name: '下一步', exact: true, disabled: false }),
  );
  await button('下一步').tap();
  await button('确认注销').tap();
  // The dialog repeats the words of the button that opened it, so the search is confined to the
  // dialog.
  await page.getByRole('dialog').getByText('确认注销', { exact: true }).tap();
  await expect(page).toHaveURL(/account-switching/);
  await expect(accounts).toHaveCount(1);
  // Polled, as the clearing may end after the page has changed. Any key with the id in it counts,
  // wherever it stands.
  await expect.poll(() => keysWith(firstId)).toEqual([]);
});

test('what is chosen for the profile shows at once, and the next row opens before the service has answered', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('edit-profile');
  await signIn(page, device, '13800138044', '/mine/edit-profile');
  const path = '/p/user/setUserInfo';
  const meet = (...faults: object[]) =>
    request.put(`${service}/dev/devices/${device}/faults`, { data: faults });
  const signature = page.getByRole('button', { name: '个性签名' });
  const words = page.getByRole('dialog').getByPlaceholder('请填写');
  // What was refused isn't offered once newer words have been taken.
  await meet({ kind: 'slow', path, ms: 2000, times: 1 }, { kind: '503', path, times: 1 });
  // Listens before the first save, so an early answer isn't missed, and passes over a refused one
  // because of `ok()`.
  const taken = page.waitForResponse((answer) => answer.url().includes(path) && answer.ok());
  for (const text of ['早睡', '早起']) {
    await signature.tap();
    await words.fill(text);
    await page.getByRole('dialog').getByText('确认', { exact: true }).tap();
    await expect(words).toHaveCount(0);
  }
  await taken;
  await signature.tap();
  await expect(words).toHaveValue('早起');
  await page.getByRole('dialog').getByText('取消', { exact: true }).tap();

  // Ten minutes: whatever shows from here on can't have waited for the answer.
  await meet({ kind: 'slow', path, ms: 600_000 });
  const gender = page.getByRole('button', { name: '性别' });
  // The opposite of the present value is chosen, so that the old text can't satisfy the check,
  // whatever an earlier run has left.
  const other = (await gender.textContent())?.includes('女') ? '男' : '女';
  await gender.tap();
  await page.getByRole('dialog').getByText(other, { exact: true }).tap();
  await expect(gender).toContainText(other);
  await signature.tap();
  await expect(words).toBeVisible();
});

test('whoever begins to sign somebody else in while the account is being changed goes on with that', async ({
  page,
}) => {
  const device = ownDevice('change-account');
  await signIn(page, device, '13800138047', '/mine/account-switching');
  await signIn(page, device, '13800138048', '/mine/account-switching');
  // The change of account hangs at this request until `goOn` is called. In between the user
  // reaches the login form and types a number, which the finished change must leave alone.
  const goOn = await holdBack(page, /device-sessions\/refresh/);
  await page.getByText('墨凡号：').last().tap();
  await page.getByText('添加或登录新账号').tap();
  await page.getByRole('button', { name: '短信登录' }).tap();
  const mobile = page.getByPlaceholder('请输入手机号');
  await mobile.fill('13800138049');
  // What the other account may do is asked for once the phone has changed to it.
  const isChanged = page.waitForResponse(/getUserRight/);
  goOn();
  await isChanged;
  await expect(page).toHaveURL(/login/);
  await expect(mobile).toHaveValue('13800138049');
});

test('whoever chooses another account while the phone still changes to one isn’t led home as if it had been done', async ({
  page,
}) => {
  const device = ownDevice('change-twice');
  // With three accounts in the list, `last()` and `nth(1)` are different ones, so the second
  // choice really competes with the first, which is still held back.
  for (const mobile of ['13800138047', '13800138048', '13800138049'])
    await signIn(page, device, mobile, '/mine/settings');
  const goOn = await holdBack(page, /device-sessions\/refresh/);
  const accounts = page.getByText('墨凡号：');
  const open = page.getByText('切换账号');
  await open.tap();
  await accounts.last().tap();
  await page.goBack();
  await expect(accounts).toHaveCount(0);
  await open.tap();
  await accounts.nth(1).tap();
  const isChanged = page.waitForResponse(/userInfo/);
  goOn();
  await isChanged;
  await expect(page).toHaveURL(/account-switching/);
});
