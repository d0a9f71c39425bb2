/*
 * Lays out the home page as three pager tabs and ties two app-wide signals to the pager. A request
 * for a tab, kept in a provider, turns the pager and is then cleared. A reselect of the home
 * branch, or a tap on the tab already shown, becomes a bump that carries a tab's index; the pages
 * listen for it, compare it with their own place and renew themselves.
 */
import { useRef } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useHandle, useListen } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { homePortalSubTabRequestProvider } from '@/shared/shell/home-portal-sub-tab-request';
import {
  homeBranchReselectRefreshProvider,
  homeSubTabReselectRefreshProvider,
} from '@/shared/shell/reselect-refresh';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-page.module.css';
import { HOME_TABS } from './home-tabs';
import { HomeLivePage } from './live/home-live-page';
import { HomeMallPage } from './mall/home-mall-page';
import { HomeRecommendPage } from './recommend/home-recommend-page';

/** The first page after the splash. */
export function HomePage() {
  const screen = useScreen();
  const tabs = usePagerController();
  const reselected = useHandle(homeSubTabReselectRefreshProvider);
  const requests = useHandle(homePortalSubTabRequestProvider);
  // The branch's signal is passed on with the pager's index at that moment: with the mall shown, 2
  // is bumped.
  useListen(homeBranchReselectRefreshProvider, () => reselected.bump(tabs.index));
  // Takes back the frame callback of the latest request. It starts as a no-op, so the first
  // request needs no check.
  const cancel = useRef(() => {});
  useListen(
    homePortalSubTabRequestProvider,
    (index) => {
      // Comes before the check for null, so that a request withdrawn before its frame turns
      // nothing.
      cancel.current();
      if (index === null) return;
      cancel.current = afterFrame(() => {
        // An index outside 0 to 2, say 7, turns nothing but is cleared all the same, so it isn't
        // delivered again at the next mounting.
        if (Object.values<number>(HOME_TABS).includes(index)) void tabs.animateTo(index);
        requests.clear();
      });
    },
    { immediate: true },
  );

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="threeColorsVariant1"
      backgroundColor="#f1f2f6"
      body={
        <MvTabPages
          controller={tabs}
          headerClassName={styles.header}
          labelMode="animated"
          isScrollable
          // In the order of `HOME_TABS`.
          tabs={[
            { label: pick('推荐', 'Recommend'), page: <HomeRecommendPage /> },
            { label: pick('直播', 'Live'), page: <HomeLivePage /> },
            { label: pick('商城', 'Mall'), page: <HomeMallPage /> },
          ]}
          // What a finger turns to is there before it comes.
          ahead={1}
          onTap={(index, isReselected) => {
            if (isReselected) reselected.bump(index);
          }}
          trailing={
            <MvTapSurface
              className={styles.search}
              aria-label={pick('搜索', 'Search')}
              onTap={() => AppRouteFacade.pushSearch(screen)}
            >
              <MvSvg icon={MvSvgIcon.search} size={w(22)} color="currentColor" />
            </MvTapSurface>
          }
        />
      }
    />
  );
}
