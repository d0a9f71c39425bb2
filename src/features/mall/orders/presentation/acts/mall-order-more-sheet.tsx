/*
 * Shows a bottom sheet with three ways out of the orders: the cart, the addresses and the
 * favorites. A tap first closes the sheet and then opens the place from the page that remains. The
 * places differ just in icon, label and the function that opens them, so another one needs no new
 * logic.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mall-order-more-sheet.module.css';

/** The way from the orders to the rest of the mall. */
export const MallOrderMoreSheet = {
  // The destinations are handed over as functions and not called here; Place calls one after a
  // tap, with the screen to start from.
  show: (screen: ScreenContext): Promise<unknown> =>
    MvBottomSheet.show(
      screen,
      <div className={styles.places}>
        <Place icon={MvSvgIcon.cart} label={pick('购物车', 'Cart')} open={AppRouteFacade.pushMallCart} />
        <Place
          icon={MvSvgIcon.position}
          label={pick('我的地址', 'My addresses')}
          open={AppRouteFacade.pushMallAddresses}
        />
        <Place
          icon={MvSvgIcon.addToFavorites}
          label={pick('我的收藏', 'My favorites')}
          open={AppRouteFacade.pushMallProductCollection}
        />
      </div>,
      { title: pick('更多', 'More'), showDivider: false },
    ),
};

interface PlaceProps {
  readonly icon: MvSvgIconSource;
  readonly label: string;
  /**
   * Receives the page left after the sheet has closed, not the sheet. Its result is not awaited.
   */
  readonly open: (screen: ScreenContext) => unknown;
}

function Place({ icon, label, open }: PlaceProps) {
  const sheet = useScreen();
  const leave = async () => {
    // Closing comes first, as the sheet's own screen is no place to open a page from once it is
    // gone. If no page comes back, nothing is opened.
    const page = await sheet.closeAndGoOn();
    if (page) open(page);
  };
  return (
    <MvTapSurface className={styles.place} role="button" onTap={leave}>
      <span className={styles.disc}>
        <MvSvg icon={icon} size={w(24)} />
      </span>
      {label}
    </MvTapSurface>
  );
}
