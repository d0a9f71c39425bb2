import { memo, type RefObject, useDeferredValue, useEffect, useLayoutEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import type { ChatMessage } from '../domain/chat-message';
import lineStyles from './chat-line.module.css';
import styles from './live-chat-message-viewport.module.css';
import { LiveRoomChatBubble } from './live-room-chat-bubble';
import { useReadingBack } from './use-reading-back';

type Lines = readonly ChatMessage[];

const Row = memo(function Row({ line }: { readonly line: ChatMessage }) {
  return (
    <div className={lineStyles.row}>
      <LiveRoomChatBubble line={line} />
    </div>
  );
});

const Rows = memo(function Rows({ lines }: { readonly lines: Lines }) {
  return lines.toReversed().map((line) => <Row key={line.id} line={line} />);
});

/** The lines of a busy room, the newest first: it follows them, and stands still while somebody reads back. */
export function LiveChatMessageViewport({ lines }: { readonly lines: Lines }) {
  const scroller = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  // Rows may take a few frames to be made; meanwhile somebody types.
  const shown = useDeferredValue(useReadingBack(scroller, lines));
  useGlide(scroller, content, shown);
  useFades(scroller, shown);
  return (
    <div
      ref={scroller}
      className={styles.scroller}
      role="log"
      aria-live="off"
      aria-label={pick('公屏', 'Chat')}
    >
      <div className={styles.clip}>
        <div ref={content} className={styles.lines}>
          <Rows lines={shown} />
        </div>
      </div>
    </div>
  );
}

/** New lines come up from below. Where they stand is final at once: only the picture of the column moves. */
function useGlide(
  scroller: RefObject<HTMLElement | null>,
  content: RefObject<HTMLElement | null>,
  shown: Lines,
): void {
  const last = useRef<HTMLElement | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever other lines are shown.
  useLayoutEffect(() => {
    const [view, column] = [scroller.current as HTMLElement, content.current as HTMLElement];
    const before = last.current;
    const now = column.lastElementChild as HTMLElement | null;
    last.current = now;
    if (!now || !before || now === before || view.scrollTop < -1 || screenMetrics.value.reducedMotion) return;
    const footOf = (row: HTMLElement) => row.offsetTop + row.offsetHeight;
    // No further than there are rows above, or the top of the column would be bare.
    const most = Math.max(0, column.offsetHeight - view.clientHeight);
    const way = before.isConnected ? footOf(now) - footOf(before) : most;
    const by = column.offsetHeight > view.clientHeight ? Math.min(way, most) : way;
    if (by < 1) return;
    column.animate([{ transform: `translateY(${by}px)` }, { transform: 'none' }], {
      duration: 300,
      easing: 'cubic-bezier(0, 0, 0.58, 1)',
    });
  }, [shown]);
}

/** Soft edges where more lines lie beyond them. */
function useFades(scroller: RefObject<HTMLElement | null>, shown: Lines): void {
  const judge = useRef(() => {
    const view = scroller.current;
    if (!view) return;
    const isBelow = view.scrollTop < -0.5;
    const isAbove = view.scrollHeight - view.clientHeight + view.scrollTop > 0.5;
    const more = isAbove ? (isBelow ? 'both' : 'above') : isBelow ? 'below' : '';
    if ((view.dataset.more ?? '') === more) return;
    if (more) view.dataset.more = more;
    else delete view.dataset.more;
  }).current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever other lines are shown.
  useLayoutEffect(judge, [shown]);
  useEffect(() => {
    const view = scroller.current as HTMLElement;
    view.addEventListener('scroll', judge, { passive: true });
    return () => view.removeEventListener('scroll', judge);
  }, [scroller, judge]);
}
