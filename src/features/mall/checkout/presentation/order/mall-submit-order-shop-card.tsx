/*
 * Draws one order line as a card, with the quantity to buy, the note to the shop and, where they
 * apply, shipping and invoice. Quantity and note are read from the checkout state first and from
 * the order itself where the user has set nothing. Edits are handed to `checkout`; the card keeps
 * none of them, so they show once `state` comes back changed.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { shownCartProvider } from '../../../cart/data/cart';
import { mallCartLineMaxPurchasableQty } from '../../../cart/domain/cart-edits';
import { MallCartPicture } from '../../../cart/presentation/mall-cart-picture';
import { MallQuantityStepper } from '../../../cart/presentation/mall-quantity-stepper';
import { shopKey } from '../../../shop/domain/confirmation';
import type { Checkout } from '../../data/checkout';
import { type CheckoutState, lineKey } from '../../domain/checkout-state';
import type { OrderLineCard } from '../../domain/order-lines';
import { InvoiceRow } from '../invoice/invoice-row';
import { RemarkRow } from '../remark-row';
import { ShippingRow } from '../shipping-row';
import styles from './mall-submit-order-shop-card.module.css';

export interface MallSubmitOrderShopCardProps extends OrderLineCard {
  readonly checkout: Checkout;
  readonly state: CheckoutState;
  /**
   * Decided by the caller. The card doesn't check whether the order can have an invoice.
   */
  readonly showsInvoice: boolean;
}

/** Something that is bought. Its note is the shop's, whichever of the shop's cards it is written on. */
export function MallSubmitOrderShopCard({
  shop,
  line,
  shipping,
  checkout,
  state,
  showsInvoice,
}: MallSubmitOrderShopCardProps) {
  // What the user has set goes before what the order came with: a line of 2 that was changed to 3
  // shows 3, and without an entry it shows 2.
  const quantity = state.quantities[lineKey(line)] ?? line.quantity;
  // The null check has to come first, since `in` throws on null. Goods with a `prodId` get the
  // stepper even if their line has the basket id '0'.
  const isProduct = state.question.goods !== null && 'prodId' in state.question.goods;
  const most = useWatch(shownCartProvider, ({ data }) => {
    const inCart = data?.lines.find(({ basketId }) => basketId === line.basketId);
    return mallCartLineMaxPurchasableQty(inCart ?? { stock: 0 });
  });
  // Two cards of one shop have the same key, so they read and write a single entry in
  // `state.remarks`.
  const key = shopKey(shop);
  return (
    <div className={styles.card}>
      <div className={styles.product}>
        <MallCartPicture url={line.pic} />
        <div className={styles.words}>
          <div className={styles.head}>
            <strong>{line.prodName}</strong>
            <MvPrice price={line.unitPrice} />
          </div>
          <span className={styles.spec}>
            {pick('商品数量 ', 'Qty ')}
            {line.specText} ×{quantity}
          </span>
          <div className={styles.foot}>
            {isProduct || line.basketId !== '0' ? (
              <MallQuantityStepper
                value={quantity}
                min={1}
                max={most}
                disabled={state.stage !== 'choosing'}
                onChanged={(next) => checkout.changeQuantity(line, next)}
              />
            ) : (
              `×${quantity}`
            )}
          </div>
        </div>
      </div>
      <RemarkRow
        remark={state.remarks[key] ?? shop.remarks}
        onChanged={(remark) => checkout.remark(key, remark)}
      />
      {shipping !== null && <ShippingRow amount={shipping} />}
      {showsInvoice && <InvoiceRow proposed={state.price?.confirmation.invoiceDraft ?? null} />}
    </div>
  );
}
