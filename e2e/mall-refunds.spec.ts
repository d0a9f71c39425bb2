/*
 * Follows one parcel through two requests for a refund: the first is changed, refused and
 * withdrawn, the second granted and paid out. The buyer taps on the page, while `shops` makes the
 * shop send, refuse or grant for this buyer's number. `askForReturn` starts from a list of orders
 * and `open` from a card with a refund, so the calls of `goBack` between them matter. The second
 * step needs the parcel that the first one had sent.
 */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

const buyer = '13800138045';

test('goods go back and their money comes, after a first request was refused', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('mall-refunds');
  await signIn(page, device, buyer, '/mall_shop/orders');
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const shops = (chore: string) => request.post(`${service}/dev/shops/${chore}`, { data: { mobile: buyer } });
  const card = page.getByRole('article').first();
  const open = async () => {
    await card.getByRole('button', { name: '查看详情', exact: true }).tap();
    await expect(page.getByText('售后进度')).toBeVisible();
  };
  // A field of the same hint may be in the document without being seen, hence the filter.
  const field = (hint: string) => page.getByPlaceholder(hint).filter({ visible: true });

  /** For one thing of the first order that is looked at. */
  const askForReturn = async () => {
    await page
      .getByText(/^共\d+件/)
      .filter({ visible: true })
      .first()
      .tap();
    // Waiting for the time of sending makes sure that the order's own page is there before its
    // button is looked for.
    await expect(page.getByText('发货时间').last()).toBeVisible();
    await button('申请退款').last().tap();
    await page.getByRole('button', { name: /^退货退款/ }).tap();
  };

  await test.step('part of the price is asked back, and less of it, and the shop says no', async () => {
    await button('再买一单').first().tap();
    await page.getByRole('button', { name: /^立即支付 ¥/ }).tap();
    await page.getByRole('button', { name: /^支付 ¥/ }).tap();
    await expect(page.getByText('支付成功')).toBeVisible();
    await page.goBack();
    await expect(card).toContainText('待发货');
    await shops('send-parcels');
    await expect(card).toContainText('待收货');
    await askForReturn();
    await field('请输入退款金额').fill('99999');
    await field('请输入手机号').fill(buyer);
    await button('提交').tap();
    // The sum is too high, so the form has to stay. The phone number isn't filled in again for the
    // next try, which shows that it was kept.
    await expect(field('请输入退款金额')).toBeVisible();
    await field('请输入退款金额').fill('20');
    await button('提交').tap();
    await expect(card).toContainText('退款: ¥20.00');

    await open();
    await button('修改退款金额').tap();
    await page.getByRole('dialog').getByRole('textbox').fill('15.5');
    await page.getByRole('dialog').getByRole('button', { name: '提交', exact: true }).tap();
    await expect(page.getByText('修改成功')).toBeVisible();
    await page.goBack();
    // The card writes two decimals: 20 became ¥20.00, and 15.5 becomes ¥15.50.
    await expect(card).toContainText('退款: ¥15.50');
    await shops('refuse-refunds');
    await expect(card).toContainText('商家拒绝');
    await open();
    await expect(page.getByText('商家拒绝退款申请')).toBeVisible();
    await button('撤销申请').tap();
    // The dialog's button has the same name as the one that opened it, so it is looked for within
    // the dialog.
    await page.getByRole('dialog').getByRole('button', { name: '撤销申请', exact: true }).tap();
    await page.goBack();
    await expect(card).toContainText('买家撤回');
  });

  await test.step('the next request is granted, the goods travel back once, and the money comes', async () => {
    await page.getByRole('tab', { name: '待收货' }).tap();
    await askForReturn();
    await field('请输入手机号').fill(buyer);
    await button('提交').tap();
    await expect(card).toContainText('买家申请');
    // Granting takes two rounds. This one lets the goods travel back, and the one after the
    // parcel's number was handed in brings the money.
    await shops('grant-refunds');
    await open();
    await button('填写退货物流').last().tap();
    await button('请选择快递公司').tap();
    await button('晨光快递').tap();
    await field('请输入快递单号').fill('CG123456789');
    await request.post(`${service}/dev/devices/${device}/faults`, {
      data: { path: '/p/orderRefund/submitExpress', kind: 'lost', times: 1 },
    });
    await button('提交').tap();
    await expect(page.getByText('提交退货物流失败')).toBeVisible();
    // The first try was told as failed, yet the form still holds company and number, so one more
    // tap is enough. The button for changing them shows that they have arrived.
    await button('提交').tap();
    await expect(button('修改退货物流')).toBeVisible();
    await shops('grant-refunds');
    await page.goBack();
    await open();
    await expect(page.getByText('退款成功').last()).toBeVisible();
  });
});
