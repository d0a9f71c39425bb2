import { pick } from '@/core/l10n/pick';
import type { Provider } from '@/core/state/provider';
import { useWatch } from '@/core/state/react-binding';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import styles from './feed-foot.module.css';
import type { HomeFeedState } from './home-feed';

/** Whether more of a list is on its way, or that there is none. */
export function FeedFoot<T>({ feed }: { readonly feed: Provider<HomeFeedState<T>, unknown> }) {
  const { isLoadingMore, hasMore, items } = useWatch(feed);
  if (items.length === 0) return null;
  return (
    <div className={styles.foot}>
      {isLoadingMore && <MvSpinner size={16} color="currentColor" />}
      {!hasMore && pick('没有更多了', 'No more')}
    </div>
  );
}
