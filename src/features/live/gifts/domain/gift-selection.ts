/** What can be chosen in the gift sheet, and what is. */
import { type Gift, unlockedForActiveFanClubMember } from './gift';
import type { GiftCategory } from './gift-catalog';

/** What only members of the host's fan club may give can't even be chosen by others. */
export const isGiftSelectable = ({ requireFanClub }: Gift, isMember: boolean): boolean =>
  !requireFanClub || isMember;

export const resolveSelectedCategory = (
  categories: readonly GiftCategory[],
  id: number,
): GiftCategory | undefined => categories.find((category) => category.id === id) ?? categories[0];

/** In the catalogue's order. */
export const filterByCategory = (gifts: readonly Gift[], { id, code }: GiftCategory): readonly Gift[] =>
  gifts.filter(({ categoryId, categoryCode }) => categoryId === id || (code !== '' && categoryCode === code));

export interface GiftChoice {
  readonly categoryId: number;
  readonly giftId: string | null;
  /** Nobody has chosen yet: the first gift that can be is. */
  readonly isOpen: boolean;
}

/** The chosen gift as the viewer may give it; null for none. */
export function resolveSelectedGift(
  { giftId, isOpen }: GiftChoice,
  offered: readonly Gift[],
  isMember: boolean,
): Gift | null {
  const selectable = offered.filter((gift) => isGiftSelectable(gift, isMember));
  const chosen = selectable.find(({ id }) => id === giftId) ?? (isOpen ? selectable[0] : undefined);
  return chosen ? asGivenBy(chosen, isMember) : null;
}

export const asGivenBy = (gift: Gift, isMember: boolean): Gift =>
  isMember ? unlockedForActiveFanClubMember(gift) : gift;
