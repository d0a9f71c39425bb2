import { useCallback, useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import type { SquarePostFeedType } from '@/shared/community/posts/community-post-repository';
import { PostTile } from '@/shared/community/posts/post-tile';
import { PostWaterfall } from '@/shared/community/posts/post-waterfall';
import { squareSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { refreshList } from '@/uikit/data-display/list/refresh-list';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { lookAtScrolling } from '@/uikit/gestures/look-at-scrolling';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { squarePostFeedControllerProvider } from './square-post-feed-controller';
import styles from './square-post-waterfall-feed-list.module.css';

/** Closer to the end than so many screens, the next page is asked for: a fling would run into it otherwise. */
const AHEAD = 3;

const indexOf: Record<SquarePostFeedType, number> = { recommend: 0, following: 1 };

/** One of the square's feeds, in two columns. */
export function SquarePostWaterfallFeedList({ type }: { readonly type: SquarePostFeedType }) {
  const { status, items: posts, isLoadingMore } = useWatch(squarePostFeedControllerProvider(type));
  const isGuest = useWatch(currentUserIdProvider, (id) => id === null);
  const screen = useScreen();
  const feed = useHandle(squarePostFeedControllerProvider(type));
  const list = useRef<HTMLDivElement>(null);
  useListen(squareSubTabReselectRefreshProvider, ({ index }) => {
    if (index !== indexOf[type]) return;
    // What is new stands at the top.
    list.current?.scrollTo(0, 0);
    void refreshList(screen, feed);
  });
  // What is left when an author has been blocked may be too short to be scrolled to its end.
  // biome-ignore lint/correctness/useExhaustiveDependencies: Other posts are another height.
  useEffect(() => {
    const shown = list.current;
    // A list that is hidden has no height.
    if (shown && shown.clientHeight > 0 && shown.scrollHeight <= shown.clientHeight) void feed.loadMore();
  }, [posts, feed]);
  const card = useCallback(
    (post: CommunityPost) => <PostTile post={post} source={`square-${type}`} />,
    [type],
  );

  if (status === 'failed') return <MvStateView state="error" onAction={() => void feed.load(true)} />;
  if (status === 'loading')
    return (
      <div className={styles.state}>
        <MvLoadingIndicator />
      </div>
    );
  // The page asks them to sign in.
  if (type === 'following' && isGuest) return null;

  const follow = lookAtScrolling((list) => {
    const left = list.scrollHeight - list.clientHeight - list.scrollTop;
    if (left < AHEAD * list.clientHeight) void feed.loadMore();
  });
  return (
    <MvPullToRefreshHost style="arc" onRefresh={() => refreshList(screen, feed)}>
      <MvScrollView ref={list} className={styles.list} onScroll={follow}>
        {posts.length === 0 ? (
          <EmptyView message={pick('暂无内容', 'No content yet')} picture={AppSvgIcon.mineDynamicEmpty} />
        ) : (
          <PostWaterfall posts={posts} card={card} />
        )}
        {isLoadingMore && (
          <div className={styles.more}>
            <MvLoadingIndicator />
          </div>
        )}
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}
