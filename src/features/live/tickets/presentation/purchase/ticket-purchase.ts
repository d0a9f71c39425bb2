import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import type { ScreenContext } from '@/router/screen-context';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { showDiamondRechargeSheet } from '@/shared/asset/diamond-recharge-sheet';
import {
  amountOf,
  isStillOffered,
  type LiveTicketOption,
  otherAssetOf,
} from '../../domain/live-ticket-option';

export interface LiveTicketPurchase {
  readonly offers: readonly LiveTicketOption[];
  /** Whether the viewer needs no ticket any more. */
  readonly isLetIn: () => Promise<boolean>;
  /** What the room offers by now. */
  readonly readOffers: () => Promise<readonly LiveTicketOption[]>;
  /** Answers whether the viewer has the ticket now; has said why not, unless it fails. */
  readonly buy: (offer: LiveTicketOption) => Promise<boolean>;
}

/** `message` is what the viewer reads, `offers` what they can choose from instead. */
export type TicketPurchaseEnd =
  | { readonly type: 'bought' }
  | { readonly type: 'stopped' }
  | { readonly type: 'failed'; readonly message: string }
  | { readonly type: 'changed'; readonly message: string; readonly offers: readonly LiveTicketOption[] };

/**
 * Buys a ticket at the price that the viewer has seen, or not at all. Whoever has paid and never heard of it tries again, and
 * may have too few diamonds for a second one: so it is asked first whether they need one. Whoever has too few is offered
 * some, which may take minutes, so the offers are read again right before anything is paid.
 */
export async function purchaseTicket(
  screen: ScreenContext,
  seen: LiveTicketOption,
  { isLetIn, readOffers, buy }: Omit<LiveTicketPurchase, 'offers'>,
): Promise<TicketPurchaseEnd> {
  try {
    if (await isLetIn()) return bought(screen);
    if (!screen.isShown) return { type: 'stopped' };
    if (!(await hasEnoughFor(screen, seen)) || !screen.isShown) return { type: 'stopped' };
    const offers = await readOffers();
    if (!screen.isShown) return { type: 'stopped' };
    if (!isStillOffered(seen, offers)) {
      const message = pick(
        '门票价格已更新，请确认后再购买',
        'The tickets have changed. Please check the price before you buy.',
      );
      return { type: 'changed', message, offers };
    }
    return (await buy(seen)) ? bought(screen) : { type: 'failed', message: failure() };
  } catch (error) {
    return { type: 'failed', message: error instanceof ApiException ? error.message : failure() };
  }
}

/** The ticket is bought, whether or not the new balance can be read now. */
function bought({ container }: ScreenContext): TicketPurchaseEnd {
  void refreshDiamondBalance(container);
  return { type: 'bought' };
}

const failure = () => pick('购票失败，请稍后重试', 'Ticket purchase failed. Please try again later.');

/** Of other assets than diamonds nobody knows the balance here: the service says whether there is enough. */
async function hasEnoughFor(screen: ScreenContext, offer: LiveTicketOption): Promise<boolean> {
  if (otherAssetOf(offer)) return true;
  const balance = await refreshDiamondBalance(screen.container);
  if (!screen.isShown) return false;
  return amountOf(offer) <= balance || showDiamondRechargeSheet(screen);
}
