/*
 * Checks the rules for held numbers and for the store's lengths: when renewal is offered, how a
 * list read anew is ordered, and what becomes of odd entries from the service. `held` makes an
 * asset that is neither worn nor a gift and has no end, and the cases change only what they are
 * about.
 */
import { describe, expect, test } from 'vitest';
import type { PrettyNoAssetRes } from '@/core/network/api/user/pretty-no-api';
import { canBeRenewed, digitsOptionsOf, inKnownOrder, inPlace } from './pretty-number';

const DAY = 86_400_000;
const held = (assetId: string, changes: Partial<PrettyNoAssetRes> = {}) =>
  ({
    assetId,
    wearStatus: 0,
    gift: false,
    assetStatus: 1,
    expireTimeMillis: null,
    ...changes,
  }) as PrettyNoAssetRes;

describe('Renewal is offered', () => {
  const notice = { prettyNoRenewNoticeSwitch: true, prettyNoRenewNoticeAdvanceDays: 7 };
  // With 7 days of notice, an end 6 days away means that the notice began a day ago; with an end 8
  // days away it begins tomorrow.
  const inDays = (days: number) => ({ expireTimeMillis: Date.now() + days * DAY });
  test.each([
    ['within the days before the end', inDays(6), notice, true],
    ['not earlier', inDays(8), notice, false],
    [
      'not while the service has the notice off',
      inDays(6),
      { ...notice, prettyNoRenewNoticeSwitch: false },
      false,
    ],
    ['never without an end', {}, notice, false],
    ['whenever the service says that it runs out', { ...inDays(30), assetStatus: 2 }, null, true],
    ['not for a gift', { ...inDays(1), assetStatus: 2, gift: true }, notice, false],
  ])('%s', (_, number, config, isOffered) => {
    expect(canBeRenewed(held('1', number), config as typeof notice)).toBe(isOffered);
  });
});

test('Numbers keep their places when they are read anew, but the worn one leads', () => {
  const before = [held('a', { wearStatus: 1 }), held('b'), held('c')];
  const fresh = [held('new'), held('c', { wearStatus: 1 }), held('b'), held('a')];
  // By old place the order is a, b, c, new, as an unknown id gets place 3, the length of `before`.
  // The worn c then moves to the front, and the others keep their order because sorting is stable.
  expect(inKnownOrder(fresh, before).map(({ assetId }) => assetId)).toEqual(['c', 'a', 'b', 'new']);
  expect(inPlace(fresh, before).map(({ assetId }) => assetId)).toEqual(['a', 'b', 'c', 'new']);
  // `toBe` asks for the very same array: with nothing known before, no sorting takes place.
  expect(inKnownOrder(fresh, [])).toBe(fresh);
});

test('Lengths come from the service in their order, each once; without any there are eight', () => {
  const said = [
    { code: '6', label: '六位' },
    { code: ' 3 ', label: ' 三位 ' },
    { code: '6', label: 'again' },
    { code: 'x', label: 'no number' },
    { code: '4', label: ' ' },
  ];
  expect(digitsOptionsOf(said)).toEqual([
    { digits: 3, label: '三位' },
    { digits: 6, label: '六位' },
  ]);
  // A length of 0 is dropped, which leaves no option and brings in the built-in eight.
  expect(digitsOptionsOf([{ code: '0', label: 'none' }]).map(({ digits }) => digits)).toEqual([
    1, 2, 3, 4, 5, 6, 7, 8,
  ]);
});
