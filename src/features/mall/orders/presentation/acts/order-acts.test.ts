import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MallOrderDetailRoute, MallOrdersRoute } from '@/shared/routes/mall-routes';
import { addressRepositoryProvider } from '../../../addresses/data/address-repository';
import { goodsRepositoryProvider } from '../../../goods/data/goods-repository';
import { orderRepositoryProvider } from '../../data/order-repository';
import { buyAgain } from './buy-again';
import { confirmReceiptAndGoReview, openLogistics, openRefund, openReview } from './order-acts';

const clock = testClock();

/**
 * Answers after 100 ms, which leaves a gap in which another page can be pushed. The cast to
 * `never` lets partial records pass for the full types.
 */
const late = <T>(answer: T) => sleep(100).then(() => answer as never);

const product = {
  prodId: 'tea',
  shopId: '1',
  skuChoices: [{ skuId: '1', stock: 9 }],
  selectedSkuId: '1',
  onSale: true,
};
/**
 * The line's `prodId` and `skuId` match the product above.
 */
const order = (orderNumber: string) => ({
  orderNumber,
  status: 3,
  orderItemDtos: [{ prodId: 'tea', prodCount: 1, skuId: '1', refundSn: 'R1', properties: '', pic: '' }],
  remarks: '',
  stationId: '0',
  dvyType: 1,
  userAddrDto: null,
});

type Act = (screen: ScreenContext, orderNumber: string) => Promise<unknown>;

it.each<[string, Act]>([
  ['refund', openRefund],
  ['parcels', openLogistics],
  ['receipt', confirmReceiptAndGoReview],
  ['review', openReview],
  ['next purchase', buyAgain],
])('an order’s %s opens for who waits for it, and not over another order', async (_, act) => {
  const { stack, screen } = openTestStack(MallOrdersRoute.at(), [
    override(
      orderRepositoryProvider,
      () =>
        ({
          loadOrderDetail: (orderNumber: string) => late(order(orderNumber)),
          // One parcel is enough for `openLogistics` to push its page; an empty list would only
          // bring a toast.
          loadOrderDeliveryPackages: () => late([{ deliveryDto: null }]),
        }) as never,
    ),
    override(goodsRepositoryProvider, () => ({ loadProductDetailPage: () => late(product) }) as never),
    override(addressRepositoryProvider, () => ({ listShippingAddresses: () => late([]) }) as never),
  ]);
  void act(screen, '1');
  // Long enough for several 100 ms reads in a row.
  await clock.pass(1000);
  expect(screen.isOnTop).toBe(false);
  stack.pop();

  void act(screen, '2');
  // Pushed before the act's first read has answered, so the act comes back to a screen that is no
  // longer on top.
  void screen.push(MallOrderDetailRoute.at({ orderId: '3' }));
  await clock.pass(1000);
  // One pop takes order 3 away. Had the act pushed a page as well, one would still cover the list
  // and the check below would fail.
  stack.pop();
  expect(screen.isOnTop).toBe(true);
});
