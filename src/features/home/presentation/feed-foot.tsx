import { pick } from '@/core/l10n/pick';
import type { PagedList, PagedListState } from '@/core/state/paged-list';
import type { Provider } from '@/core/state/provider';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './feed-foot.module.css';

/** Whether more of a list is on its way, or that there is none. */
export function FeedFoot<T>({ feed }: { readonly feed: Provider<PagedListState<T>, PagedList<T>> }) {
  const { isLoadingMore, hasMore, items } = useWatch(feed);
  const list = useHandle(feed);
  if (items.length === 0) return null;
  if (isLoadingMore) {
    return (
      <div className={styles.foot}>
        <MvSpinner size={16} color="currentColor" />
      </div>
    );
  }
  if (!hasMore) return <div className={styles.foot}>{pick('没有更多了', 'No more')}</div>;
  // A list that can't be scrolled any further asks for nothing: its last try has failed, or it fills no screen.
  return (
    <MvTapSurface className={styles.foot} onTap={() => void list.loadMore()}>
      {pick('加载更多', 'Load more')}
    </MvTapSurface>
  );
}
