/*
 * Checks the words and the history made from a refund. Each refund is built from a few raw fields
 * through the DTO's fromJson, so a case names only what matters to it and the DTO fills in the
 * rest. The expected texts are the English ones of pick. The tables cover the deadline, the goods
 * count, the reason and the order of the steps.
 */
import { describe, expect, it } from 'vitest';
import { MallRefundSummaryDto } from '@/core/network/api/mall/mall-refund-summary-dto';
import { refundProgress } from './refund-progress';
import { displayReason, refundCardStatus, refundDisplayGoodsCount, refundLineText } from './refund-texts';

const refund = (fields: object) => MallRefundSummaryDto.fromJson(fields);
/**
 * refundTimeOutType 1 is what makes daysToAnswer look at the number at all.
 */
const inTime = (maxRefundApplyTime: number) => ({ refundTimeOutType: 1, maxRefundApplyTime });

// 7 is taken as days, the larger numbers as seconds: 172,800 / 86,400 is exactly 2, and one second
// more rounds up to 3.
it.each([
  [{ returnMoneySts: 1, ...inTime(7) }, 'Automatic refund in 7 days'],
  [{ returnMoneySts: 1, ...inTime(172_800) }, 'Automatic refund in 2 days'],
  [{ returnMoneySts: 1, ...inTime(172_801) }, 'Automatic refund in 3 days'],
  [{ returnMoneySts: 1, ...inTime(0) }, 'Waiting for seller to process the refund request'],
  [{ returnMoneySts: 7, rejectMessage: ' ' }, 'Check the handling note and resubmit if needed.'],
  [{ returnMoneySts: 7, rejectMessage: ' worn ' }, 'worn'],
])('a refund with %j says: %s', (fields, words) =>
  expect(refundCardStatus(refund(fields)).words).toBe(words),
);

it('counts what is given back, and tells its variant', () => {
  const items = [{ prodCount: 2 }, { prodCount: 0, skuName: 'red' }];
  // goodsNum wins with 5, a refund without lines counts as 1, and the lines give 2 + 1, because a
  // prodCount of 0 counts as one.
  expect([{ goodsNum: 5 }, {}, { items }].map((fields) => refundDisplayGoodsCount(refund(fields)))).toEqual([
    5, 1, 3,
  ]);
  expect(refund({ items }).items.map(refundLineText)).toEqual(['Qty ×2', 'Qty red * 1']);
});

// Reason 11 lies just past the last entry of the list, and -1 before the first; both fall through
// to the note, or to '-' without one.
it.each([
  [{ buyerReasonText: 'mine', buyerReason: 5 }, 'mine'],
  [{ buyerReason: 5 }, 'Quality issue'],
  [{ buyerReason: 11 }, '-'],
  [{ buyerReason: -1, buyerDesc: 'note' }, 'note'],
])('the reason of %j is %s', (fields, reason) => expect(displayReason(refund(fields))).toBe(reason));

describe('The history of a refund', () => {
  // Each time holds its own name as value, so times('apply') is { applyTime: 'apply' }. Only being
  // filled matters to the history.
  const times = (...names: string[]) => Object.fromEntries(names.map((name) => [`${name}Time`, name]));
  const shipped = { refundDelivery: { refundDeliveryId: 1, imgs: 'a,b' } };
  it.each([
    ['asked for', times('apply'), []],
    ['paid', times('apply', 'handel', 'refund'), ['Refund successful', 'Seller approved']],
    [
      'of goods that came back',
      { applyType: 2, ...shipped, ...times('apply', 'handel', 'ship', 'receive', 'refund') },
      ['Refund successful', 'Seller received return', 'Buyer shipped return', 'Seller approved'],
    ],
    ['refused at once', times('apply', 'handel', 'reject'), []],
    [
      'refused after the goods came',
      { applyType: 2, ...shipped, ...times('apply', 'handel', 'ship', 'reject') },
      ['Buyer shipped return', 'Seller approved'],
    ],
    ['closed', { returnMoneySts: -1, ...times('apply', 'cancel') }, ['Refund closed']],
    ['closed without a time', { returnMoneySts: -1 }, []],
  ])('%s', (_, fields, expected) => {
    const titles = refundProgress(refund(fields)).map(({ title }) => title);
    // Every history ends with these two steps, so the cases list only what comes before them.
    expect(titles).toEqual([...expected, 'Waiting for processing', 'After-sales request submitted']);
  });
});
