/** From an anchor's income to the bank, with what the operators do in between. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('income becomes diamonds on every phone, and money in the bank once, though an answer is lost', async ({
  page,
  anotherPhone,
  request,
  service,
}) => {
  const device = ownDevice('income');
  // An anchor whose room is dark: nobody gives them anything meanwhile.
  await signIn(page, device, '13800138017', '/mine/anchor-center');
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  const income = page.getByText('可提现金额(元)').locator('xpath=preceding-sibling::*');
  const yuan = async () => Number(await income.textContent());
  await expect(income).toHaveText(/\d/);
  const before = await yuan();
  const cents = (amount: number) => String(Math.round(amount * 100) / 100);

  await test.step('diamonds are there at once, also in the wallet of another phone', async () => {
    const other = await anotherPhone();
    await signIn(other, ownDevice('income-2'), '13800138017', '/mine/wallet');
    const shown = other.getByText('当前钻石余额').locator('xpath=following-sibling::*');
    await expect(shown).toHaveText(/\d/);
    const diamonds = async () => Number((await shown.textContent())?.replaceAll(',', ''));
    const had = await diamonds();

    await button('兑换钻石').tap();
    await page.getByRole('textbox').fill('12');
    await expect(page.getByText('120', { exact: true })).toBeVisible();
    await button('确认兑换').tap();
    await expect(page.getByText('充值钻石成功')).toBeVisible();
    await expect(income).toHaveText(cents(before - 12));
    await expect.poll(diamonds).toBe(had + 120);
  });

  await test.step('a withdrawal whose answer is lost is there once', async () => {
    await button('我要提现').tap();
    await button('确认申请提现').tap();
    await button('同意并提现').tap();
    await expect(page.getByText('请您上传发票证明')).toBeVisible();
    await page.getByRole('textbox').fill('200.5');
    await button('上传发票证明').tap();
    const chooser = page.waitForEvent('filechooser');
    await page.getByText('从文件选择').tap();
    const invoice = { name: '发票.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
    await (await chooser).setFiles(invoice);
    await expect(page.getByText('发票.pdf')).toBeVisible();

    const fault = { path: '/p/app/asset/withdraw/submit', kind: 'lost', times: 1 };
    const faults = `${service}/dev/devices/${device}/faults`;
    expect((await request.post(faults, { data: fault })).ok()).toBe(true);
    await button('确认申请提现').tap();
    await expect(page.getByText('提现申请提交成功')).toBeVisible();
    await expect(income).toHaveText(cents(before - 212.5));
  });

  await test.step('its road can be followed until it has arrived', async () => {
    const operate = async (act: string) =>
      expect((await request.post(`${service}/dev/withdrawals/${act}`)).ok()).toBe(true);
    await button('提现记录').tap();
    const order = page.getByText('-200.5');
    await expect(order).toHaveCount(1);
    await order.tap();
    await expect(page.getByText('审核中', { exact: true }).last()).toBeVisible();
    await operate('pay-out');
    await page.goBack();
    await order.tap();
    await expect(page.getByText('提现成功').last()).toBeVisible();
    await expect(page.getByText('¥200.5', { exact: true })).toBeVisible();
  });
});
