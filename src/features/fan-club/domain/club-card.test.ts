/*
 * Pins down what a membership card says about its term and about the way to the next level. The
 * first table runs one term through the three functions that judge it, so that they can't drift
 * apart; the second test varies one item a field at a time.
 */
import { expect, test } from 'vitest';
import { type CardItem, canBePaid, intimacyOf, isExpired, validityOf } from './club-card';

test.each<[string, string | null, number | null, string, boolean]>([
  ['a day to come', '2031-05-06 12:00:00', 1, 'Valid until 2031-05-06', true],
  ['no end', '2099-12-31 23:59:59', 1, 'Valid period: Permanent', false],
  ['run out, whatever the day', '2031-05-06 12:00:00', 2, 'Expired', true],
  ['a day that nobody can read', '2031/05/06 12:00', null, 'Valid until 2031/05/06', true],
  ['nothing said', null, null, '', true],
])('%s', (_, expireTime, status, words, isPaid) => {
  const term = { expireTime, status };
  // Expired is expected just where the words say so, which ties isExpired to validityOf.
  expect([validityOf(term), canBePaid(term), isExpired(term)]).toEqual([words, isPaid, words === 'Expired']);
});

/**
 * The cast lets the item carry no more than the fields that intimacyOf reads.
 */
const item = (part: Partial<CardItem>) =>
  intimacyOf({
    clubTotalGrowthValue: 12_345,
    clubNextLevelGrowthValue: 20_000,
    isMaxClubLevel: false,
    ...part,
  } as CardItem);

test('tells how far it is to the next level', () => {
  expect(item({})).toMatchObject({ text: '12345/20000', left: '7655', isNear: true });
  // 12345 / 20000 is 0.61725.
  expect(item({}).part).toBeCloseTo(0.617, 2);
  expect(item({ isMaxClubLevel: true })).toMatchObject({ part: 1, isHighest: true, isNear: false });
  // The second field steps in when the first is null: 15000 - 12345 = 2655.
  expect(item({ clubNextLevelGrowthValue: null, nextLevelNeedGrowthValue: 15_000 })).toMatchObject({
    left: '2655',
  });
});
