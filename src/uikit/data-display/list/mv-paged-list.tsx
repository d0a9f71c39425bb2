import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { PagedList, PagedListState } from '@/core/state/paged-list';
import type { Provider } from '@/core/state/provider';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvStateView } from '../../feedback/state-view/mv-state-view';
import { MvListView, type MvListViewProps } from './mv-list-view';
import { refreshList } from './refresh-list';

type Given = 'items' | 'hasMore' | 'loading' | 'onLoadMore' | 'onRefresh' | 'emptyView';

export interface MvPagedListProps<T> extends Omit<MvListViewProps<T>, Given> {
  readonly list: Provider<PagedListState<T>, PagedList<T>>;
  /** What of it is shown, where not all is. */
  readonly filter?: ((items: readonly T[]) => readonly T[]) | undefined;
  /** What stands there when there is nothing to show. */
  readonly emptyView: ReactNode;
  /** What is said when there is nothing to show because it can't be had: "订单加载失败，请稍后重试". */
  readonly failedMessage?: string;
  /** It can be pulled, also while it is empty. */
  readonly canRefresh?: boolean;
  /** What else is read anew with it, for a page that shows more than the list. */
  readonly alsoRefresh?: (() => Promise<unknown>) | undefined;
}

/** A list that comes page by page, with everything that can be wrong with it. */
export function MvPagedList<T>({
  list,
  filter = (items) => items,
  emptyView,
  failedMessage = pick('加载失败，请稍后重试', 'Failed to load. Please try again.'),
  canRefresh = false,
  alsoRefresh,
  ...rows
}: MvPagedListProps<T>) {
  const { status, items, hasMore } = useWatch(list);
  const pages = useHandle(list);
  const screen = useScreen();
  const failure = (
    <MvStateView state="error" message={failedMessage} onAction={() => void pages.load(true)} />
  );
  return (
    <MvListView
      {...rows}
      items={filter(items)}
      hasMore={hasMore}
      loading={status === 'loading'}
      onLoadMore={() => pages.loadMore()}
      onRefresh={canRefresh ? () => Promise.all([refreshList(screen, pages), alsoRefresh?.()]) : undefined}
      emptyView={status === 'failed' ? failure : emptyView}
    />
  );
}
