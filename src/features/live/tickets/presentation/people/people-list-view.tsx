import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { h } from '@/uikit/foundation/design-units';
import { keyOf, type LiveStreamingPaidSettingsUserItem } from '../../domain/ticket-person';
import styles from './people-list-view.module.css';
import type { PeopleList } from './people-pages';

export interface PeopleListViewProps {
  readonly list: PeopleList;
  readonly row: (person: LiveStreamingPaidSettingsUserItem) => ReactNode;
  readonly onLoadMore: () => Promise<void>;
  readonly onRetry: () => Promise<void>;
}

/** People one beneath the other. Those who were there stay while others are looked for. */
export function PeopleListView({ list, row, onLoadMore, onRetry }: PeopleListViewProps) {
  const { people, isLoading, hasMore, hasFailed } = list;
  const end = pick('没有更多数据了～', 'No more data');
  return (
    <div className={styles.list}>
      <MvListView
        items={people}
        itemKey={keyOf}
        itemBuilder={row}
        separator={<div style={{ height: h(16) }} />}
        expectedHeight={58}
        hasMore={hasMore}
        loading={isLoading}
        onLoadMore={onLoadMore}
        endText={end}
        emptyView={
          hasFailed ? (
            <MvStateView
              state="error"
              size="compact"
              message={pick('加载失败，请稍后重试', 'Failed to load. Please try again.')}
              onAction={() => void onRetry()}
            />
          ) : (
            <p className={styles.footer}>{end}</p>
          )
        }
      />
    </div>
  );
}
