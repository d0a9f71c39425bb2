/*
 * Runs the real order repository over an api that has only the calls a case needs. The first table
 * pairs the answer to a deletion with what the order itself says when asked afterwards; the second
 * lets the shop say no and then yes to the same request about an invoice. Each case builds a
 * container of its own, so errors told in one don't count in another.
 */
import { expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import type { MallOrderAfterSaleInvoiceDraft } from '../../shop/domain/invoice';
import type { OrderRepository } from '../../shop/domain/repositories';
import { orderRepositoryProvider } from './order-repository';

vi.spyOn(console, 'warn').mockReturnValue();

const lost = new NetworkException('The answer was lost', null, 'connection');
const gone = new ApiException('订单不存在', '404');
const refused = new ApiException('订单还没有结束，不能删除', '409');

// After the name come the answer to the deletion, the answer about the order, and what the caller
// gets. The order is asked for only when the deletion failed without a refusal, so in the rows
// with a good answer or a refusal the second has no say.
it.each<[string, Error | string, Error | null, string | Error]>([
  ['is told as the shop tells it', '好的', gone, '好的'],
  ['is done when another phone has done it', gone, gone, 'Deleted'],
  ['is done when its answer was lost', lost, gone, 'Deleted'],
  ['fails when it never arrived', lost, null, lost],
  ['fails when nobody hears of it', lost, lost, lost],
  ['fails when the shop says no', refused, null, refused],
])('deleting an order %s', async (_, answer, then, expected) => {
  const say = (said: Error | string | null) => async () => {
    if (said instanceof Error) throw said;
    return said;
  };
  const api = { order: { deleteOrder: say(answer), orderDetail: say(then) } } as never as MallApi;
  const container = new Container({
    overrides: [override(mallApiProvider, () => api), override(uploadServiceProvider, () => ({}) as never)],
  });
  // Object hands an error back unchanged, so a failure can be compared by identity like a result.
  const said = await container.read(orderRepositoryProvider).deleteOrder('7').catch(Object);
  expect(said).toBe(expected);
  expect(container.read(globalErrorProvider)).toHaveLength(expected instanceof Error ? 1 : 0);
});

const invoice: MallOrderAfterSaleInvoiceDraft = {
  orderNumber: '7',
  orderInvoiceId: '',
  header: 'person',
  headerName: '',
  taxNumber: '',
  email: '',
};

it.each<[string, (orders: OrderRepository) => Promise<void>]>([
  ['apply', (orders) => orders.applyOrderInvoice(invoice)],
  ['reissue', (orders) => orders.applyOrderInvoice({ ...invoice, orderInvoiceId: '3' })],
  ['cancel', (orders) => orders.cancelOrderInvoice('3')],
])('an invoice without the shop’s yes is refused: %s', async (name, ask) => {
  const answer = vi.fn().mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  // Only the named call exists, so a request sent another way would find nothing to call.
  const api = { orderInvoice: { [name]: answer } } as never as MallApi;
  const container = new Container({
    overrides: [override(mallApiProvider, () => api), override(uploadServiceProvider, () => ({}) as never)],
  });
  const orders = container.read(orderRepositoryProvider);
  await expect(ask(orders)).rejects.toMatchObject({ isTold: true });
  await ask(orders);
});
