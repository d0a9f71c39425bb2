/*
 * Draws the fixed row of actions under a product and decides, on each tap, whether the action can
 * go ahead. The product comes from the provider that the page watches too, and the chosen variant
 * from the sheet that the page hands in, so this bar has no state of its own. Support and both
 * buying buttons pass through `withProduct`, which answers with an error toast as long as there is
 * no product. The buying buttons then check `missing`, and only without such a reason do they open
 * the sheet. The cart needs no product, just somebody signed in.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { isGuest } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { mallCartBadgeCountProvider } from '@/shared/ports/mall';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { productCardPayload } from '../../domain/product-card-payload';
import { canPurchase, isOnSale, withSkuSelection } from '../../domain/product-choice';
import styles from './mall-product-detail-bottom-bar.module.css';
import { mallProductDetailProvider } from './mall-product-detail-provider';
import type { ProductSheet } from './use-product-sheet';

interface MallProductDetailBottomBarProps {
  readonly prodId: string;
  /**
   * The same object that the page reads the chosen variant from, so a choice made through this bar
   * shows in the page as well.
   */
  readonly sheet: ProductSheet;
}

/** The foot of a product's pages: help, the cart, and the two ways to buy. */
export function MallProductDetailBottomBar({ prodId, sheet }: MallProductDetailBottomBarProps) {
  const screen = useScreen();
  const product = useWatch(mallProductDetailProvider(prodId), ({ data }) => data);
  const inCart = useWatch(mallCartBadgeCountProvider);
  // Undefined without a product, false when it can be bought, and otherwise the words for the
  // reason. Those words serve twice: as the notice over the row and as the toast when a buying
  // button is tapped.
  const missing =
    product &&
    !canPurchase(product) &&
    (isOnSale(product) ? pick('库存不足', 'Insufficient stock') : pick('商品已下架', 'Product unavailable'));

  /** Nothing can be done with a product that isn't there. */
  const withProduct = (act: (known: NonNullable<typeof product>) => void) => () =>
    product
      ? act(product)
      : MvToast.show(screen, pick('商品详情加载失败', 'Failed to load product'), { type: 'error' });
  // Builds a tap handler for one way of buying; the sheet is told which button it was opened from.
  // The buttons stay tappable when something is missing, so that the tap can say why.
  const buy = (offers: 'buy' | 'cart') =>
    withProduct(() => (missing ? MvToast.show(screen, missing) : sheet.open(offers)));
  // Guests are looked for on the tap and not while drawing, so whoever has signed in meanwhile
  // gets to the cart.
  const openCart = () => (isGuest(screen) ? AppRouteFacade.pushLogin : AppRouteFacade.pushMallCart)(screen);

  return (
    <div className={styles.bar}>
      {missing && <div className={styles.notice}>{missing}</div>}
      <div className={styles.row}>
        <Item
          icon={AppSvgIcon.mallService}
          label={pick('客服', 'Support')}
          onTap={withProduct((known) => {
            // The card sent to support is built from the variant chosen in the sheet, as the
            // page's info section is.
            const asked = withSkuSelection(known, sheet.chosenSkuId);
            void AppRouteFacade.pushMallCustomerService(screen, { product: productCardPayload(asked) });
          })}
        />
        <Item icon={AppSvgIcon.mallCart} label={pick('购物车', 'Cart')} count={inCart} onTap={openCart} />
        <i />
        <div className={styles.pill}>
          <MvTapSurface className={styles.toCart} role="button" onTap={buy('cart')}>
            {pick('加入购物车', 'Add to cart')}
          </MvTapSurface>
          <MvTapSurface className={styles.buy} role="button" onTap={buy('buy')}>
            {pick('立即购买', 'Buy now')}
          </MvTapSurface>
        </div>
      </div>
    </div>
  );
}

interface ItemProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  readonly count?: number;
  readonly onTap: () => void;
}

function Item({ icon, label, count = 0, onTap }: ItemProps) {
  return (
    <MvTapSurface className={styles.item} role="button" onTap={onTap}>
      <MvBadge count={count} backgroundColor={mvAccent} offset={{ x: -6, y: -4 }}>
        <MvSvg icon={icon} size={w(22)} />
      </MvBadge>
      {label}
    </MvTapSurface>
  );
}
