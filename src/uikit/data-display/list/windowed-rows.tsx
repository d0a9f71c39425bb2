import { Fragment, memo, type ReactNode, startTransition, useLayoutEffect, useRef, useState } from 'react';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { scrollerBetween } from '@/uikit/gestures/scrollers';
import { BlockHeights, ROWS_IN_BLOCK } from './row-window';

interface RowsProps<T> {
  readonly items: readonly T[];
  readonly itemBuilder: (item: T, index: number) => ReactNode;
  /** Keeps a row's state with its item when others come or go before it. */
  readonly itemKey?: ((item: T, index: number) => string) | undefined;
}

export interface WindowedRowsProps<T> extends RowsProps<T> {
  /** Roughly how high a row is. */
  readonly expectedHeight?: number;
}

/** So many screens are drawn beyond either edge of the one that is seen. */
const MARGIN = 1;

/**
 * Any number of rows, of whatever height, of which only those near the screen are drawn. It stands in a scroller, among
 * other things if need be.
 */
export function WindowedRows<T>({ expectedHeight = 72, items, ...rows }: WindowedRowsProps<T>) {
  const list = useRef<HTMLDivElement>(null);
  const look = useRef(() => {});
  const [heights] = useState(() => new BlockHeights(expectedHeight));
  const [sizes] = useState(() => new ResizeObserver((entries) => measure(entries, heights, look.current)));
  const blocks = Math.ceil(items.length / ROWS_IN_BLOCK);
  // A list that opens shows its first screenful, and draws beyond it when that is seen.
  const [seen, setSeen] = useState({ top: 0, bottom: screenMetrics.value.height });
  const drawn = heights.windowOf(blocks, seen.top, seen.bottom);

  useLayoutEffect(() => {
    const element = list.current as HTMLElement;
    const scroller = scrollerBetween(element, document.body);
    if (!scroller) throw new Error('A windowed list stands in no scroller');
    let asked = { first: -1, end: -1 };
    look.current = () => {
      const view = scroller.getBoundingClientRect();
      const top = view.top - element.getBoundingClientRect().top;
      const next = { top: top - view.height * MARGIN, bottom: top + view.height * (1 + MARGIN) };
      const wanted = heights.windowOf(blocks, next.top, next.bottom);
      if (wanted.first === asked.first && wanted.end === asked.end) return;
      asked = wanted;
      startTransition(() => setSeen(next));
    };
    const follow = () => look.current();
    scroller.addEventListener('scroll', follow, { passive: true });
    sizes.observe(scroller);
    return () => {
      scroller.removeEventListener('scroll', follow);
      sizes.unobserve(scroller);
    };
  }, [blocks, heights, sizes]);

  return (
    <div ref={list}>
      <div style={{ height: drawn.before }} />
      {Array.from({ length: drawn.end - drawn.first }, (_, at) => drawn.first + at).map((block) => (
        <Block key={block} block={block} items={items} sizes={sizes} {...rows} />
      ))}
      <div style={{ height: drawn.after }} />
    </div>
  );
}

interface BlockProps<T> extends RowsProps<T> {
  readonly block: number;
  readonly sizes: ResizeObserver;
}

const Block = memo(function Block<T>({ block, items, itemBuilder, itemKey, sizes }: BlockProps<T>) {
  const element = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const measured = element.current as HTMLElement;
    sizes.observe(measured);
    return () => sizes.unobserve(measured);
  }, [sizes]);
  const start = block * ROWS_IN_BLOCK;
  return (
    <div ref={element} data-block={block}>
      {items.slice(start, start + ROWS_IN_BLOCK).map((item, at) => (
        <Fragment key={itemKey?.(item, start + at) ?? at}>{itemBuilder(item, start + at)}</Fragment>
      ))}
    </div>
  );
}) as <T>(props: BlockProps<T>) => ReactNode;

function measure(entries: readonly ResizeObserverEntry[], heights: BlockHeights, look: () => void): void {
  for (const { target, borderBoxSize } of entries) {
    const block = (target as HTMLElement).dataset.block;
    const height = borderBoxSize[0]?.blockSize;
    if (block && height) heights.set(Number(block), height);
  }
  look();
}
