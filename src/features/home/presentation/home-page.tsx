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
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './home-page.module.css';
import { HomeLivePage } from './live/home-live-page';
import { HomeMallPage } from './mall/home-mall-page';
import { HomeRecommendPage } from './recommend/home-recommend-page';

/** In the order of `HOME_TABS`. */
const pages = [HomeRecommendPage, HomeLivePage, HomeMallPage];

/** The first page after the splash. */
export function HomePage() {
  const screen = useScreen();
  const tabs = usePagerController();
  const reselected = useHandle(homeSubTabReselectRefreshProvider);
  const requests = useHandle(homePortalSubTabRequestProvider);
  useListen(homeBranchReselectRefreshProvider, () => reselected.bump(tabs.index));
  const cancel = useRef(() => {});
  useListen(
    homePortalSubTabRequestProvider,
    (index) => {
      cancel.current();
      if (index === null) return;
      cancel.current = afterFrame(() => {
        if (pages[index]) void tabs.animateTo(index);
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
        <div className={styles.page}>
          <div className={styles.header}>
            <div className={styles.tabs}>
              <MvTabBar
                controller={tabs}
                labelMode="animated"
                isScrollable
                labels={[pick('推荐', 'Recommend'), pick('直播', 'Live'), pick('商城', 'Mall')]}
                onTap={(index, isReselected) => {
                  if (isReselected) reselected.bump(index);
                }}
              />
            </div>
            <MvTapSurface
              className={styles.search}
              aria-label={pick('搜索', 'Search')}
              onTap={() => AppRouteFacade.pushSearch(screen)}
            >
              <MvSvg icon={MvSvgIcon.search} size={w(22)} color="currentColor" />
            </MvTapSurface>
          </div>
          <div className={styles.pages}>
            <Pager
              controller={tabs}
              count={pages.length}
              // What a finger turns to is there before it comes.
              ahead={1}
              keepPages
              page={(index) => {
                const Page = pages[index];
                return Page && <Page />;
              }}
            />
          </div>
        </div>
      }
    />
  );
}
