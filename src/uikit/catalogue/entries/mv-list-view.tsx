/*
 * Shows a paged list in each of its states, and a divider in three forms. Orders holds the number
 * of loaded pages and derives the numbers it hands to MvListView from it; loading on raises the
 * count, a refresh puts it back to 1. Each case then overrides single list props to hold the list
 * in one state.
 */
import { useState } from 'react';
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvListView, type MvListViewProps } from '@/uikit/data-display/list/mv-list-view';
import { MvEmpty } from '@/uikit/feedback/state-view/mv-empty';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvListView',
  sections: () => [
    {
      title: 'MvListView',
      cases: {
        'pages of 8, three of them, can be pulled': <Orders perPage={8} />,
        'pages too short to scroll': <Orders perPage={2} />,
        'the next page loads': <Orders perPage={2} onLoadMore={() => new Promise(() => {})} />,
        'no more': <Orders perPage={2} hasMore={false} />,
        'a next page that fails': <Orders perPage={16} onLoadMore={fail} />,
        'the first page loads': <Orders perPage={0} loading />,
        'nothing there': <Orders perPage={0} />,
      },
    },
    {
      title: 'MvDivider',
      cases: {
        'thickness 1': <MvDivider thickness={1} />,
        'thickness 0.5, from 16 on': <MvDivider thickness={0.5} indent={16} />,
        vertical: (
          <div style={{ display: 'flex', height: 40 }}>
            <MvDivider axis="vertical" thickness={1} />
          </div>
        ),
      },
    },
  ],
};

/**
 * The wait comes first so that the load is pending for a while; the throw then rejects the promise
 * handed to the list as onLoadMore.
 */
async function fail(): Promise<void> {
  await sleep(800);
  throw new Error("The next page can't be had");
}

/**
 * With perPage 8 the items run 1 to 8, then to 16, then to 24, where hasMore turns false. Since
 * list is spread last, a case's own hasMore, loading or onLoadMore replaces the default; perPage 0
 * gives an empty list on every page.
 */
function Orders({ perPage, ...list }: { perPage: number } & Partial<MvListViewProps<number>>) {
  const [pages, setPages] = useState(1);
  return (
    <div style={{ height: 280, background: 'var(--mv-color-surface-variant)' }}>
      <MvListView
        items={Array.from({ length: pages * perPage }, (_, at) => at + 1)}
        itemBuilder={Order}
        hasMore={pages < 3}
        loading={false}
        emptyView={
          <div style={{ display: 'grid', placeContent: 'center', height: '100%' }}>
            <MvEmpty />
          </div>
        }
        separator={<MvDivider thickness={0.5} space={1} indent={16} />}
        onLoadMore={async () => {
          await sleep(800);
          // The updater form counts from the latest state, not from the value captured before the
          // wait.
          setPages((before) => before + 1);
        }}
        onRefresh={async () => {
          await sleep(1200);
          setPages(1);
        }}
        {...list}
      />
    </div>
  );
}

function Order(number: number) {
  return <div style={{ padding: 16 }}>{pick(`订单 ${number}`, `Order ${number}`)}</div>;
}
