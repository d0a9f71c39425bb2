import type { ReactNode } from 'react';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import styles from './audience-list.module.css';

export interface PeopleListProps {
  /** While there is nobody to show yet. */
  readonly isLoading: boolean;
  /** Said where nobody is. */
  readonly empty: string;
  readonly onRefresh: () => Promise<unknown>;
  readonly children: readonly ReactNode[];
}

/** A list of at most fifty people, which can be pulled also while it is empty. */
export function PeopleList({ isLoading, empty, onRefresh, children }: PeopleListProps) {
  return (
    <MvPullToRefreshHost onRefresh={onRefresh}>
      <MvScrollView className={styles.list}>
        {children.length > 0 ? (
          children
        ) : (
          <div className={styles.nobody}>{isLoading ? <MvLoadingIndicator /> : empty}</div>
        )}
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}
