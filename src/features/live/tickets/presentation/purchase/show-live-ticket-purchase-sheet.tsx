import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { openDialog } from '@/uikit/feedback/dialog/open-dialog';
import { LiveTicketPurchaseDialog } from './live-ticket-purchase-dialog';
import type { LiveTicketPurchase } from './ticket-purchase';

/** `dismissed`: the viewer has decided nothing. */
export type LiveTicketPurchaseOutcome = 'purchased' | 'exitLive' | 'dismissed';

export interface LiveTicketPurchaseSheetOptions extends LiveTicketPurchase {
  /** Whether a tap beside the dialog closes it. */
  readonly barrierDismissible: boolean;
}

/** Offers a room's tickets and buys the one that the viewer takes. */
export async function showLiveTicketPurchaseSheet(
  screen: ScreenContext,
  { barrierDismissible, ...purchase }: LiveTicketPurchaseSheetOptions,
): Promise<LiveTicketPurchaseOutcome> {
  const outcome = await openDialog<LiveTicketPurchaseOutcome>(screen, {
    label: pick('免费试看结束', 'Free preview ended'),
    barrierDismissible,
    barrier: 'blur',
    entrance: 'grow',
    children: <LiveTicketPurchaseDialog {...purchase} />,
  });
  return outcome ?? 'dismissed';
}
