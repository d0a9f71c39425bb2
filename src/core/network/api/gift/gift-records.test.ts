/*
 * Checks how gift categories are read and that each form of the answer to a sent gift ends in the
 * same shape.
 */
import { expect, it } from 'vitest';
import { testReadings } from '../test-records';
import { GiftSendResponseDto } from './gift-api';
import { GiftCategoryListResVo } from './gift-category-dto';

// The price '12.9' is cut to 12, and `locked: '1'` turns the status from 1 to 0. The category has
// no id, so the gift keeps its own 4.
testReadings([
  [
    GiftCategoryListResVo,
    {
      categories: [
        {
          categoryCode: 'fun',
          gifts: [{ giftId: 9, price: '12.9', locked: '1', status: 1, fanClubLevelMin: 3, categoryId: 4 }],
        },
      ],
    },
    {
      categories: [
        {
          categoryId: null,
          gifts: [
            { giftId: '9', price: 12, status: 0, requiredLevel: 3, categoryId: 4, categoryCode: 'fun' },
          ],
        },
      ],
    },
  ],
]);

it('A gift that was sent answers with what is left, or with a bare yes or no', () => {
  expect(GiftSendResponseDto.fromRaw(true)).toMatchObject({ success: true, balanceSnapshots: [] });
  // The null among the snapshots is left out instead of failing the answer.
  const given = GiftSendResponseDto.fromRaw({ success: true, balanceSnapshots: [null] });
  expect(given, 'with a balance that is none').toMatchObject({ success: true, balanceSnapshots: [] });
  expect(GiftSendResponseDto.fromRaw('0')).toMatchObject({ success: false });
});
