/*
 * Goes through the choices that a viewer can have made in the sheet and checks which gift
 * resolveSelectedGift answers, for members and others, and that it is never a locked one.
 */
import { expect, it } from 'vitest';
import { type GiftChoice, resolveSelectedGift } from './gift-selection';
import { testGift } from './test-gifts';

const forMembers = testGift('club', { requireFanClub: true, locked: true, status: 0 });
/**
 * The members' gift stands first, so choosing 'a' proves that it was passed over.
 */
const offered = [forMembers, testGift('a'), testGift('b')];

it.each<[string, Partial<GiftChoice>, isMember: boolean, id: string | undefined]>([
  ['the chosen one', { giftId: 'b' }, false, 'b'],
  ['the first, before anybody has chosen', { isOpen: true }, false, 'a'],
  ['none after another tab was chosen', {}, false, undefined],
  ['the first for a chosen one that is gone', { giftId: 'gone', isOpen: true }, false, 'a'],
  ['none that is for members', { giftId: 'club' }, false, undefined],
  ['a member’s', { giftId: 'club' }, true, 'club'],
])('selects %s', (_, choice, isMember, id) => {
  const selected = resolveSelectedGift(
    { categoryId: 0, giftId: null, isOpen: false, ...choice },
    offered,
    isMember,
  );
  expect(selected?.id).toBe(id);
  // No gift counts as not locked; for the member this shows that the chosen gift was unlocked.
  expect(selected?.locked ?? false).toBe(false);
});
