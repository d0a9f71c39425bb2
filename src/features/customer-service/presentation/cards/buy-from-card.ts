/*
 * Takes the user from a product card to the checkout. The product is read by the card's prodId,
 * variantToBuy picks a variant in stock, and the draft made of both is pushed to the checkout's
 * route. A product off sale, a lack of stock or a failure ends in a toast instead.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { buildDefaultMallBuyNowDraft } from '@/features/mall/checkout/domain/product-draft';
import { isOnSale } from '@/features/mall/goods/domain/product-choice';
import { openCheckout } from '@/features/mall/shop/domain/open-checkout';
import type { ScreenContext } from '@/router/screen-context';
import { readProductProvider } from '@/shared/ports/mall';
import { MallSubmitOrderRoute } from '@/shared/routes/mall-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { CustomerServiceProductCard } from '../../domain/message-cards';
import { variantToBuy } from '../../domain/variant-to-buy';

/** Leads to a checkout of exactly what the card shows, at today's price. Ends when the user is back. */
export async function buyFromCard(screen: ScreenContext, card: CustomerServiceProductCard): Promise<void> {
  const { container } = screen;
  // The read may end after the user has left, and an error about it would then puzzle them on
  // another page.
  const tell = (words: string) => screen.isShown && MvToast.show(screen, words, { type: 'error' });
  try {
    const product = await container.read(readProductProvider)(card.prodId);
    if (!isOnSale(product)) return void tell(pick('商品已下架', 'Product unavailable'));
    const sku = variantToBuy(product, card);
    if (!sku) return void tell(pick('库存不足', 'Insufficient stock'));
    // At least 1 and at most the stock: a card for 5 with 2 in stock buys 2, a card for 0 buys 1.
    // The stock itself is above 0, as variantToBuy returns no other.
    const quantity = Math.max(1, Math.min(sku.stock, card.prodCount));
    const goods = buildDefaultMallBuyNowDraft(product, sku, quantity);
    // The user may have opened another page during the read, and the checkout must not cover it.
    if (!screen.isOnTop) return;
    // Where the card's variant is still listed, a different one can only mean that it is sold out,
    // which is what the words say.
    if (sku.skuId !== card.skuId && product.skuChoices.some(({ skuId }) => skuId === card.skuId))
      MvToast.show(null, pick(`所选规格已售罄，已换成“${sku.label}”`, `Sold out. Changed to “${sku.label}”`));
    await screen.push(MallSubmitOrderRoute.to({}, openCheckout(container, { goods })));
  } catch (error) {
    Log.w('[CustomerServiceProductBubble] 商品加载失败', error);
    tell(pick('商品详情加载失败', 'Failed to load product'));
  }
}
