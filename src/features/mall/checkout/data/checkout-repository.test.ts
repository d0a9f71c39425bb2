/*
 * Checks how the checkout repository translates between the domain and the order API, in both
 * directions. Each test opens a container whose API gives one prepared answer, calls the
 * repository, and then looks at the recorded request bodies, the returned value or the error. No
 * network is involved.
 */
import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallOrderConfirmResponseDto } from '@/core/network/api/mall/mall-order-confirm-response-dto';
import { isRefusal } from '@/core/network/refusal';
import { Container, override } from '@/core/state/container';
import type { MallOrderConfirmShopGroup } from '../../shop/domain/confirmation';
import type { MallOrderInvoiceDraft } from '../../shop/domain/invoice';
import { checkoutRepositoryProvider } from './checkout-repository';

/**
 * Confirm and submit share one function, which records the body before it answers. The array is
 * handed out at once and fills as the repository makes its calls.
 */
function open(answer: unknown) {
  const bodies: Record<string, unknown>[] = [];
  const say = async (body: never) => {
    bodies.push(body);
    return answer;
  };
  const api = { order: { confirm: say, submit: say } } as never as MallApi;
  const container = new Container({ overrides: [override(mallApiProvider, () => api)] });
  return { repository: container.read(checkoutRepositoryProvider), bodies };
}

/**
 * The remark has spaces around it on purpose: the request is expected to carry it trimmed.
 */
const shop = (shopId: string, actualTotal: number) =>
  ({
    shopId,
    stationId: '0',
    lines: [],
    remarks: ' 原来的 ',
    transFee: 0,
    actualTotal,
  }) as MallOrderConfirmShopGroup;
const company: MallOrderInvoiceDraft = {
  header: 'company',
  headerName: ' 墨凡 ',
  taxNumber: ' 123 ',
  invoiceContent: 1,
};

// The last column holds the invoice fields that depend on the draft. Null there means that the
// whole invoice list is expected to be null, and a blank tax number that its field is left out.
it.each<[string, MallOrderInvoiceDraft | null, object | null]>([
  ['none', null, null],
  ['a company', company, { headerType: 1, headerName: '墨凡', invoiceTaxNumber: '123' }],
  ['a company without a number', { ...company, taxNumber: ' ' }, { headerType: 1, headerName: '墨凡' }],
  ['a person', { ...company, header: 'person' }, { headerType: 2, headerName: '墨凡' }],
])('an invoice for %s goes to every shop that is paid', async (_, invoice, fields) => {
  const { repository, bodies } = open({ orderNumbers: '1,2', duplicateError: 0 });
  // 0.009 is less than a cent, so shop 7 has nothing to pay and gets no invoice, though it still
  // appears among the ordered shops. Only shop 8 is invoiced.
  const shops = [shop('7', 0.009), shop('8', 10.5)];
  // Remarks are keyed by shop and station, here "8_0". Shop 7 has no entry and keeps the remark it
  // came with.
  await repository.submitOrder({ uuid: 'u', addrId: '3', shops, remarks: { '8_0': ' 快点 ' }, invoice });
  const asked = { shopId: '8', stationId: '0', invoiceType: 1, invoiceContext: 1, ...fields };
  expect(bodies[0]).toEqual({
    uuid: 'u',
    addrId: '3',
    isScorePay: 0,
    orderSelfStationDto: { stationId: null, stationTime: ' ', stationUserMobile: '', stationUserName: '' },
    orderInvoiceList: fields && [asked],
    virtualRemarkList: [],
    orderFlowLogParam: { step: 1, visitType: 1 },
    orderShopParams: [
      { remarks: '原来的', shopId: '7', stationId: '0' },
      { remarks: '快点', shopId: '8', stationId: '0' },
    ],
    roomId: '',
  });
});

