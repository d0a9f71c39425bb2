/*
 * Stacks the banners, the live rooms and the products in one scroll view that can be pulled to
 * refresh. A pull forces all three lists to load through their handles, while each section watches
 * and draws its own state. The page watches only whether both previews turned out empty, and then
 * shows a single empty view in place of the two.
 */
import { useRef } from 'react';
import { sleep } from '@/core/async/sleep';
import { isEmptyList } from '@/core/state/paged-list';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { homePortalSubTabRequestProvider } from '@/shared/shell/home-portal-sub-tab-request';
import { homeSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { showRefreshErrorToast } from '@/uikit/data-display/list/refresh-list';
import { MvEmpty } from '@/uikit/feedback/state-view/mv-empty';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { HOME_TABS } from '../home-tabs';
import { HomeBannerSection } from './home-banner-section';
import { HomeHotLivePreviewSection } from './home-hot-live-preview-section';
import { HomeMallPreviewSection } from './home-mall-preview-section';
import { homeBannersProvider, homeHotLivePreviewProvider, homeMallPreviewProvider } from './home-previews';
import styles from './home-recommend-page.module.css';

/** The indicator doesn't wait for what is on its way: each section changes when its own answer is there. */
const REFRESH_MS = 300;

/** Something of everything: banners, the hottest live rooms, what sells best. */
export function HomeRecommendPage() {
  const screen = useScreen();
  const list = useRef<HTMLDivElement>(null);
  // The handles serve the refresh only. Their order matters there, as answers are matched to
  // sections by position.
  const sections = [
    useHandle(homeBannersProvider),
    useHandle(homeHotLivePreviewProvider),
    useHandle(homeMallPreviewProvider),
  ];
  const hasNoRooms = useWatch(homeHotLivePreviewProvider, isEmptyList);
  // A failed list without products counts as none, because its section then draws nothing. A
  // loading one doesn't count, so that its skeleton gets its place.
  const hasNoProducts = useWatch(
    homeMallPreviewProvider,
    ({ status, items }) => status !== 'loading' && items.length === 0,
  );
  const showTab = useHandle(homePortalSubTabRequestProvider);
  // The signal carries the index of the tab it is meant for, so one for another tab leaves this
  // list where it is.
  useListen(homeSubTabReselectRefreshProvider, ({ index }) => {
    if (index === HOME_TABS.recommend) list.current?.scrollTo(0, 0);
  });

  const refresh = async () => {
    // Promise.all keeps the order of the sections. If the banners answer, the rooms fail with 4
    // old ones on show and the products fail with none, the result is [true, false, false], and
    // the rooms alone make isShowingOld true.
    const answers = Promise.all(sections.map((section) => section.load(true)));
    void answers.then((hasAnswered) => {
      const isShowingOld = sections.some(({ state }, at) => !hasAnswered[at] && state.items.length > 0);
      // The answers may come long after the indicator has gone, when another screen may be in
      // front; no toast is shown then.
      if (isShowingOld && screen.isShown) showRefreshErrorToast(screen);
    });
    await sleep(REFRESH_MS);
  };
  return (
    <MvPullToRefreshHost style="arc" onRefresh={refresh}>
      <MvScrollView ref={list}>
        <HomeBannerSection />
        {hasNoRooms && hasNoProducts ? (
          <div className={styles.empty}>
            <MvEmpty />
          </div>
        ) : (
          <div className={styles.previews}>
            <HomeHotLivePreviewSection onAll={() => showTab.request(HOME_TABS.live)} />
            <HomeMallPreviewSection onAll={() => showTab.request(HOME_TABS.mall)} />
          </div>
        )}
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}
