/*
 * Takes one order of a single buyer through its life, from buying again to deletion. The steps
 * share `first`, the topmost card of the order list, and most take up the order as the step before
 * left it, so they can't change places or run alone. The buyer acts by taps on the page, the shop
 * by posts to `/dev/shops`, and answers get lost through a fault that is set on the device. Most
 * steps end back on the list, because the card's text there tells what has become of the order.
 */
import { expect, type Route } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

const buyer = '13800138044';

test('an order is bought again, paid at the second try, received without an answer, reviewed, invoiced and deleted', async ({
  page,
  request,
  service,
}) => {
  const device = ownDevice('mall-orders');
  await signIn(page, device, buyer, '/mall_shop/orders');
  const cards = page.getByRole('article');
  const first = cards.first();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const shops = (chore: string) => request.post(`${service}/dev/shops/${chore}`, { data: { mobile: buyer } });
  // With `times: 1` the fault is spent on one request, so a second try gets through. It has to be
  // set right before the tap it is meant for.
  const loseAnswer = (path: string) =>
    request.post(`${service}/dev/devices/${device}/faults`, { data: { path, kind: 'lost', times: 1 } });
  const openFirst = async () => {
    await first.getByText(/^共\d+件/).tap();
    await expect(page).toHaveURL(/orders\/\d+/);
  };

  await test.step('who leaves the payment app comes to the order, and pays it there', async () => {
    await button('再买一单').first().tap();
    await page.getByRole('button', { name: /^立即支付 ¥/ }).tap();
    await button('取消支付').tap();
    await expect(page.getByText('后自动关闭')).toBeVisible();
    await page.goBack();
    await expect(first).toContainText('待付款');
    await first.getByRole('button', { name: '立即付款', exact: true }).tap();
    // Here a digit follows the words, where the button of the first try had a yen sign, so the two
    // patterns can't match each other's button.
    await page.getByRole('button', { name: /^立即支付 \d/ }).tap();
    // The payment app never says what has come of it, and who has paid doesn't wait until the service does.
    const word = `${service}/dev/devices/${device}/switches/payment.word`;
    // The body is JSON, so the word goes out with its quotes.
    await request.put(word, { data: JSON.stringify('never') });
    await button('立即支付').tap();
    const pay = page.getByRole('button', { name: /^支付 ¥/ });
    await expect(pay).toBeVisible();
    // The request is held until the payment app has been closed, so the buyer is gone before the
    // service hears of the payment. Continuing first would leave that order to chance.
    const closeFirst = async (route: Route) => {
      await button('关闭').last().tap();
      await route.continue();
    };
    await page.route('**/p/order/pay', closeFirst, { times: 1 });
    await pay.tap();
    await expect(first).toContainText('待发货');
  });

  await test.step('its page and its card follow the shop, and an answer that is lost', async () => {
    await openFirst();
    await expect(page.getByText('等待发货')).toBeVisible();
    await page.goBack();
    await shops('send-parcels');
    await expect(first).toContainText('待收货');
    await openFirst();
    await expect(page.getByText('发货时间')).toBeVisible();
    await button('查看物流').last().tap();
    await expect(page.getByText('已下单')).toBeVisible();
    await page.goBack();
    // No second tap follows this loss: the page has to find out by itself that the receipt went
    // through.
    await loseAnswer('/p/myOrder/receipt/*');
    await button('确认收货').last().tap();
    await button('确认').tap();
    await expect(page.getByText('交易完成')).toBeVisible();
    await page.goBack();
    await expect(first).toContainText('待评价');
  });

  await test.step('a review shows on the card, and is there once when its answer is lost', async () => {
    await first.getByRole('button', { name: '评价', exact: true }).tap();
    await page.getByRole('textbox').fill('出差两天刚好');
    await loseAnswer('/p/prodComm');
    await button('提交评价').tap();
    await expect(page.getByText('提交评价失败')).toBeVisible();
    // To the page a lost answer is a failure, so the form stays open with its text, and the same
    // button sends the review again.
    await button('提交评价').tap();
    await expect(button('提交评价')).toBeHidden();
    await expect(first).toContainText('已评价');
  });

  await test.step('an invoice is asked for and comes as a document', async () => {
    const invoice = async (name: string) => {
      await first.getByText('更多').tap();
      await page.getByText(name, { exact: true }).tap();
    };
    await invoice('申请开票');
    await page.getByPlaceholder('填写需要开具发票的企业名称').fill('李明');
    await button('下一步').tap();
    await button('确认提交').tap();
    await expect(page.getByText('申请中')).toBeVisible();
    await shops('issue-pdf-invoices');
    await page.goBack();
    await page.goBack();
    await invoice('发票详情');
    await expect(button('点击查看完整发票').locator('canvas')).toBeVisible();
    await page.goBack();
  });

  await test.step('what is deleted stays away', async () => {
    // Read before the deletion, while the card is still second. Once the first has gone, this text
    // must be on top.
    const text = await cards.nth(1).innerText();
    await loseAnswer('/p/myOrder/*');
    await first.getByRole('button', { name: '删除', exact: true }).tap();
    await page.getByRole('dialog').getByRole('button', { name: '删除', exact: true }).tap();
    await expect.poll(() => first.innerText()).toBe(text);
    // Without the reload the card might be missing from the page's memory alone.
    await page.reload();
    await expect.poll(() => first.innerText()).toBe(text);
  });
});