// An answer marked as a duplicate succeeds even without numbers. Otherwise missing numbers, or no
// answer at all, are an error.
it.each([
  [{ orderNumbers: '', duplicateError: 1 }, ''],
  [{ orderNumbers: '9', duplicateError: 1 }, '9'],
  [{ orderNumbers: '', duplicateError: 0 }, '提交订单无返回数据'],
  [null, '提交订单无返回数据'],
])('a submission that is answered %j ends with "%s"', async (answer, end) => {
  const { repository } = open(answer);
  const request = { uuid: '', addrId: '', shops: [], remarks: {}, invoice: null };
  // Success and failure both end as a string, so one expectation serves all rows. A refusal would
  // say for certain that nothing was ordered.
  const ended = repository.submitOrder(request).catch((error) => {
    expect(isRefusal(error), 'there may be an order').toBe(false);
    return error.message;
  });
  expect(await ended).toBe(end);
});

it('a price is read shop by shop', async () => {
  // The count of 0 is there to be read as one piece, see the quantities expected below.
  const item = { skuId: '1', prodCount: 0, price: 5, comboPrice: 4, skuName: '', properties: '颜色:红' };
  const coupon = { couponId: 'c', couponUserId: 'u', couponType: 1, reduceAmount: 3 };
  const invoice = { shopId: '7', stationId: '12', invoiceType: 1, headerType: 5, invoiceContext: 0 };
  const { repository, bodies } = open(
    MallOrderConfirmResponseDto.fromJson({
      shopCartOrders: [
        {
          shopId: '7',
          stationSearchVO: { stationId: 12 },
          shopCartItems: [{ ...item, basketId: 301, comboId: 2 }],
          shopCartItemDiscounts: [{ shopCartItems: [{ ...item, basketId: 301 }, item, item] }],
          coupons: [coupon, { ...coupon, couponType: 5 }, { ...coupon, couponId: '' }],
        },
        { shopId: '8' },
      ],
      platformCoupons: { canUseLength: 0, canUseCoupons: [] },
      orderInvoiceList: [{ ...invoice, stationId: '0', headerName: 'no' }, invoice],
    }),
  );
  const goods = { basketIds: ['301'], deliveries: [{ shopId: '7', stationId: '12', dvyType: 2 }] };
  const price = await repository.confirmOrder({ uuid: 'u', addrId: '0', goods, coupon: null });
  expect(price.shopGroups.map(({ lines }) => lines.map((line) => [line.unitPrice, line.quantity]))).toEqual([
    [
      [4, 1],
      [5, 1],
      [5, 1],
    ],
  ]);
  // Of the three coupons only the first is left. The invoice is the one whose station is 12 like
  // the shop's; the one for station 0 would have brought the name "no".
  expect(price).toMatchObject({
    couponCount: 1,
    coupons: [{ couponId: 'c', value: { off: 3 } }],
    invoiceDraft: { header: 'person', headerName: '', invoiceContent: 1 },
  });
  expect(bodies[0]).toMatchObject({ userChangeCoupon: 0, couponParams: [], basketIds: ['301'] });
  expect(bodies[0]).not.toHaveProperty('orderItem');
});

// The product's own note replaces the shop's only if it isn't empty and the answer has a single
// shop. With two shops it isn't clear whose note it would be.
it.each([
  ['放门口', 1, '放门口'],
  ['', 1, '周末送'],
  ['放门口', 2, '周末送'],
])(
  'a product that comes with the note "%s" is ordered of %i shops with "%s"',
  async (remarks, shops, expected) => {
    const shop = { shopId: '7', remarks: '周末送', shopCartItems: [{ skuId: '1' }] };
    const answer = { shopCartOrders: Array(shops).fill(shop) };
    const { repository } = open(MallOrderConfirmResponseDto.fromJson(answer));
    const goods = { prodId: '1', shopId: '7', skuId: '1', quantity: 1, stationId: '0', dvyType: 1, remarks };
    const price = await repository.confirmOrder({ uuid: 'u', addrId: '0', goods, coupon: null });
    expect(price.shopGroups[0]?.remarks).toBe(expected);
  },
);
