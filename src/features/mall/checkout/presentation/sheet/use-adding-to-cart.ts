/*
 * Runs the step from a chosen variant to the cart: check the stock, add, say so, close the sheet
 * with `addedToCart` as its result. It returns the pair from `useOneAtATime`, whose first item
 * also holds back the way out while adding.
 */
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { cartEditsProvider } from '../../../cart/data/cart';
import { isInStock } from '../../../goods/domain/product-choice';
import type { MallBuyNowDraft } from '../../../shop/domain/confirmation';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import type { ProductSheetEnd } from './open-product-sheet';

/** Puts what is chosen into the cart and closes the sheet. */
export function useAddingToCart(product: MallProductDetailPageData) {
  const sheet = useScreen();
  const edits = useHandle(cartEditsProvider);
  const adding = useOneAtATime(async (chosen: MallBuyNowDraft) => {
    if (!isInStock(product, chosen)) return MvToast.show(sheet, outOfStock());
    // If this rejects, neither the success toast nor the closing follows.
    await edits.add(chosen);
    // The sheet can have gone while the request was on its way, and then there is nothing left to
    // close.
    if (!sheet.isShown) return;
    MvToast.show(sheet, pick('成功加入购物车', 'Added to cart'), { type: 'success' });
    sheet.close({ did: 'addedToCart', unpaid: null } satisfies ProductSheetEnd);
  });
  // Whoever closed it now would hear nothing, and put the same in again.
  useBackGuard(() => !adding[0]);
  return adding;
}

export const outOfStock = () => pick('库存不足', 'Insufficient stock');
