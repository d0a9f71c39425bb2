/*
 * Lays out a strip of four cards, each built by one local helper from an icon, two texts and a way
 * to open its page. Three of them push their route directly. The wallet goes through openSignedIn,
 * which waits until it is known whether somebody is signed in and sends a guest to the login
 * first. A parent that needs the strip's element passes a ref.
 */
import type { Ref } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { r, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mine-quick-actions.module.css';
import { openSignedIn } from './open-signed-in';

/** The four places that a user goes to most. */
export function MineQuickActions({ ref }: { readonly ref?: Ref<HTMLDivElement> }) {
  const screen = useScreen();
  // A function called while rendering, not a component: its cards stand at fixed places in the
  // strip and need no keys. `open` may return a promise, which a tap doesn't wait for.
  const card = (icon: string, title: string, subtitle: string, open: () => unknown) => (
    <MvTapSurface className={styles.card} borderRadius={r(8)} onTap={() => void open()}>
      <span className={styles.title}>
        <MvSvg icon={icon} size={w(16)} color="#fff" />
        <span>{title}</span>
      </span>
      <span className={styles.subtitle}>{subtitle}</span>
    </MvTapSurface>
  );
  return (
    <div ref={ref} className={styles.strip}>
      {card(
        AppSvgIcon.mineQuickOrder,
        pick('我的订单', 'My Orders'),
        pick('查看全部订单', 'View all orders'),
        () => AppRouteFacade.pushMallOrders(screen),
      )}
      {card(
        AppSvgIcon.mineQuickPrettyStore,
        pick('靓号商城', 'Premium ID'),
        pick('选购专属靓号', 'Browse premium IDs'),
        () => AppRouteFacade.pushMinePrettyNumberStore(screen),
      )}
      {card(AppSvgIcon.mineQuickWallet, pick('我的钱包', 'My Wallet'), pick('查看详情', 'View details'), () =>
        openSignedIn(screen, AppRouteFacade.pushMineWallet),
      )}
      {card(
        AppSvgIcon.mineQuickAnchorCenter,
        pick('主播中心', 'Anchor Center'),
        pick('主播后台管控', 'Host back office'),
        () => AppRouteFacade.pushMineAnchorCenter(screen),
      )}
    </div>
  );
}
