/*
 * Draws the mall's header row, a search surface beside a cart with its count. The search surface
 * only looks like a field: it takes no text, and a tap on it, the button label included, leads to
 * the search page. The cart count is watched, so the header follows it, and both taps hand the
 * current screen to the route facade.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { mallCartBadgeCountProvider } from '@/shared/ports/mall';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-mall-search-cart-header.module.css';

/** Stays at the top whatever is scrolled below. */
export function HomeMallSearchCartHeader() {
  const screen = useScreen();
  // One value feeds both the badge and the cart's label, so a screen reader is told the number
  // behind the badge: 3 gives 'Cart, 3', and an empty cart is still named, as 'Cart, 0'.
  const count = useWatch(mallCartBadgeCountProvider);
  return (
    <div className={styles.header}>
      <MvTapSurface
        className={styles.search}
        aria-label={pick('搜索商品', 'Search products')}
        onTap={() => AppRouteFacade.pushHomeMallSearch(screen)}
      >
        <MvSvg icon={AppSvgIcon.mallSearch} size={w(16)} color="#9e9e9e" />
        <span className={styles.hint}>{pick('搜搜家乡的好味道', 'Regional treats and specialties')}</span>
        <span className={styles.button}>{pick('搜索', 'Search')}</span>
      </MvTapSurface>
      <MvTapSurface
        className={styles.cart}
        aria-label={pick(`购物车，${count} 件`, `Cart, ${count}`)}
        onTap={() => AppRouteFacade.pushMallCart(screen)}
      >
        <MvBadge count={count} offset={{ x: -8, y: -6 }}>
          <MvSvg icon={MvSvgIcon.cart} size={w(24)} color="currentColor" />
        </MvBadge>
      </MvTapSurface>
    </div>
  );
}
