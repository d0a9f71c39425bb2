/*
 * Shows the rooms of one category in a pull-to-refresh scroller and decides when they are read
 * again: at a pull, a reselect of the live tab, a return to the foreground or a tap on the error
 * view. Orders go to the feed's handle, and what is drawn comes from watching the same provider.
 * The status picks a skeleton, an error or an empty view, while the grid is there in each case.
 */
import { useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { HotLiveRoomGrid } from '@/shared/content-cards/hot-live-room-grid';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import { homeSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { showRefreshErrorToast } from '@/uikit/data-display/list/refresh-list';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { w } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { FeedFoot } from '../feed-foot';
import { HomeLiveGridSkeleton } from '../home-skeletons';
import { HOME_TABS } from '../home-tabs';
import { loadMoreNearEnd } from '../load-more-near-end';
import { useLiveTypes } from './home-live-tab-controller';
import { hotLiveRoomsProvider } from './hot-live-rooms';
import styles from './hot-live-section.module.css';

interface HotLiveSectionProps {
  /** Null for all types. */
  readonly category: number | null;
  /** Whatever else a pull renews. */
  readonly onRefresh: () => Promise<void>;
}

export function HotLiveSection({ category, onRefresh }: HotLiveSectionProps) {
  const screen = useScreen();
  const typeOf = useLiveTypes();
  const list = useRef<HTMLDivElement>(null);
  const feed = useHandle(hotLiveRoomsProvider(category));
  const { status, items: rooms } = useWatch(hotLiveRoomsProvider(category));
  useListen(homeSubTabReselectRefreshProvider, ({ index }) => {
    if (index !== HOME_TABS.live) return;
    // To the top first, so that the renewed list is seen from its beginning.
    list.current?.scrollTo(0, 0);
    void feed.load(true);
  });
  // Rooms come and go while the app is away. Whoever has scrolled down is left there.
  useListen(inForegroundProvider, (isInFront) => {
    // True at offset 0 and also while there is no list element; an offset of 1 already prevents
    // the reload. Unlike the reselect, this doesn't force a refresh.
    if (isInFront && !list.current?.scrollTop) void feed.load();
  });

  const refresh = async () => {
    const hasAnswered = await feed.load(true);
    // The toast is for old rooms that stay in view; an empty list has the error view instead.
    // `feed.state` is read after the wait, since `rooms` belongs to the render that made this
    // function. The screen may have been left meanwhile.
    if (!hasAnswered && feed.state.items.length > 0 && screen.isShown) showRefreshErrorToast(screen);
    // Reached after an unanswered reading too, and awaited, so the pull lasts until both are
    // through.
    await onRefresh();
  };
  return (
    <MvPullToRefreshHost style="arc" onRefresh={refresh}>
      <MvScrollView ref={list} onScroll={loadMoreNearEnd(feed)}>
        {status === 'loading' && <HomeLiveGridSkeleton />}
        {status === 'failed' && <MvStateView state="error" onAction={() => void feed.load(true)} />}
        {status === 'ready' && rooms.length === 0 && <NobodyLive isOfOneType={category !== null} />}
        <HotLiveRoomGrid
          rooms={rooms}
          typeOf={typeOf}
          onRoomTap={(room) => void enterLiveRoom(screen, room)}
        />
        <FeedFoot feed={hotLiveRoomsProvider(category)} />
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}

function NobodyLive({ isOfOneType }: { readonly isOfOneType: boolean }) {
  // Each line is its own key below, so the two of a pair must differ. Another category is
  // suggested only where one was chosen.
  const lines = isOfOneType
    ? [
        pick('该分类暂无主播开播', 'No anchors are live in this category.'),
        pick('去其他分类看看吧', 'Try another category.'),
      ]
    : [pick('暂无主播开播', 'No anchors are live.'), pick('稍后再来看看吧', 'Check back later.')];
  return (
    <div className={styles.nobody}>
      <MvSvg icon={MvSvgIcon.emptyState} size={w(140)} />
      {lines.map((line) => (
        <div key={line} className={styles.line}>
          {line}
        </div>
      ))}
    </div>
  );
}
