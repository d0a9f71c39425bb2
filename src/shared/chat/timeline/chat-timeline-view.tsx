import { Fragment, memo, type ReactNode, useEffect, useMemo, useRef } from 'react';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import type { Length } from '@/uikit/foundation/length';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './chat-timeline-view.module.css';
import { inBlocks, type MessageBlock } from './message-blocks';
import type { TimelineMessage } from './timeline-message';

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
  const end = useReach(messages, hasMore, onLoadMore);
  return (
    <MvScrollView className={styles.timeline}>
      <div className={styles.rest} />
      <div className={styles.messages} style={{ padding }}>
        <div ref={end} />
        {isLoadingMore && (
          <div className={styles.loading}>
            <MvLoadingIndicator size={16} />
          </div>
        )}
        {blocks.map((block, at) => (
          <Block key={block.key} block={block} older={blocks[at - 1]?.messages.at(-1)} row={row} />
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
      root: element.closest<HTMLElement>(`.${styles.timeline}`),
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
}

function BlockRows<M extends TimelineMessage>({ block: { messages }, older, row }: BlockProps<M>) {
  return (
    <div className={styles.block}>
      {messages.map((message, at) => (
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
