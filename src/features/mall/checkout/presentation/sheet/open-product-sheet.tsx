/*
 * Takes a product from its id to a finished choice and tells the caller what was done. Before a
 * sheet opens, the product must be readable, the screen still on top, a shop and a variant there,
 * and the user signed in; otherwise the answer is 'nothing'. The sheet then starts from a default
 * draft, reports variants through `onChosen` and closes with a `ProductSheetEnd`.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import type { Destination } from '@/router/typed-route';
import { isGuest } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { ProductSheetAnswer, ProductSheetQuestion } from '@/shared/ports/mall';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mallProductDetailProvider } from '../../../goods/presentation/product/mall-product-detail-provider';
import { openCheckout } from '../../../shop/domain/open-checkout';
import { readForAct } from '../../../shop/presentation/read-for-act';
import { buildDefaultMallBuyNowDraft, initialSku, quantityOf } from '../../domain/product-draft';
import { BuySheet } from './buy-sheet';
import { CartSheet } from './cart-sheet';

/** How the sheet closes by itself. */
export interface ProductSheetEnd {
  readonly did: ProductSheetAnswer['did'];
  /** Where what was ordered can still be paid. */
  readonly unpaid: Destination | null;
}

/** Shows the sheet in which a variant of a product is chosen and bought, or put into the cart. */
export async function openProductSheet(
  screen: ScreenContext,
  { prodId, offers, skuId, quantity = 1 }: ProductSheetQuestion,
): Promise<ProductSheetAnswer> {
  const { container } = screen;
  const nothing = { skuId: '', did: 'nothing' } as const;
  // A product that can't be read has been reported.
  const product = await readForAct(screen, mallProductDetailProvider(prodId)).catch(() => null);
  // Reading takes time, and something else may cover the screen by then. Of two quick taps, the
  // second stops here.
  if (!product || !screen.isOnTop) return nothing;
  const sku = initialSku(product, skuId);
  if (!product.shopId || !sku) {
    const words = product.shopId
      ? pick('暂无可选规格', 'No variants available')
      : pick('店铺信息缺失，暂无法加购', 'Missing shop info; cannot add to cart');
    MvToast.show(screen, words);
    return nothing;
  }
  if (isGuest(screen)) {
    // Signing in doesn't lead on to the sheet; the product has to be tapped again.
    await AppRouteFacade.pushLogin(screen);
    return nothing;
  }

  // Kept outside the sheet, so the last variant is answered even when the sheet is dismissed and
  // `did` is 'nothing'.
  let chosenSkuId = sku.skuId;
  const props = {
    product,
    onChosen: (skuId: string) => {
      chosenSkuId = skuId;
    },
  };
  const goods = buildDefaultMallBuyNowDraft(product, sku, quantityOf(sku, quantity));
  const end = await openSheet<ProductSheetEnd>(screen, {
    label: product.prodName,
    avoidKeyboard: true,
    contentPulls: true,
    children:
      offers === 'cart' ? (
        <CartSheet {...props} initial={goods} />
      ) : (
        <BuySheet {...props} checkoutId={openCheckout(container, { goods })} withCart={offers === 'both'} />
      ),
  });
  // Not awaited, so the caller has its answer without waiting for the pushed screen.
  if (end?.unpaid && screen.isShown) void screen.push(end.unpaid);
  return { skuId: chosenSkuId, did: end?.did ?? 'nothing' };
}
