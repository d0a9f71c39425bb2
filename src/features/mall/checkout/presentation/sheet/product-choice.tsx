/*
 * Shows the chosen variant of a product with its picture, price and quantity, and below it the
 * section where another variant can be picked. It holds no state of its own: `chosen` comes in,
 * and changes go out through `onChanged` with just the fields that differ. The stepper sends a
 * quantity alone, while picking a variant sends the id and a quantity together.
 */
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { MallCartPicture } from '../../../cart/presentation/mall-cart-picture';
import { MallQuantityStepper } from '../../../cart/presentation/mall-quantity-stepper';
import { productPreviewImageUrl } from '../../../goods/domain/product-choice';
import { MallProductSpecSection } from '../../../goods/presentation/specification/mall-product-spec-section';
import type { MallBuyNowDraft } from '../../../shop/domain/confirmation';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { quantityOf } from '../../domain/product-draft';
import styles from './product-sheet.module.css';

export type ProductChange = Partial<Pick<MallBuyNowDraft, 'skuId' | 'quantity'>>;

export interface ProductChoiceProps {
  readonly product: MallProductDetailPageData;
  readonly chosen: Pick<MallBuyNowDraft, 'skuId' | 'quantity'>;
  readonly disabled: boolean;
  readonly onChanged: (change: ProductChange) => void;
}

/** Which variant, and how many of it. */
export function ProductChoice({ product, chosen, disabled, onChanged }: ProductChoiceProps) {
  const sku = product.skuChoices.find(({ skuId }) => skuId === chosen.skuId);
  const choose = (skuId: string) => {
    const next = product.skuChoices.find((choice) => choice.skuId === skuId);
    // The stock differs between variants, so the quantity is worked out anew and leaves in the
    // same change as the id. The spec section isn't given `disabled`, so that is checked here.
    if (next && !disabled) onChanged({ skuId, quantity: quantityOf(next, chosen.quantity) });
  };
  // With a stock of 0, or no variant found, the stepper's `max` is still 1 and so never falls
  // below its `min`.
  return (
    <>
      <div className={styles.product}>
        <MallCartPicture url={sku?.pic || productPreviewImageUrl(product)} />
        <div className={styles.words}>
          <MvPrice price={sku?.price ?? product.price} style={PRICE} />
          <div className={styles.quantity}>
            <MallQuantityStepper
              value={chosen.quantity}
              min={1}
              max={Math.max(1, sku?.stock ?? 1)}
              disabled={disabled}
              onChanged={(quantity) => onChanged({ quantity })}
            />
          </div>
        </div>
      </div>
      <MallProductSpecSection product={product} selectedSkuId={chosen.skuId} onSelect={choose} />
    </>
  );
}

const PRICE = { fontSize: 24 };
