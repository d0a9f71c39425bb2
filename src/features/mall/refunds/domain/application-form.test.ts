/*
 * Checks what is wrong with a refund form and what application is made of it, without container or
 * service. Each case changes a valid form or the order's status in one respect.
 */
import { expect, it } from 'vitest';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import type { MallRefundApplyRouteExtra } from '../../shop/domain/refund';
import { type ApplicationForm, applicationFault, applicationOf } from './application-form';

/**
 * The second line already belongs to refund R, so only the 2 pieces of the first are left, which
 * is the goodsNum expected below.
 */
const wanted = (status: number): MallRefundApplyRouteExtra => ({
  orderDetail: MallOrderDetailDto.fromJson({
    orderId: 1,
    status,
    canRefund: true,
    canRefundAmount: 12.5,
    orderItemDtos: [
      { actualTotal: 5, prodCount: 2 },
      { actualTotal: 7.5, prodCount: 1, refundSn: 'R' },
    ],
  }),
  way: 'money',
  item: null,
});
const form: ApplicationForm = {
  amountText: ' 12.5 ',
  reason: 2,
  phone: '',
  description: ' x ',
  photoUrls: [],
};

// '0x10' and '1e1' are numbers to JavaScript, but not written as amounts are, so they count as 0.
it.each<[Partial<ApplicationForm>, string | null]>([
  [{}, null],
  [{ amountText: '12.501' }, 'The refund amount exceeds the allowed limit.'],
  ...['', '0', '-1', 'NaN', '0x10', '1e1', 'all'].map((amountText): [Partial<ApplicationForm>, string] => [
    { amountText },
    'Submit failed',
  ]),
  [{ phone: '12345' }, 'Enter a valid phone number'],
  [{ phone: ' 13800138000 ' }, null],
])('a form with %j: %s', (part, fault) =>
  expect(applicationFault({ ...form, ...part }, wanted(2))).toBe(fault),
);

// Status 3 is where an order counts as sent. Before that, reason 2 goes out as 6.
it.each([
  [2, { buyerReason: 6, hasGoods: false }],
  [3, { buyerReason: 2, hasGoods: true }],
])('of an order in state %i, what can still be given back is asked for', (status, expected) => {
  expect(applicationOf(form, wanted(status))).toMatchObject({
    ...expected,
    amount: 12.5,
    goodsNum: 2,
    description: 'x',
  });
});
