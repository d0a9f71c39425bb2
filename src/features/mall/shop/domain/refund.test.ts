/*
 * Checks which order lines can still be returned, how much money is offered at first and how much
 * is finally sent. All cases build their order through `asked`, so each row names just what
 * differs from a plain refundable order.
 */
import { expect, it } from 'vitest';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import {
  defaultRefundAmountText,
  isItemEligibleForNewRefund,
  type MallRefundApplyRouteExtra,
  remainingRefundableGoodsCount,
  resolveSubmitRefundAmount,
} from './refund';

/**
 * The basis of each line: two pieces for 30 in all.
 */
const line = { orderItemId: 1, actualTotal: 30, prodCount: 2 };

/**
 * Later spreads win, so a row can override the line's values as well as `canRefund`. Lines are
 * numbered from 1, while `itemAt` counts from 0; null asks for the whole order.
 */
function asked(order: object, lines: readonly object[], itemAt: number | null): MallRefundApplyRouteExtra {
  const orderItemDtos = lines.map((change, at) => ({ ...line, orderItemId: at + 1, ...change }));
  const orderDetail = MallOrderDetailDto.fromJson({ canRefund: true, orderItemDtos, ...order });
  const item = itemAt === null ? null : (orderDetail.orderItemDtos[itemAt] ?? null);
  return { orderDetail, way: 'money', item };
}

// A line that cost no money can still be returned if points were used. An existing `refundSn`
// rules it out, and so does a `returnMoneySts` of 7, but not one of 6.
it.each([
  [{}, {}, true],
  [{}, { actualTotal: 0 }, false],
  [{}, { actualTotal: 0, useScore: 100 }, true],
  [{}, { refundSn: 'R1' }, false],
  [{}, { returnMoneySts: 7 }, false],
  [{}, { returnMoneySts: 6 }, true],
  [{ canRefund: false }, {}, false],
  [{ orderType: 3 }, {}, false],
  [{ dvyType: 5 }, {}, false],
])('in an order with %j a line with %j can be returned: %s', (order, change, expected) => {
  const { orderDetail, item } = asked(order, [change], 0);
  expect(item && isItemEligibleForNewRefund(orderDetail, item)).toBe(expected);
});

// The last two columns are the amount offered and what becomes of an entered 50. Only for the last
// open line is the 50 replaced, by the line's own 30, though 35.00 is offered. For a whole order,
// status 2 offers all 100, status 3 takes off the freight, 100 - 10 = 90, and a given
// `canRefundAmount` is offered as it is.
it.each<[string, object, object[], number | null, string, number]>([
  // The freight comes back with the last line, by itself.
  ['the last line', { canRefundAmount: 35 }, [{}, { refundSn: 'R1' }], 0, '35.00', 30],
  ['one of several', { canRefundAmount: 35 }, [{}, {}], 0, '30.00', 50],
  ['an order that hasn’t been sent', { status: 2, actualTotal: 100, transfee: 10 }, [{}], null, '100.00', 50],
  ['an order that has', { status: 3, actualTotal: 100, transfee: 10 }, [{}], null, '90.00', 50],
  ['an order of which some is back', { status: 3, canRefundAmount: 12.5 }, [{}], null, '12.50', 50],
])('for %s', (_, order, lines, itemAt, offered, ofFifty) => {
  const extra = asked(order, lines, itemAt);
  expect([defaultRefundAmountText(extra), resolveSubmitRefundAmount(extra, 50)]).toEqual([offered, ofFifty]);
});

// The line with a `refundSn` is left out, so 2 + 3 = 5 pieces remain.
it('what can still be returned is counted', () => {
  expect(remainingRefundableGoodsCount(asked({}, [{}, { refundSn: 'R1' }, { prodCount: 3 }], null))).toBe(5);
});
