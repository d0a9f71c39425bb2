import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvUikitTexts } from '@/uikit/foundation/i18n/mv-uikit-texts';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { lookAtScrolling } from '@/uikit/gestures/look-at-scrolling';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import styles from './mv-list-view.module.css';
import { hearPushAtEnd } from './push-at-end';
import { WindowedRows, type WindowedRowsProps } from './windowed-rows';

export interface MvListViewProps<T> extends WindowedRowsProps<T> {
  /** Brings the next page; its rows come with new `items`. */
  readonly onLoadMore?: (() => Promise<unknown>) | undefined;
  /** Without it, the list can't be pulled. */
  readonly onRefresh?: (() => Promise<unknown>) | undefined;
  readonly hasMore: boolean;
  /** The first page is on its way, or all of it anew. */
  readonly loading: boolean;
  readonly emptyView: ReactNode;
  /** Before the first row, and scrolled away with it. */
  readonly header?: ReactNode;
  /** Between two rows, and before the foot. */
  readonly separator?: ReactNode;
  /** Said after the last row of all. */
  readonly endText?: string;
}

/** So near to the end, in pixels, the next page is asked for. */
const NEAR = 200;

/** A list that comes page by page, and fills what it stands in. */
export function MvListView<T>(props: MvListViewProps<T>) {
  const { items, onRefresh } = props;
  const list = items.length === 0 ? <Nothing {...props} /> : <Rows {...props} />;
  return onRefresh ? <MvPullToRefreshHost onRefresh={onRefresh}>{list}</MvPullToRefreshHost> : list;
}

function Nothing<T>({ loading, emptyView, header, onRefresh }: MvListViewProps<T>) {
  const nothing = loading ? (
    <div className={styles.first}>
      <MvLoadingIndicator />
    </div>
  ) : (
    emptyView
  );
  if (!header && !onRefresh) return nothing;
  return (
    <MvScrollView className={styles.nothing}>
      {header}
      <div className={styles.rest}>{nothing}</div>
    </MvScrollView>
  );
}

function Rows<T>({
  onLoadMore,
  hasMore,
  loading,
  header,
  separator,
  endText = MvUikitTexts.noMore,
  itemBuilder,
  ...rows
}: MvListViewProps<T>) {
  const scroller = useRef<HTMLDivElement>(null);
  const [isLoadingMore, setLoadingMore] = useState(false);
  const isBusy = useRef(false);

  const loadMore = async () => {
    const { scrollTop, scrollHeight, clientHeight } = scroller.current as HTMLElement;
    const isNear = scrollTop >= scrollHeight - clientHeight - NEAR;
    if (!onLoadMore || !isNear || !hasMore || loading || isBusy.current) return;
    isBusy.current = true;
    setLoadingMore(true);
    try {
      await onLoadMore();
    } finally {
      // After a failure too: who scrolls on tries again.
      isBusy.current = false;
      setLoadingMore(false);
    }
  };

  const place = useRef(0);
  // After a page that couldn't be had, the list stands at its end, where nothing scrolls.
  const newest = useRef(loadMore);
  newest.current = loadMore;
  const [follow] = useState(() =>
    lookAtScrolling(({ scrollTop }) => {
      const isOnwards = scrollTop > place.current;
      place.current = scrollTop;
      // A foot that goes moves the rows too, but backwards; it would ask for ever for a page that can't be had.
      if (isOnwards) void newest.current();
    }),
  );
  useEffect(() => hearPushAtEnd(scroller.current as HTMLElement, () => void newest.current()), []);

  // Rows that don't fill the screen can't be scrolled: whenever there are others, they are looked at once.
  const situation = `${rows.items.length} ${hasMore} ${loading}`;
  const lookedAt = useRef('');
  useEffect(() => {
    if (isBusy.current || lookedAt.current === situation) return;
    lookedAt.current = situation;
    void loadMore();
  });

  const row = useCallback(
    (item: T, index: number) => (
      <>
        {itemBuilder(item, index)}
        {separator}
      </>
    ),
    [itemBuilder, separator],
  );
  return (
    <MvScrollView ref={scroller} onScroll={follow}>
      {header}
      <WindowedRows {...rows} itemBuilder={row} />
      {isLoadingMore ? (
        <div className={styles.foot}>
          <MvLoadingIndicator size={16} />
          <MvTypography text={MvUikitTexts.loading} size="caption" style={{ color: mvColor.textSecondary }} />
        </div>
      ) : (
        !hasMore && (
          <div className={styles.foot}>
            <MvTypography text={endText} size="caption" style={{ color: mvColor.textDisabled }} />
          </div>
        )
      )}
    </MvScrollView>
  );
}
