/*
 * Checks where an order's refund button leads and whether its own page should open first because
 * there are several ways. Each row parses an order from raw fields and puts it to both functions,
 * so the two answers are pinned together. An order with no way to a refund gives null, which the
 * table shows as undefined.
 */
import { expect, it } from 'vitest';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import { resolveFromOrderDetail, shouldOpenOrderDetailForRefundChoices } from './refund-entry';

const free = { actualTotal: 5 };
/**
 * The spaces around the number test that it is trimmed before it counts as present.
 */
const asked = { actualTotal: 5, refundSn: ' R1 ', returnMoneySts: 1 };
const all = { canRefund: true, canAllRefund: true, actualTotal: 10 };

// Two free items without a whole-order refund give no action, since neither is the only one left,
// yet they do count as choices.
it.each([
  ['not sent yet', { ...all, status: 2 }, [free], 'applyRefund', false],
  ['arrived', { ...all, status: 5 }, [free], 'chooseRefundWay', false],
  ['fetched at a station', { ...all, status: 5, dvyType: 2 }, [free], 'applyRefund', false],
  ['nothing to send', { ...all, status: 5, orderMold: 1 }, [free], 'applyRefund', false],
  ['of two things', { ...all, status: 3 }, [free, free], 'chooseRefundWay', true],
  ['of two things, each by itself', { ...all, canAllRefund: false }, [free, free], undefined, true],
  ['with one thing left', { ...all, status: 2 }, [free, asked], 'applyRefund', true],
  ['asked for already', { ...all, canRefund: false }, [asked], 'refundDetail', false],
  ['that cost nothing', { ...all, actualTotal: 0 }, [{ actualTotal: 0 }], undefined, false],
  ['paid with points', { ...all, actualTotal: 0 }, [{ useScore: 100 }], 'applyRefund', false],
])('an order %s', (_, fields, orderItemDtos, type, hasChoices) => {
  const order = MallOrderDetailDto.fromJson({ ...fields, orderItemDtos });
  expect(resolveFromOrderDetail(order)?.type).toBe(type);
  expect(shouldOpenOrderDetailForRefundChoices(order)).toBe(hasChoices);
});
