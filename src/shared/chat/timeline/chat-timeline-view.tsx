import {
  Fragment,
  memo,
  type ReactNode,
  startTransition,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import type { Length } from '@/uikit/foundation/length';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './chat-timeline-view.module.css';
import { inBlocks, type MessageBlock } from './message-blocks';
import { isUnderWay, type TimelineMessage } from './timeline-message';

interface RowsProps<M> {
  /** The same function each time, or all rows are drawn again. `older` is the message before this one. */
  readonly row: (message: M, older: M | undefined) => ReactNode;
}

export interface ChatTimelineViewProps<M extends TimelineMessage> extends RowsProps<M> {
  /** The newest first. */
  readonly messages: readonly M[];
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
  readonly onLoadMore: () => void;
  /** Around the messages. */
  readonly padding?: Length;
}

/**
 * The messages of a conversation, the newest at the foot; a few stand at the top. The list is laid out from its foot, so
 * that it opens there, and so that older messages join it without moving what is seen.
 */
export function ChatTimelineView<M extends TimelineMessage>({
  messages,
  row,
  hasMore,
  isLoadingMore,
  onLoadMore,
  padding,
}: ChatTimelineViewProps<M>) {
  const blocks = useMemo(() => inBlocks(messages), [messages]);
  const [sight] = useState(() => new BlocksInSight());
  const end = useReach(messages, hasMore, onLoadMore);
  const scroller = useRef<HTMLDivElement>(null);
  const newest = messages[0];
  const justWritten = newest && isUnderWay(newest) ? newest.id : null;
  // Who writes while they read back wants to see what they write. Positions count from the foot.
  useLayoutEffect(() => {
    if (justWritten !== null) scroller.current?.scrollTo({ top: 0 });
  }, [justWritten]);
  return (
    <MvScrollView ref={scroller} className={styles.timeline}>
      <div className={styles.rest} />
      <div className={styles.messages} style={{ padding }}>
        <div ref={end} />
        {isLoadingMore && (
          <div className={styles.loading}>
            <MvLoadingIndicator size={16} />
          </div>
        )}
        {blocks.map((block, at) => (
          <Block
            key={block.key}
            block={block}
            older={blocks[at - 1]?.messages.at(-1)}
            row={row}
            sight={sight}
          />
        ))}
      </div>
    </MvScrollView>
  );
}

/**
 * Asks for more when the oldest message is less than a screen away, once for each page: one that can't be had is asked for
 * again when the user comes back to it.
 */
function useReach(messages: readonly unknown[], hasMore: boolean, onLoadMore: () => void) {
  const end = useRef<HTMLDivElement>(null);
  const newest = useRef(onLoadMore);
  newest.current = onLoadMore;
  // biome-ignore lint/correctness/useExhaustiveDependencies: Each page moves the end, which is then looked for anew.
  useEffect(() => {
    const element = end.current as HTMLElement;
    if (!hasMore) return;
    const sight = new IntersectionObserver(([seen]) => seen?.isIntersecting && newest.current(), {
      root: timelineOf(element),
      rootMargin: '100% 0px 0px',
    });
    sight.observe(element);
    return () => sight.disconnect();
  }, [messages, hasMore]);
  return end;
}

interface BlockProps<M> extends RowsProps<M> {
  readonly block: MessageBlock<M>;
  readonly older: M | undefined;
  readonly sight: BlocksInSight;
}

/** Far from the screen it is only as high as it was. */
function BlockRows<M extends TimelineMessage>({ block: { messages }, older, row, sight }: BlockProps<M>) {
  const element = useRef<HTMLDivElement>(null);
  const [heightLeft, setHeightLeft] = useState<number | null>(null);
  useEffect(
    () =>
      sight.watch(element.current as HTMLElement, (isNear, height) =>
        startTransition(() => setHeightLeft(isNear ? null : height)),
      ),
    [sight],
  );
  return (
    <div ref={element} style={{ height: heightLeft ?? undefined }}>
      {heightLeft === null &&
        messages.map((message, at) => (
          <Fragment key={message.id}>{row(message, messages[at - 1] ?? older)}</Fragment>
        ))}
    </div>
  );
}

const Block = memo(
  BlockRows,
  (a, b) =>
    a.row === b.row &&
    a.older === b.older &&
    a.block.messages.length === b.block.messages.length &&
    a.block.messages.every((message, at) => message === b.block.messages[at]),
) as typeof BlockRows;

type Tell = (isNear: boolean, height: number) => void;

/** Tells each block of a timeline when it comes near the screen, and when it is far again. */
class BlocksInSight {
  private observer: IntersectionObserver | null = null;
  private readonly tells = new Map<Element, Tell>();

  watch(block: HTMLElement, tell: Tell): () => void {
    this.observer ??= new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting, boundingClientRect } of entries) {
          // Under another page nothing can be seen, and everything stays as it is.
          if (isIntersecting || target.checkVisibility())
            this.tells.get(target)?.(isIntersecting, boundingClientRect.height);
        }
      },
      { root: timelineOf(block), rootMargin: '200% 0px' },
    );
    this.tells.set(block, tell);
    this.observer.observe(block);
    return () => {
      this.tells.delete(block);
      this.observer?.unobserve(block);
    };
  }
}

const timelineOf = (element: HTMLElement) => element.closest<HTMLElement>(`.${styles.timeline}`);
