import {
  type CSSProperties,
  Fragment,
  memo,
  type ReactNode,
  startTransition,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { BlockHeights } from './row-window';
import { useDrawnStretch } from './use-drawn-stretch';

interface RowsProps<T> {
  readonly items: readonly T[];
  /** What lies between two rows is their padding: not all of their margins fall together. */
  readonly itemBuilder: (item: T, index: number) => ReactNode;
  /** Keeps a row's state with its item when others come or go before it. */
  readonly itemKey?: ((item: T, index: number) => string) | undefined;
}

export interface WindowedRowsProps<T> extends RowsProps<T> {
  /** Roughly how high a row is. */
  readonly expectedHeight?: number;
  /**
   * For rows that aren't drawn yet, which a list on a slow phone may run past: a ground that shows one, plain, and
   * repeats each `--mv-row-height`.
   */
  readonly plainRows?: string | undefined;
}

/**
 * Any number of rows, of whatever height, of which only those near the screen are drawn. It stands in a scroller, among
 * other things if need be.
 */
export function WindowedRows<T>({ expectedHeight = 72, plainRows, items, ...rows }: WindowedRowsProps<T>) {
  const list = useRef<HTMLDivElement>(null);
  const [heights] = useState(() => new BlockHeights(expectedHeight));
  const blocks = Math.ceil(items.length / heights.rowsInBlock);
  const { top, bottom } = useDrawnStretch(list);
  const drawn = heights.windowOf(blocks, top, bottom);
  const rowsOf = (block: number) =>
    items.slice(block * heights.rowsInBlock, (block + 1) * heights.rowsInBlock);

  // Rows that are lower than it was thought leave room for more.
  const [, drawAgain] = useState(0);
  const look = useRef(() => {});
  const [sizes] = useState(() => new ResizeObserver((entries) => measure(entries, heights, look.current)));
  useLayoutEffect(() => {
    look.current = () => {
      const now = heights.windowOf(blocks, top, bottom);
      if (now.first !== drawn.first || now.end !== drawn.end)
        startTransition(() => drawAgain((count) => count + 1));
    };
  });

  const plain = (height: number, from: 'top' | 'bottom') => (
    <div
      className={plainRows}
      data-place
      style={
        {
          height,
          backgroundPositionY: from,
          '--mv-row-height': `${heights.usual / heights.rowsInBlock}px`,
        } as CSSProperties
      }
    />
  );
  return (
    <div ref={list}>
      {plain(drawn.before, 'bottom')}
      {Array.from({ length: drawn.end - drawn.first }, (_, at) => drawn.first + at).map((block) => (
        <Block
          key={block}
          block={block}
          start={block * heights.rowsInBlock}
          items={rowsOf(block)}
          sizes={sizes}
          {...rows}
        />
      ))}
      {plain(drawn.after, 'top')}
    </div>
  );
}

interface BlockProps<T> extends RowsProps<T> {
  readonly block: number;
  /** The first row's index in the list. */
  readonly start: number;
  readonly sizes: ResizeObserver;
}

const Block = memo(
  function Block<T>({ block, start, items, itemBuilder, itemKey, sizes }: BlockProps<T>) {
    const element = useRef<HTMLDivElement>(null);
    useLayoutEffect(() => {
      const measured = element.current as HTMLElement;
      sizes.observe(measured);
      return () => sizes.unobserve(measured);
    }, [sizes]);
    return (
      // With the margins of its rows, or it would be higher than it was measured.
      <div ref={element} data-block={block} style={CONTAINS_MARGINS}>
        {items.map((item, at) => (
          <Fragment key={itemKey?.(item, start + at) ?? at}>{itemBuilder(item, start + at)}</Fragment>
        ))}
      </div>
    );
  },
  // A further page changes nothing of those before it.
  (before, after) =>
    before.itemBuilder === after.itemBuilder &&
    before.items.length === after.items.length &&
    before.items.every((item, at) => item === after.items[at]),
) as <T>(props: BlockProps<T>) => ReactNode;

const CONTAINS_MARGINS = { display: 'flow-root' };

function measure(entries: readonly ResizeObserverEntry[], heights: BlockHeights, look: () => void): void {
  for (const { target, borderBoxSize } of entries) {
    const block = (target as HTMLElement).dataset.block;
    const height = borderBoxSize[0]?.blockSize;
    if (block && height) heights.set(Number(block), height);
  }
  look();
}
