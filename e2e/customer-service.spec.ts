/** A buyer asks a person about a product and an order by showing them, and buys from the answer. */
import { expect } from '@playwright/test';
import { ownDevice, signIn, test } from './phone.ts';

interface Named {
  readonly id: string;
  readonly name: string;
}

/**
 * The tuple type for the orders promises at least one, so destructuring the first gives an order
 * and not a possible undefined.
 */
interface Talk {
  readonly messages: readonly { readonly kind: string }[];
  readonly orders: readonly [{ readonly number: string; readonly name: string }];
}

test('a product and an order are shown to customer service, and its answer leads to one checkout', async ({
  page,
  service,
}) => {
  // A prefix rather than a folder: '-products' lists the goods, '' lists the talks, and a slash
  // with the buyer's id leads to one talk.
  const at = `${service}/dev/service-desk`;
  const read = async <T>(path: string): Promise<T> => (await page.request.get(at + path)).json();
  const [product, other] = (await read<Named[]>('-products')) as [Named, Named];
  await signIn(page, ownDevice('buyer'), '13800138011', `/mall_shop/product/${product.id}`);
  await page.getByRole('button', { name: '客服' }).tap();
  await page.getByRole('button', { name: '发送商品' }).tap();
  await expect(page.getByRole('button', { name: '发送商品' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: '立即购买' }).last()).toBeVisible();

  await page.getByRole('button', { name: '更多' }).tap();
  await page.getByRole('button', { name: '订单', exact: true }).tap();
  const [{ buyer }] = await read<[{ buyer: string }]>('');
  const talk = () => read<Talk>(`/${buyer}`);
  const [order] = (await talk()).orders;
  await page.getByRole('dialog').getByText(order.name).first().tap();
  // A locator looks anew whenever it is used, so the same one serves again at the end, after the
  // checkout has been opened and left.
  const shownOrder = page.getByText(`订单号：${order.number}`).last();
  await expect(shownOrder).toBeVisible();
  // Polled, because the desk learns of both messages on its own time. The comparison asks only
  // that both kinds occur, so their order and further messages don't matter.
  await expect
    .poll(async () => (await talk()).messages.map(({ kind }) => kind))
    .toEqual(expect.arrayContaining(['product', 'order']));

  await page.request.post(`${at}/${buyer}/text`, { data: { text: '这件也很适合你' } });
  await page.request.post(`${at}/${buyer}/product`, { data: { id: other.id, count: 2 } });
  await expect(page.getByText('这件也很适合你').last()).toBeVisible();
  const buy = page.getByRole('button', { name: '立即购买' }).last();
  // Two quick clicks may open only one checkout. The single step back below proves it: with two of
  // them on the history, the address would still be that of the checkout and not of the talk.
  await buy.dblclick();
  await expect(page).toHaveURL(/submit-order/);
  await expect(page.getByRole('strong').filter({ hasText: other.name })).toBeVisible();
  await page.goBack();
  await expect(page).toHaveURL(/customer_service/);

  await shownOrder.tap();
  await expect(page).toHaveURL(new RegExp(`orders/${order.number}`));
});
