/*
 * Shows a feed as an error with a retry, a loading indicator, a message for an empty list or the
 * posts themselves, whichever its state calls for. State and controller come from the same
 * provider, through useWatch and useHandle. The list never asks for a further page itself;
 * isLoadingMore only adds an indicator below the posts.
 */
import { type ReactNode, useCallback } from 'react';
import type { PagedList, PagedListState } from '@/core/state/paged-list';
import type { Provider } from '@/core/state/provider';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { PostWaterfall } from '@/shared/community/posts/post-waterfall';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MineDynamicEmptyState } from '../tabs/mine-dynamic-empty-state';
import styles from './profile-post-list.module.css';

export interface ProfilePostListProps {
  /**
   * Gives both halves: watched it yields the PagedListState, handled it yields the PagedList that
   * can load.
   */
  readonly feed: Provider<PagedListState<CommunityPost>, PagedList<CommunityPost>>;
  /** Give the same function each time. */
  readonly card: (post: CommunityPost) => ReactNode;
  readonly emptyMessage: string;
}

/** A tab of posts in two columns. It scrolls with the profile, which asks for further pages. */
export function ProfilePostList({ feed, card, emptyMessage }: ProfilePostListProps) {
  const { status, items, isLoadingMore } = useWatch(feed);
  const posts = useHandle(feed);
  const retry = useCallback(() => void posts.load(true), [posts]);
  if (status === 'failed') return <MvStateView state="error" onAction={retry} />;
  if (status === 'loading') return <Loading />;
  // Comes after the two checks of the status: a feed that has failed or is still loading may have
  // no items either, and must not pass for an empty one.
  if (items.length === 0) return <MineDynamicEmptyState message={emptyMessage} />;
  return (
    <div className={styles.list}>
      <PostWaterfall posts={items} card={card} />
      {isLoadingMore && <Loading />}
    </div>
  );
}

const Loading = () => (
  <div className={styles.loading}>
    <MvLoadingIndicator />
  </div>
);
