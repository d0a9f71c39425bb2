/*
 * Has a variant and a quantity chosen and puts them into the cart, with no checkout involved. The
 * draft starts from `initial` and lives in the sheet; changes are merged into it, and the button
 * adds it as it stands. A new variant is also told to the opener through `onChosen`.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import type { MallBuyNowDraft } from '../../../shop/domain/confirmation';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { ProductChoice } from './product-choice';
import styles from './product-sheet.module.css';
import { useAddingToCart } from './use-adding-to-cart';

export interface ProductSheetProps {
  readonly product: MallProductDetailPageData;
  readonly onChosen: (skuId: string) => void;
}

export function CartSheet({ product, onChosen, initial }: ProductSheetProps & { initial: MallBuyNowDraft }) {
  const [chosen, choose] = useState(initial);
  const [isAdding, add] = useAddingToCart(product);
  return (
    <div className={styles.sheet}>
      <div className={styles.handle} />
      <MvScrollView className={styles.body}>
        <div className={styles.card}>
          <ProductChoice
            product={product}
            chosen={chosen}
            disabled={isAdding}
            onChanged={(change) => {
              // A change may carry only some of the fields, so the rest is kept from the latest
              // draft.
              choose((now) => ({ ...now, ...change }));
              // A change without a `skuId`, such as one of the quantity alone, isn't reported.
              if (change.skuId) onChosen(change.skuId);
            }}
          />
        </div>
      </MvScrollView>
      <MainActBar
        label={pick('加入购物车', 'Add to cart')}
        loading={isAdding}
        onPressed={() => void add(chosen)}
      />
    </div>
  );
}
