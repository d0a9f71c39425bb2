/*
 * Shows the invoice choice of a checkout in a row and opens the page that edits it. The choice
 * lives in `checkoutInvoiceProvider`, where undefined means not chosen yet and null means no
 * invoice; the two must be kept apart.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MallInvoiceEditRoute } from '@/shared/routes/mall-routes';
import type { MallOrderInvoiceDraft } from '../../../shop/domain/invoice';
import { checkoutInvoiceProvider } from '../../data/checkout-invoice';
import { CheckoutRow } from '../checkout-row';

/** Whether there will be an invoice, and for whom. `proposed` counts until the buyer chooses. */
export function InvoiceRow({ proposed }: { proposed: MallOrderInvoiceDraft | null }) {
  const screen = useScreen();
  const invoice = useHandle(checkoutInvoiceProvider);
  const chosen = useWatch(checkoutInvoiceProvider);
  // `??` would bring the proposal back after the buyer has declined an invoice.
  const draft = chosen === undefined ? proposed : chosen;
  const edit = async () => {
    // A missing proposal goes as undefined, which opens the page with an invoice wanted; a
    // declined one goes as null and opens it on none.
    const next = await screen.push(
      MallInvoiceEditRoute.to({}, chosen === undefined ? (proposed ?? undefined) : chosen),
    );
    // Null is stored as a choice; undefined changes nothing.
    if (next !== undefined) invoice.choose(next);
  };
  return <CheckoutRow label={pick('发票', 'Invoice')} value={wordsOf(draft)} onTap={() => void edit()} />;
}

function wordsOf(draft: MallOrderInvoiceDraft | null): string {
  if (!draft) return pick('本次不开具发票', 'No invoice for this order');
  // A name of nothing but spaces counts as empty, and the kind of buyer stands in for it.
  const name =
    draft.headerName.trim() ||
    (draft.header === 'company' ? pick('单位', 'Company') : pick('个人', 'Individual'));
  return pick(`电子(商品明细-${name})`, `E-invoice(product details-${name})`);
}
