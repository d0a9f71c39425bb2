import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import type { ChatMessage } from '../domain/chat-message';
import { viewLimits } from '../domain/room-limits';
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

interface ViewportProps {
  /** The newest first. */
  readonly lines: Lines;
  /** How many lines of text it is high. */
  readonly height: number;
}

/** The lines of a busy room: it follows the newest, and stands still while somebody reads back. */
export function LiveChatMessageViewport({ lines, height }: ViewportProps) {
  const scroller = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const newestRows = Math.ceil(height * viewLimits.newestRowsALine);
  const shown = useFewAtATime(useReadingBack(scroller, lines, newestRows));
  const last = useRef<HTMLElement | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever other lines are shown.
  useLayoutEffect(() => {
    const [view, column] = [scroller.current as HTMLElement, content.current as HTMLElement];
    // With the frame that lays them out: asked here, the rows would be made and laid out in one go.
    const frame = requestAnimationFrame(() => {
      glide(view, column, last.current);
      last.current = column.lastElementChild as HTMLElement | null;
      markMore(view);
    });
    return () => cancelAnimationFrame(frame);
  }, [shown]);
  return (
    <div
      ref={scroller}
      className={styles.scroller}
      role="log"
      aria-live="off"
      aria-label={pick('公屏', 'Chat')}
      onScroll={({ currentTarget }) => markMore(currentTarget)}
    >
      <div className={styles.clip}>
        <div ref={content} className={styles.lines}>
          <Rows lines={shown} />
        </div>
      </div>
    </div>
  );
}

/** A busy second brings a whole column of rows; made in one go they would hold up a frame. */
function useFewAtATime(newest: Lines): Lines {
  const [made, make] = useState(newest);
  useEffect(() => {
    if (made === newest) return;
    const frame = requestAnimationFrame(() => make(withFewMore(made, newest)));
    return () => cancelAnimationFrame(frame);
  }, [made, newest]);
  // Only the user's own words don't wait.
  const own = ownOf(newest);
  return own !== undefined && own !== ownOf(made) ? newest : made;
}

const ownOf = (lines: Lines) => lines.find(({ isSelf }) => isSelf)?.id;

/** Of what is made, any line may have gone, and a gift that is given again moves down: no line may stand there twice. */
function withFewMore(made: Lines, newest: Lines): Lines {
  const ids = new Set(made.map(({ id }) => id));
  const known = newest.findIndex(({ id }) => ids.has(id));
  const fresh = known === -1 ? newest.length : known;
  if (made.length === 0 || fresh <= viewLimits.newRowsAFrame) return newest;
  return [...newest.slice(fresh - viewLimits.newRowsAFrame, fresh), ...made].slice(0, newest.length);
}

const footOf = (row: HTMLElement) => row.offsetTop + row.offsetHeight;

/** New lines come up from below. Where they stand is final at once: only the picture of the column moves. */
function glide(view: HTMLElement, column: HTMLElement, before: HTMLElement | null): void {
  const now = column.lastElementChild as HTMLElement | null;
  const isStill = view.scrollTop < -1 || screenMetrics.value.reducedMotion;
  if (!now || !before || now === before || isStill) return;
  const beyond = column.offsetHeight - view.clientHeight;
  const left = new DOMMatrix(getComputedStyle(column).transform).m42;
  const way = left + (before.isConnected ? footOf(now) - footOf(before) : column.offsetHeight);
  // No further than there are rows above, or the top of the column would be bare.
  const by = beyond > 0 ? Math.min(way, beyond) : way;
  if (by < 1) return;
  // Two at once would be the page's work in each frame; one alone is the compositor's.
  for (const animation of column.getAnimations()) animation.cancel();
  column.animate([{ transform: `translateY(${by}px)` }, { transform: 'none' }], {
    duration: 300,
    easing: 'cubic-bezier(0, 0, 0.58, 1)',
  });
}

/** Soft edges where more lines lie beyond them. */
function markMore(view: HTMLElement): void {
  const isBelow = view.scrollTop < -0.5;
  const isAbove = view.scrollHeight - view.clientHeight + view.scrollTop > 0.5;
  const more = isAbove ? (isBelow ? 'both' : 'above') : isBelow ? 'below' : null;
  if (more === (view.dataset.more ?? null)) return;
  if (more) view.dataset.more = more;
  else delete view.dataset.more;
}
