/*
 * Checks in tables how a bill is placed in a month, named and given its signed amount, and then
 * what is unpacked from it. The inputs pass through fromJson first, so its normalising is tested
 * along with the functions.
 */
import { expect, it } from 'vitest';
import {
  MineWalletBillMonthGroupDto,
  MineWalletTransactionDto,
} from '@/core/network/api/asset/asset-wallet-dto';
import { billMonthOf, billTitle, signedAmount } from './bill';

const bill = (said: object) => MineWalletTransactionDto.fromJson(said);

// There is no month 13, so the first bill's date decides. In "03/2026" nothing follows the year,
// and without bills both numbers are 0.
it.each([
  [{ monthLabel: '2026年03月' }, 2026, 3],
  [{ monthLabel: 'month 2026/3' }, 2026, 3],
  [{ monthLabel: '2026年13月', billItems: [{ createTime: '2026-05-05 12:00:00' }] }, 2026, 5],
  [{ monthLabel: '03/2026' }, 0, 0],
])('%j is of %i-%i', (said, year, month) =>
  expect(billMonthOf(MineWalletBillMonthGroupDto.fromJson(said))).toMatchObject({ year, month }),
);

// A blank remark gives way to the type's name. Joining a fan club has no title of the app's own,
// so without a remark it stays empty.
it.each([
  [{ remark: ' ', bizTypeName: '礼物', bizDesc: 'x' }, '礼物'],
  [{ bizType: ' TICKET_BUY ' }, 'Ticket purchase'],
  [{ bizType: 'gift_fan_club_send' }, 'Fan club gift'],
  [{ bizType: 'fan_club_join' }, ''],
])('%j is called "%s"', (said, title) => expect(billTitle(bill(said))).toBe(title));

// A negative amount gets its minus even if the direction says increase.
it.each([
  [{ assetCode: 'CASH', changeAmount: '12.50', changeDirection: { code: 'DECREASE' } }, '-12.5'],
  [{ assetCode: 'DIAMOND', changeAmount: 1200 }, '+1,200'],
  [{ assetCode: 'DIAMOND', changeAmount: -5, changeDirection: 'INCREASE' }, '-5'],
  [{ assetCode: 'CASH', changeAmount: 0 }, '+0'],
])('%j reads %s', (said, amount) => expect(signedAmount(bill(said))).toBe(amount));

// Details and counterparty arrive as JSON inside strings. The time carries no zone and is read as
// eight hours ahead of UTC.
it('reads what a bill carries inside', () => {
  const details = { targetAssetCode: 'diamond', variables: { giftTotalCashAmount: '5.5' } };
  expect(
    bill({
      bizDetail: JSON.stringify(details),
      targetSnap: '{"nickName":"Anna"}',
      createTime: '2026-01-01 08:00:00',
    }),
  ).toMatchObject({
    targetAssetCode: 'DIAMOND',
    giftTotalCashAmount: 5.5,
    targetSnap: { nickName: 'Anna', userId: '' },
    createTime: new Date('2026-01-01T00:00:00Z'),
  });
});
