/*
 * Pins the words on an order's card and the condition for offering a review. Both tables send raw
 * fields through the real DTO parser, so its defaults for omitted fields take part in the results.
 * The parsed order then goes to the card text or to the list of acts.
 */
import { expect, it } from 'vitest';
import { MallOrderSummaryDto } from '@/core/network/api/mall/mall-order-page-dto';
import { orderActs, orderCardStatusText } from './order-state';

/**
 * Takes commSts out of the flat fields and puts it on a single item, while the rest stays on the
 * order. With productNums at 3, a deliveryCount of 1 is a partial shipment and one of 3 is not.
 */
const order = ({ commSts = 0, ...rest }: Readonly<Record<string, number>>) =>
  MallOrderSummaryDto.fromJson({ shopId: '1', productNums: 3, ...rest, orderItemDtos: [{ commSts }] });

it.each([
  [{ status: 2, deliveryCount: 1 }, 'Pending Shipment(Partially Shipped)'],
  [
    { status: 2, deliveryCount: 1, returnMoneySts: 2 },
    'Pending Shipment(Refund in Progress, Partially Shipped)',
  ],
  [{ status: 2, refundStatus: 1 }, 'Pending Shipment(Refund in Progress)'],
  [{ status: 3, deliveryCount: 3 }, 'Pending Receipt'],
  [{ status: 4 }, ''],
  [{ status: 4, returnMoneySts: 1 }, '(Refund in Progress)'],
  [{ status: 5, returnMoneySts: 5, refundStatus: 2 }, 'Pending Review(Refund Complete)'],
  [{ status: 5, returnMoneySts: 5, refundStatus: 3 }, 'Pending Review(Partial Refund Complete)'],
  [
    { status: 2, deliveryCount: 1, returnMoneySts: 5, refundStatus: 3 },
    'Pending Shipment(Partial Refund, Partially Shipped)',
  ],
  [{ status: 5, commSts: 1 }, 'Reviewed'],
  [{ status: 5, commSts: 1, returnMoneySts: -1 }, 'Reviewed(Refund closed)'],
  [{ status: 6 }, 'Cancelled'],
])('the card of an order with %j says %s', (fields, text) => {
  expect(orderCardStatusText(order(fields))).toBe(text);
});

it.each([
  [{ status: 5 }, true],
  [{ status: 5, commSts: 1 }, false],
  [{ status: 5, refundStatus: 1 }, false],
  [{ status: 5, orderType: 3 }, false],
])('an order with %j can be reviewed: %s', (fields, expected) => {
  expect(orderActs(order(fields)).includes('review')).toBe(expected);
});
