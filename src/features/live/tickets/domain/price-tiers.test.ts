/*
 * Checks the pure rules behind the ticket settings: which tiers are offered, which one is in
 * force, which preview lengths can be chosen and whether a list goes on. The tiers are built once
 * and shared by the first two tests.
 */
import { expect, it } from 'vitest';
import { LiveTicketConfigDto, LiveTicketRoomSettingDto } from '@/core/network/api/live/live-ticket-dto';
import { previewDurations } from './preview-durations';
import { priceTiersOf, tierInForce } from './price-tiers';
import { hasFurther } from './ticket-person';

const config = (given: object) =>
  LiveTicketConfigDto.fromJson({
    id: '1',
    ticketTypeCode: 'SINGLE',
    status: 1,
    payAssetAmount: 10,
    ...given,
  });
/**
 * The first config has an amount of 0, so its price comes from diamondPrice, 60. The last four
 * drop out: off sale, monthly, and two ids that aren't whole numbers from 1 on.
 */
const tiers = priceTiersOf([
  config({ id: ' 3 ', ticketTypeCode: ' single ', payAssetAmount: 0, diamondPrice: 60, sortOrder: 2 }),
  config({ id: '2', payAssetAmount: 30, sortOrder: 1 }),
  config({ id: '4', status: 0 }),
  config({ id: '5', ticketTypeCode: 'MONTHLY' }),
  config({ id: 'x' }),
  config({ id: '0' }),
]);

it('offers what is on sale for one broadcast, in its order', () => {
  expect(tiers.map(({ id, amount }) => [id, amount])).toEqual([
    ['2', 30],
    ['3', 60],
  ]);
});

it.each([
  ['by its price, whatever its id says', { payAssetAmount: 60, ticketConfigId: '2' }, '3'],
  ['by its id, at a price that no tier has', { payAssetAmount: 61, ticketConfigId: '3' }, '3'],
  ['as the first, when neither is known', { payAssetAmount: 61 }, '2'],
  ['as none in a free room', { payAssetAmount: 60, ticketEnabled: 0 }, null],
])('finds the tier in force %s', (_, setting, id) => {
  // The case is spread last, so its ticketEnabled of 0 beats the default of 1.
  expect(tierInForce(tiers, LiveTicketRoomSettingDto.fromJson({ ticketEnabled: 1, ...setting }))).toBe(id);
});

it('lists the longest preview first, with the one in force', () => {
  // The repeated 30 collapses and 45 joins in; a current value of -1 is filtered out, which leaves
  // nothing.
  expect([previewDurations([60, 30, 120, 30], 45), previewDurations([], -1)]).toEqual([
    [120, 60, 45, 30],
    [],
  ]);
});

it.each([
  ['a full page without a total', 50, 0, 1, true],
  ['a page that isn’t full', 49, 0, 2, false],
  ['fewer than there are', 50, 101, 2, true],
  ['all of them', 50, 100, 2, false],
])('knows whether others follow %s', (_, count, total, page, isSo) => {
  // A size of 0 falls back to 50 a page: after page 2, 100 are covered, so a total of 101 leaves
  // one more and 100 leaves none.
  expect(hasFurther({ records: Array(count).fill(null), total, size: 0 }, page)).toBe(isSo);
});
