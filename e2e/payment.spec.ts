/** Paying on real pages: the payment apps come up over the app, and the money is the service's word. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

test('diamonds and an order are paid once, whatever the payment apps say and when', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('payment');
  await signIn(page, device, '13800138011', '/workshop/money');
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  // The name must be the whole text of something inside the button, not of the button itself,
  // whose text also holds the value.
  const row = (name: string) =>
    page.getByRole('button').filter({ has: page.getByText(name, { exact: true }) });
  // Takes the label off the row's text, so 钻石70 gives 70. It reads once and doesn't wait for a
  // change.
  const diamonds = async () => Number((await row('钻石').textContent())?.replace('钻石', ''));
  const set = async (name: string, value: unknown) => {
    const at = `${service}/dev/devices/${device}/switches/${name}`;
    expect((await request.put(at, { data: JSON.stringify(value) })).ok()).toBe(true);
  };
  // diamonds() doesn't retry, so figures have to be on the page before the first reading.
  await expect(row('余额')).toHaveText(/\d/);

  await test.step('diamonds are there once they are paid, even when the page is loaded anew meanwhile', async () => {
    const before = await diamonds();
    await row('钻石').tap();
    // An impatient finger starts nothing twice.
    await button('支付6元').evaluate((pay: HTMLElement) => {
      pay.click();
      pay.click();
    });
    await button('同意并充值').tap();
    // There, back is the payment app's.
    await expect(button('取消支付')).toBeVisible();
    // The cancel button is tapped after going back, which works only if back has left the payment
    // app open.
    await page.goBack();
    await button('取消支付').tap();
    await expect(page.getByText('已取消支付')).toBeVisible();
    // So are the keys, for whoever has no other way to tap.
    await button('支付6元').press('Enter');
    await expect(button('支付 ¥6.00')).toBeVisible();
    await page.keyboard.press('Tab');
    await expect(button('支付 ¥6.00')).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(page.getByText('充值成功')).toBeVisible();
    // The cancelled try adds nothing and the paid one adds 60: 10 diamonds become 70.
    await expect(row('钻石')).toHaveText(`钻石${before + 60}`);

    await set('payment.word', 'reload');
    await row('钻石').tap();
    await button('支付6元').tap();
    await button('同意并充值').tap();
    await button('支付 ¥6.00').tap();
    await expect(row('订单')).toHaveText('订单下一单');
    // The whole block is repeated, with a fresh tap on the balance before each reading, until the
    // second purchase has arrived: 10 at the start, 130 now.
    await expect(async () => {
      await row('余额').tap();
      expect(await diamonds()).toBe(before + 120);
    }).toPass();
  });

  await test.step('an order is paid from the balance with the right password, and by an app that never says so', async () => {
    await set('developer.mode', true);
    await row('订单').tap();
    await page.getByText('余额支付').tap();
    await button(/^付款/).tap();
    const sheet = page.getByRole('dialog', { name: '输入支付密码' });
    const field = sheet.getByRole('textbox', { name: '输入支付密码' });
    await expect(field).toBeFocused();
    await page.keyboard.type('111111');
    await expect(page.getByText('支付密码错误，还可以输入4次')).toBeVisible();
    await expect(field).toBeFocused();
    // The last six digits of the mobile number, as with the login password. The field has kept its
    // focus after the wrong try, so typing goes on without another tap.
    await page.keyboard.type('138011');
    await expect(sheet).toBeHidden();
    await expect(row('订单')).toHaveText(/已付款/);

    await set('payment.word', 'never');
    await row('订单').tap();
    // The row still said 已付款 from the order before. Waiting for 待付款 makes sure that the last check
    // is about the new order.
    await expect(row('订单')).toHaveText(/待付款/);
    await page.getByText('支付宝').tap();
    await button(/^付款/).tap();
    await button(/^支付 ¥/).tap();
    await expect(button('付款 alreadyPaid')).toBeVisible();
    await expect(row('订单')).toHaveText(/已付款/);
  });
});
