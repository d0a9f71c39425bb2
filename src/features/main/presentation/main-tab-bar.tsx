/*
 * Draws the tabs from a fixed table, with a separate button for going live. It keeps no selection
 * of its own: the parent says which tab is current, and taps are reported through onSelect and
 * onLive. The unread number is watched in a small wrapper around the message icon, so a new count
 * redraws the badge without the whole bar.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { Tab } from '@/router/page-route';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './main-tab-bar.module.css';
import { messageTabUnreadProvider } from './message-tab-unread';

/**
 * The position is the tab's number: it is compared with current and handed to onSelect. Moving a
 * row therefore changes where its tap leads, and MESSAGE must move along with its row.
 */
const tabs = [
  { zh: '首页', en: 'Home', icon: AppSvgIcon.home, selectedIcon: AppSvgIcon.homClick },
  { zh: '广场', en: 'Square', icon: AppSvgIcon.mall, selectedIcon: AppSvgIcon.mallClick },
  { zh: '消息', en: 'Message', icon: AppSvgIcon.message, selectedIcon: AppSvgIcon.messageClick },
  { zh: '我的', en: 'Profile', icon: AppSvgIcon.mine, selectedIcon: AppSvgIcon.mineClick },
] as const;
const MESSAGE = 2;

interface MainTabBarProps {
  readonly current: Tab;
  /** Also told of the current one. */
  readonly onSelect: (tab: Tab) => void;
  /**
   * Going live is no tab: its button stands outside the tablist and has no selected state.
   */
  readonly onLive: () => void;
}

/** The four tabs, and in their middle the button that leads to going live. */
export function MainTabBar({ current, onSelect, onLive }: MainTabBarProps) {
  return (
    <div className={styles.bar}>
      <div role="tablist" className={styles.tabs}>
        {tabs.map(({ zh, en, icon, selectedIcon }, tab) => {
          const isSelected = tab === current;
          // With currentColor the icon follows the text colour of its item, so one CSS colour
          // serves both icon and label.
          const picture = <MvSvg icon={isSelected ? selectedIcon : icon} color="currentColor" />;
          return (
            <MvTapSurface
              key={en}
              role="tab"
              aria-selected={isSelected}
              className={`${styles.item} ${styles.tab}`}
              onTap={() => onSelect(tab as Tab)}
            >
              {tab === MESSAGE ? <Unread>{picture}</Unread> : picture}
              <span className={styles.label}>{pick(zh, en)}</span>
            </MvTapSurface>
          );
        })}
      </div>
      <MvTapSurface
        className={`${styles.item} ${styles.live}`}
        aria-label={pick('直播', 'Live')}
        onTap={onLive}
      >
        <img src={AppLocalImageEnum.live} alt="" width={32} height={32} />
      </MvTapSurface>
    </div>
  );
}

/**
 * A component of its own, because a hook can't be called for just one of the tabs inside the map.
 */
function Unread({ children }: { children: ReactNode }) {
  return (
    <MvBadge count={useWatch(messageTabUnreadProvider)} placement="bottomStart" offset={{ x: 13.5, y: 13 }}>
      {children}
    </MvBadge>
  );
}
