/*
 * Draws a row of tiles from a fixed table that gives each its icon, its label in two languages and
 * the route function that a tap calls. The unread count of customer service is watched here and
 * reaches only the tile marked for it. Nothing in the component is written for one particular
 * tile, so a new shortcut is a new entry in the table.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { mallCustomerServiceUnreadProvider } from '@/shared/im/chat/mall-customer-service-unread';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-mall-shortcuts-row.module.css';

/**
 * The route functions are stored here and later called plainly as open(screen), without
 * AppRouteFacade in front, so they must not depend on `this`. The English text is also the React
 * key and has to differ from entry to entry. An entry that leaves out hasUnread gets a count of 0.
 */
const shortcuts = [
  { icon: AppSvgIcon.mallOrder, zh: '我的订单', en: 'My orders', open: AppRouteFacade.pushMallOrders },
  {
    icon: AppSvgIcon.customerServiceMessage,
    zh: '客服消息',
    en: 'Mall support',
    open: AppRouteFacade.pushMallCustomerService,
    hasUnread: true,
  },
  {
    icon: AppSvgIcon.mallAddress,
    zh: '我的地址',
    en: 'My addresses',
    open: AppRouteFacade.pushMallAddresses,
  },
  {
    icon: AppSvgIcon.mallFootprints,
    zh: '商品足迹',
    en: 'Product footprints',
    open: AppRouteFacade.pushMallFootprints,
  },
  {
    icon: AppSvgIcon.mallCollection,
    zh: '我的收藏',
    en: 'My favorites',
    open: AppRouteFacade.pushMallProductCollection,
  },
];

/** What belongs to the user in the mall. */
export function HomeMallShortcutsRow() {
  const screen = useScreen();
  // With 5 unread messages the support tile gets 5 and the others get 0. Every tile has its badge
  // element either way, so all share the same markup.
  const unread = useWatch(mallCustomerServiceUnreadProvider);
  return (
    <div className={styles.row}>
      {shortcuts.map(({ icon, zh, en, open, hasUnread }) => (
        <MvTapSurface key={en} className={styles.tile} onTap={() => void open(screen)}>
          <MvBadge count={hasUnread ? unread : 0} offset={{ x: -4, y: -4 }}>
            <span className={styles.icon}>
              <MvSvg icon={icon} size={w(20)} color="currentColor" />
            </span>
          </MvBadge>
          <span className={styles.label}>{pick(zh, en)}</span>
        </MvTapSurface>
      ))}
    </div>
  );
}
