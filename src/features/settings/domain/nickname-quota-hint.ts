/*
 * Turns a quota into one line of text, taking the first case that fits: card, then free change,
 * then diamonds.
 */
import { pick } from '@/core/l10n/pick';
import type { NicknameModifyQuota } from './nickname-modify-quota';

/** How the next change is paid, in a line. */
export function nicknameQuotaHint(quota: NicknameModifyQuota): string {
  const { nextPayType, cardCount, remainingFreeCount, diamondCost } = quota;
  // The card goes first: with 'card' and 2 free changes left, the line still speaks of the card.
  if (nextPayType === 'card')
    return pick(
      `本次将使用改名卡（剩余 ${cardCount} 张）`,
      `This change uses a rename card (${cardCount} left)`,
    );
  if (remainingFreeCount > 0 || nextPayType === 'free')
    return pick(
      `剩余修改次数 ${remainingFreeCount} 次`,
      `${remainingFreeCount} free ${remainingFreeCount === 1 ? 'change' : 'changes'} left`,
    );
  return pick(`本次修改需花费：${diamondCost}钻石`, `This change costs: ${diamondCost} diamonds`);
}
