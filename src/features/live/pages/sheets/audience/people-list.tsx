import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import styles from './audience-list.module.css';

export interface PeopleListProps {
  /** While there is nobody to show yet. */
  readonly isLoading: boolean;
  /** Nobody knows who is here. */
  readonly hasFailed: boolean;
  /** Said where nobody is. */
  readonly empty: string;
  readonly onRefresh: () => Promise<unknown>;
  readonly children: readonly ReactNode[];
}

/** A list of at most fifty people, which can be pulled also while it is empty. */
export function PeopleList({ isLoading, hasFailed, empty, onRefresh, children }: PeopleListProps) {
  const words = hasFailed ? pick('加载失败，请下拉重试', 'Couldn’t load. Pull down to try again.') : empty;
  return (
    <MvPullToRefreshHost onRefresh={onRefresh}>
      <MvScrollView className={styles.list}>
        {children.length > 0 ? (
          children
        ) : (
          <div className={styles.nobody}>{isLoading ? <MvLoadingIndicator /> : words}</div>
        )}
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}
