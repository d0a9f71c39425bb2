/*
 * Draws a people controller's pages as rows through the shared paged list. The caller's `row`
 * becomes the item builder, while the provider and the optional filter are passed on as they are.
 * Rows are keyed by the same `keyOf` that `PeopleList` uses for its items.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { PagedListState } from '@/core/state/paged-list';
import type { Provider } from '@/core/state/provider';
import { MvPagedList } from '@/uikit/data-display/list/mv-paged-list';
import { h } from '@/uikit/foundation/design-units';
import { keyOf, type LiveStreamingPaidSettingsUserItem } from '../../domain/ticket-person';
import type { PeopleList } from './people-list';
import styles from './people-list-view.module.css';

type Person = LiveStreamingPaidSettingsUserItem;

export interface PeopleListViewProps {
  readonly list: Provider<PagedListState<Person>, PeopleList>;
  /** Shows these of them only. */
  readonly filter?: (people: readonly Person[]) => readonly Person[];
  /**
   * Gets a person who has passed `readPage`, which drops those with `isGranted` set before they
   * reach the list.
   */
  readonly row: (person: Person) => ReactNode;
}

/** People one beneath the other. Those who were there stay while others are looked for. */
export function PeopleListView({ row, ...list }: PeopleListViewProps) {
  // One text serves both as the end of a filled list and as the view of an empty one.
  const end = pick('没有更多数据了～', 'No more data');
  return (
    <div className={styles.list}>
      <MvPagedList
        {...list}
        itemKey={keyOf}
        itemBuilder={row}
        separator={<div style={{ height: h(16) }} />}
        expectedHeight={58}
        endText={end}
        emptyView={<p className={styles.footer}>{end}</p>}
      />
    </div>
  );
}
