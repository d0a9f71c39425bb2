import type { NicknameChangePreview } from '@/shared/ports/auth';

/** What the next change of the nickname costs the user. */
export interface NicknameModifyQuota {
  readonly remainingFreeCount: number;
  readonly diamondCost: number;
  readonly cardCount: number;
  readonly nextPayType: NicknameChangePreview['nextPayType'];
  /** The service has said so. Until then nobody knows what a change would cost. */
  readonly isLoaded: boolean;
}

const USUAL_COST = 500;

export const NicknameModifyQuota = {
  placeholder: {
    remainingFreeCount: 3,
    diamondCost: USUAL_COST,
    cardCount: 0,
    nextPayType: 'unknown',
    isLoaded: false,
  } satisfies NicknameModifyQuota,

  fromPreview({
    remainingFreeCount,
    cardCount,
    nextPayType,
    nextChangeFee,
  }: NicknameChangePreview): NicknameModifyQuota {
    const diamondCost = nextChangeFee > 0 ? Math.max(1, Math.round(nextChangeFee)) : USUAL_COST;
    return { remainingFreeCount, diamondCost, cardCount, nextPayType, isLoaded: true };
  },

  /** 0 when the change is free or paid with a card. */
  requiredDiamonds({ remainingFreeCount, nextPayType, diamondCost }: NicknameModifyQuota): number {
    const isPaid = remainingFreeCount < 1 && nextPayType !== 'free' && nextPayType !== 'card';
    return isPaid ? diamondCost : 0;
  },
};
