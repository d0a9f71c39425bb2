/*
 * Checks how an order from the service is read for the screen: its status, the reason for a
 * refusal, where the money goes, and the steps of its timeline. The orders go through
 * `AssetWithdrawOrderDto.fromJson`, so the cases also cover fields that are absent or of another
 * type, such as a code given as a string.
 */
import { expect, it } from 'vitest';
import { AssetWithdrawOrderDto } from '@/core/network/api/asset/asset-withdraw-api';
import { rejectReasonOf, withdrawStatusOf, withdrawTargetOf } from './withdraw-order';
import { buildTimelineSteps } from './withdraw-timeline';

const order = (said: object) => AssetWithdrawOrderDto.fromJson(said);

// A known status wins over the code, whatever its case and spaces. The code decides when the
// status is blank or unknown, and without either the order is pending.
it.each([
  [{ status: ' success ', statusCode: 0 }, 'completed'],
  [{ status: '  ', statusCode: 3 }, 'completed'],
  [{ status: 'WHO KNOWS', statusCode: '-2' }, 'cancelled'],
  [{}, 'pending'],
])('%j is %s', (said, status) => expect(withdrawStatusOf(order(said))).toBe(status));

// `auditRemark` steps in only when `rejectReason` is absent: an empty one still counts as given.
// JSON without a `reason` is shown as it came.
it.each([
  [{ rejectReason: '{"reason":" 发票不符 "}' }, '发票不符'],
  [{ rejectReason: '{"reason":null}' }, ''],
  [{ rejectReason: '{"code":1}' }, '{"code":1}'],
  [{ rejectReason: ' 发票不符 ', auditRemark: 'x' }, '发票不符'],
  [{ rejectReason: '', auditRemark: 'x' }, ''],
  [{ auditRemark: 'x' }, 'x'],
])('%j was refused because of "%s"', (said, reason) => expect(rejectReasonOf(order(said))).toBe(reason));

it('says where the money goes, as far as it is known', () => {
  expect(withdrawTargetOf(order({ accountTypeDesc: '银行卡', accountName: '林小满' }))).toBe('银行卡 林小满');
  expect(withdrawTargetOf(order({ accountNo: 5143 }))).toBe('(5143)');
  expect(withdrawTargetOf(order({ accountInfoDisplay: '银行卡' }))).toBe('银行卡');
});

// A refused order has three steps and ends there; the others have four.
it.each([
  ['PENDING', 'done current pending pending'],
  ['PROCESSING', 'done done done current'],
  ['COMPLETED', 'done done done done'],
  ['FAILED', 'done done done error'],
  ['REJECTED', 'done done error'],
  ['CANCELLED', 'done error pending pending'],
])('%s stands there: %s', (status, marks) =>
  expect(
    buildTimelineSteps(order({ status }))
      .map(({ visual }) => visual)
      .join(' '),
  ).toBe(marks),
);

it('ends with when the money came, or why it didn’t', () => {
  const paid = order({ status: 'COMPLETED', completeTime: '2026-12-31 20:00:00' });
  // In Beijing, that is.
  const at = new Date('2026-12-31T12:00:00Z');
  // The hour is that of the machine's own time zone, so the test holds anywhere. `toContain` also
  // accepts a padded hour, as `9:00` is part of `09:00`.
  expect(buildTimelineSteps(paid).at(-1)?.time).toContain(`${at.getHours()}:00`);
  const refused = order({ status: 'REJECTED', rejectReason: '发票不符' });
  expect(buildTimelineSteps(refused).at(-1)?.description).toBe('发票不符');
});
