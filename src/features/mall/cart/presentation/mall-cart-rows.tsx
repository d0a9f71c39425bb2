/*
 * Turns two separately read lists into one: cart lines first, then a heading with a count and the
 * expired lines. Each entry is tagged with its kind, so a single list view can draw all three
 * sorts. The ticks of expired lines live with the parent; a card's change goes up as a whole new
 * array.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import type { MallCartLine, MallExpiredCartLine } from '../../shop/domain/cart';
import { cartProvider, expiredCartLinesProvider, shownCartProvider } from '../data/cart';
import { MallCartInvalidProductCard } from './mall-cart-invalid-product-card';
import { MallCartItemCard } from './mall-cart-item-card';
import styles from './mall-cart-rows.module.css';

export interface MallCartChoice {
  /** Lines are chosen to be removed, and those that aren't sold any more can be chosen, too. */
  readonly manages: boolean;
  readonly chosenExpired: readonly string[];
  readonly onChooseExpired: (basketIds: readonly string[]) => void;
}

type Row =
  | { readonly kind: 'line'; readonly line: MallCartLine }
  | { readonly kind: 'heading'; readonly count: number }
  | { readonly kind: 'expired'; readonly line: MallExpiredCartLine };

const keyOf = (row: Row) => (row.kind === 'heading' ? row.kind : `${row.kind} ${row.line.basketId}`);

export function MallCartRows({ manages, chosenExpired, onChooseExpired }: MallCartChoice) {
  const container = useContainer();
  // Made once by the initializer and handed to the product cards, which thus share one object
  // across renders.
  const [openRow] = useState(() => new OpenRow());
  const lines = useWatch(shownCartProvider, ({ data }) => data?.lines) ?? [];
  const expired = useWatch(expiredCartLinesProvider, ({ data }) => data) ?? [];
  // The lists can overlap for a while, as they are read apart. A line found in both is shown as
  // expired only.
  const gone = new Set(expired.map(({ basketId }) => basketId));
  const rows: Row[] = [
    ...lines.flatMap((line) => (gone.has(line.basketId) ? [] : [{ kind: 'line', line } as const])),
    ...(expired.length > 0 ? [{ kind: 'heading', count: expired.length } as const] : []),
    ...expired.map((line) => ({ kind: 'expired', line }) as const),
  ];
  // A failure is swallowed here so that the pull ends normally instead of rejecting. Promise.all
  // ends at the first failure, without waiting for the other read.
  const refresh = () =>
    Promise.all([container.refresh(cartProvider), container.refresh(expiredCartLinesProvider)]).catch(
      () => {},
    );
  const draw = (row: Row) => {
    const card = { manages, openRow };
    if (row.kind === 'heading')
      return (
        <h2 className={styles.heading}>{pick(`失效商品 ${row.count}件`, `Invalid items (${row.count})`)}</h2>
      );
    if (row.kind === 'line') return <MallCartItemCard {...card} line={row.line} />;
    const { basketId } = row.line;
    return (
      <MallCartInvalidProductCard
        {...card}
        line={row.line}
        checked={chosenExpired.includes(basketId)}
        onCheck={(checked) =>
          onChooseExpired(
            checked ? [...chosenExpired, basketId] : chosenExpired.filter((id) => id !== basketId),
          )
        }
      />
    );
  };
  return (
    <MvListView
      items={rows}
      itemKey={keyOf}
      itemBuilder={(row) => <div className={styles.row}>{draw(row)}</div>}
      expectedHeight={126}
      header={<div className={styles.top} />}
      hasMore={false}
      loading={false}
      endText=""
      emptyView={null}
      onRefresh={refresh}
    />
  );
}
