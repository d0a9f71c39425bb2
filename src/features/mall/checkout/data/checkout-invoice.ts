import { Controller, provideController } from '@/core/state/provider';
import type { MallOrderInvoiceDraft } from '../../shop/domain/invoice';

type Choice = MallOrderInvoiceDraft | null | undefined;

class CheckoutInvoice extends Controller<Choice> {
  protected build(): Choice {
    return undefined;
  }

  choose(draft: MallOrderInvoiceDraft | null): void {
    this.state = draft;
  }
}

/** Null for none, undefined as long as nothing was chosen. Stays for the account's next checkout. */
export const checkoutInvoiceProvider = provideController(
  'checkoutInvoiceProvider',
  () => new CheckoutInvoice(),
  { keep: 'account' },
);
