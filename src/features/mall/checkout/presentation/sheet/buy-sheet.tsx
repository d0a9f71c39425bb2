import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { CheckoutAddressRow } from '../../../addresses/presentation/checkout-address-row';
import { isInStock } from '../../../goods/domain/product-choice';
import { shopKey } from '../../../shop/domain/confirmation';
import { isSent } from '../../../shop/domain/product';
import { isPricing } from '../../domain/checkout-state';
import { canHaveInvoice } from '../../domain/order-lines';
import { InvoiceRow } from '../invoice/invoice-row';
import { PaymentCard } from '../pay/payment-card';
import { payAct } from '../pay-act';
import { RemarkRow } from '../remark-row';
import { ShippingRow } from '../shipping-row';
import { useCheckout } from '../use-checkout';
import type { ProductSheetProps } from './cart-sheet';
import type { ProductSheetEnd } from './open-product-sheet';
import { ProductChoice } from './product-choice';
import styles from './product-sheet.module.css';
import { outOfStock, useAddingToCart } from './use-adding-to-cart';

export interface BuySheetProps extends ProductSheetProps {
  readonly checkoutId: string;
  /** What is chosen can also go into the cart. */
  readonly withCart: boolean;
}

/** A small checkout: what, how many, where to, and what it costs. */
export function BuySheet({ product, onChosen, checkoutId, withCart }: BuySheetProps) {
  const sheet = useScreen();
  const shown = useCheckout(checkoutId, (unpaid) =>
    sheet.close({ did: 'ordered', unpaid } satisfies ProductSheetEnd),
  );
  const [isAdding, add] = useAddingToCart(product);
  const { checkout, state, isBusy } = shown;
  const { goods } = state.question;
  const isLocked = isBusy || isAdding || state.stage !== 'choosing';
  useBackGuard(() => !isBusy);
  const skuId = goods && 'prodId' in goods ? goods.skuId : '';
  // Also when the service has none of what the user chose, and the sheet is back at what was chosen before.
  useEffect(() => {
    if (skuId) onChosen(skuId);
  }, [skuId, onChosen]);
  // Another account has signed in.
  if (!goods || !('prodId' in goods)) return null;

  const confirmation = state.price?.confirmation;
  const shop = confirmation?.shopGroups[0];
  // Beside another button there is no room for it.
  const pay = payAct(shown, isSent(product) && !withCart ? shop?.transFee : 0);
  const isSoldOut = state.stage === 'choosing' && !isInStock(product, goods);
  const button = { size: 'large', width: Number.POSITIVE_INFINITY, height: 44 } as const;
  return (
    <div className={styles.sheet}>
      <div className={styles.handle} />
      <MvScrollView className={styles.body}>
        <div className={styles.rows}>
          <CheckoutAddressRow
            forBuyNowSheet
            orderedTo={state.stage === 'choosing' ? null : state.question.address}
          />
        </div>
        <div className={styles.card}>
          <ProductChoice
            product={product}
            chosen={goods}
            disabled={isLocked}
            onChanged={(change) => checkout.changeProduct(change)}
          />
        </div>
        {!shop && !isSoldOut && isPricing(state) && <RowsToCome count={isSent(product) ? 3 : 2} />}
        {shop && (
          <div className={styles.rows} inert={state.stage !== 'choosing'}>
            <RemarkRow
              remark={state.remarks[shopKey(shop)] ?? shop.remarks}
              onChanged={(remark) => checkout.remark(shopKey(shop), remark)}
            />
            {isSent(product) && <ShippingRow amount={shop.transFee} />}
            {canHaveInvoice(confirmation) && <InvoiceRow proposed={confirmation.invoiceDraft} />}
          </div>
        )}
        <PaymentCard />
      </MvScrollView>
      <div className={styles.foot}>
        {withCart && (
          <MvButton
            {...button}
            variant="outline"
            label={pick('加入购物车', 'Add to cart')}
            loading={isAdding}
            disabled={isBusy}
            onPressed={() => void add(goods)}
          />
        )}
        <MvButton
          {...button}
          {...pay}
          // It has no price, however often that is asked for.
          {...(isSoldOut && {
            label: pick('立即支付', 'Pay now'),
            loading: false,
            onPressed: () => MvToast.show(sheet, outOfStock()),
          })}
          // What is in the cart closes the sheet, whatever else is under way.
          disabled={isAdding}
          gradient={mvAccentGradient}
        />
      </div>
    </div>
  );
}

/** What comes with the price has its room before, or the variants would move away from under a finger. */
function RowsToCome({ count }: { readonly count: number }) {
  return (
    <div className={styles.rows} aria-hidden="true">
      {Array.from({ length: count }, (_, at) => at).map((at) => (
        <div key={at} className={styles.toCome}>
          <MvSkeleton width={64} height={14} />
          <MvSkeleton width={120 - 20 * at} height={14} />
        </div>
      ))}
    </div>
  );
}
