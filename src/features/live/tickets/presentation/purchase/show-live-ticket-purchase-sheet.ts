/*
 * Offers the tickets in a plain selection list, with leaving the room as the last entry, and calls
 * `buy` for the one taken. Every path ends in one of three outcomes, and an error from `buy`
 * becomes a toast instead of reaching the caller.
 */
import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import type { ScreenContext } from '@/router/screen-context';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { isMonthly, type LiveTicketOption } from '../../domain/live-ticket-option';

export type LiveTicketPurchaseOutcome = 'purchased' | 'exitLive' | 'dismissed';

export interface LiveTicketPurchase {
  readonly options: readonly LiveTicketOption[];
  /** Answers whether the viewer has the ticket now; has said why not, unless it fails. */
  readonly buy: (option: LiveTicketOption) => Promise<boolean>;
}

/** Offers a room's tickets and buys the one that the viewer takes. */
export async function showLiveTicketPurchaseSheet(
  screen: ScreenContext,
  { options, buy }: LiveTicketPurchase,
): Promise<LiveTicketPurchaseOutcome> {
  // Each entry carries the option itself, so the answer can go straight to `buy` without a lookup.
  // With no options, leaving is the only entry.
  const choice = await MvModal.showSelection<LiveTicketOption | 'exitLive'>(
    screen,
    pick('可开通门票或月票继续观看直播', 'Buy a ticket or monthly pass to keep watching'),
    [
      ...options.map((option) => ({ label: labelOf(option), value: option })),
      { label: pick('退出当前直播间', 'Leave this live room'), value: 'exitLive' },
    ],
  );
  if (choice === undefined) return 'dismissed';
  if (choice === 'exitLive') return choice;
  try {
    // On false no toast follows, because `buy` has already told the viewer why.
    return (await buy(choice)) ? 'purchased' : 'dismissed';
  } catch (error) {
    const otherwise = pick('购票失败，请稍后重试', 'Ticket purchase failed. Please try again later.');
    const message = error instanceof ApiException ? error.message : otherwise;
    MvToast.show(screen, message, { type: 'error' });
    return 'dismissed';
  }
}

function labelOf(option: LiveTicketOption): string {
  const kind = isMonthly(option) ? pick('月票', 'Monthly') : pick('门票', 'Ticket');
  // An amount of 0 falls through to the diamond price: 0 and 30 give 30, while 20 and 30 give 20.
  const price = option.payAssetAmount || option.diamondPrice;
  return `${kind} ${price} ${pick('钻石', 'diamonds')}`;
}
