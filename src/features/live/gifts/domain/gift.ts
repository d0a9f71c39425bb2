import { type GiftEffect, isPlayableFullscreenEffect } from './gift-effect';

/** What viewers give an anchor. */
export interface Gift {
  readonly id: string;
  readonly categoryId: number;
  readonly categoryCode: string;
  readonly categoryName: string;
  readonly name: string;
  /** In diamonds. */
  readonly price: number;
  readonly coverImageUrl: string;
  readonly effectFileUrl: string;
  /** 1 with a film over the whole screen, 2 with an effect without a file, 0 with none. */
  readonly effectKind: number;
  /** 1 for one that is in use. */
  readonly status: number;
  readonly growthValue: number;
  readonly growthMultiplier: number;
  readonly heatWeight: number;
  readonly requireFanClub: boolean;
  readonly requiredFanClubLevel: number;
  readonly locked: boolean;
  /** 2 for a gift that only members of the fan club send. */
  readonly lockedReason: number;
  readonly badgeType: string;
  readonly tagText: string;
  readonly tagColor: string;
  readonly effects: readonly GiftEffect[];
}

/** The effect to play for so many; among several the first of the lowest order. */
export function fullscreenEffectForQuantity({ effects }: Gift, quantity: number): GiftEffect | null {
  const fits = ({ minQuantity, maxQuantity }: GiftEffect) =>
    minQuantity <= quantity && (maxQuantity < 1 || maxQuantity >= quantity);
  const [first = null] = effects
    .filter((effect) => isPlayableFullscreenEffect(effect) && fits(effect))
    .sort((a, b) => a.sortOrder - b.sortOrder);
  return first;
}

export const canSend = ({ status, locked, price }: Gift): boolean => status === 1 && !locked && price >= 1;

export const hasGiftTag = ({ tagText, tagColor }: Gift): boolean =>
  Boolean(tagText.trim() && tagColor.trim());

/** What a member of the anchor's fan club may send of what is locked for others. */
export function unlockedForActiveFanClubMember(gift: Gift): Gift {
  const isForMembers = gift.requireFanClub || gift.lockedReason === 2 || gift.requiredFanClubLevel > 0;
  return gift.locked && isForMembers ? { ...gift, locked: false, lockedReason: 0, status: 1 } : gift;
}
