/** From the cart to a paid order, over a line that loses the answer that matters. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

// The cart, the address and the order are one path: the product and the price noted on the way are
// compared with what is ordered at the end.
test('what is tapped is ordered once, at the price on the button, to the address that is shown', async ({
  page,
}) => {
  // Each has something in the cart, and nobody else buys it.
  const buyer = ['13800138022', '13800138027'][test.info().repeatEachIndex] ?? '';
  await signIn(page, ownDevice('checkout'), buyer, '/mall_shop/cart');
  const button = (name: string | RegExp) => page.getByRole('button', { name });
  // The first checkbox whose name contains a space. Its full name then serves to find the same
  // product in the cart and among the orders.
  const chosen = page.getByRole('checkbox', { name: / / }).first();
  const product = (await chosen.getAttribute('aria-label')) ?? '';
  // A tap toggles, so a product that is already chosen must not be tapped.
  if (!(await chosen.isChecked())) await chosen.tap();

  await test.step('a quick finger is counted, in the cart and in the order', async () => {
    const box = page.getByRole('checkbox', { name: product });
    // Of the nested elements around the checkbox, the last in document order is the innermost,
    // which keeps other products' fields out.
    const row = page.locator('div').filter({ has: box }).last();
    const quantity = row.getByRole('textbox', { name: '数量' });
    const pieces = String(Number(await quantity.inputValue()) + 10);
    // Ten clicks in one go inside the page, with no pause for an answer between them. From 2 the
    // field must reach 12; a click counted from an outdated value would leave it short.
    await row.getByRole('button', { name: '增加' }).evaluate((more: HTMLElement) => {
      for (let taps = 0; taps < 10; taps++) more.click();
    });
    await expect(quantity).toHaveValue(pieces);
    await button(/^结算/).tap();
    await expect(page.getByRole('textbox', { name: '数量' }).first()).toHaveValue(pieces);
  });

  await test.step('an address that somebody has sent is where it goes', async () => {
    await button(/138\*{4}/).tap();
    await button('+ 新建地址').tap();
    await page
      .getByPlaceholder(/粘贴收货信息/)
      .fill('收件人：欧阳小雨 电话：139-1234-5678 地址：浙江省杭州市余杭区清风西路96号3幢');
    await button('识别').tap();
    // The pasted line is split: only street and house remain here, without province, city and
    // district.
    await expect(page.getByPlaceholder('小区楼栋、门牌号等')).toHaveValue('清风西路96号3幢');
    await button('保存').tap();
    await button(/欧阳小雨/).tap();
    await expect(button(/清风西路96号3幢 欧阳小雨 139\*/)).toBeVisible();
  });

  await test.step('a lost answer makes no second order', async () => {
    const pay = button(/^立即支付 ¥/);
    // Noted before the first attempt, so that the payment after the retry is held to the same
    // price.
    const price = /¥[\d.]+/.exec((await pay.textContent()) ?? '')?.[0];
    await page.route(
      '**/p/order/submit',
      async (route) => {
        // The service receives the order and answers, but the page sees a broken connection. The
        // route works once, so the retry gets through.
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
    await pay.tap();
    // There may be an order by now, which goes where it was sent.
    await expect(button('重新提交')).toBeVisible();
    // The address is locked as long as the fate of the first attempt is unknown.
    await expect(button(/清风西路/)).toBeDisabled();
    await button('重新提交').tap();
    await page.getByRole('button', { name: `支付 ${price}`, exact: true }).tap();
    await expect(page.getByText('微信支付成功')).toBeVisible();
    // What was bought is no longer in the cart.
    await expect(page).toHaveURL(/\/mall_shop\/cart/);
    await expect(button('结算(0)').or(page.getByText(/购物车空空如也/))).toBeVisible();
    await page.goto(page.url().replace('/cart', '/orders'));
    // Two entries here would mean that the retry had ordered again.
    await expect(page.getByText(product)).toHaveCount(1);
  });
});
