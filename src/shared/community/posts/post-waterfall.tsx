import {
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { hurryPastPictures } from '@/shared/pictures/list-picture';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import { scrollerBetween } from '@/uikit/gestures/scrollers';
import type { CommunityPost } from './community-post';
import { type CardHeight, postCardHeight } from './post-card-measures';
import styles from './post-waterfall.module.css';
import { endOf, PostWaterfallPlaces, type WaterfallColumn } from './post-waterfall-places';

const GAP = 5;

export interface PostWaterfallProps {
  readonly posts: readonly CommunityPost[];
  /** Draws a card as high as `postCardHeight` says. Give the same function each time, or all are drawn again. */
  readonly card: (post: CommunityPost) => ReactNode;
}

/** Cards of posts in two columns, of which only those near the screen are drawn. It scrolls with what it stands in. */
export const PostWaterfall = memo(function PostWaterfall({ posts, card }: PostWaterfallProps) {
  const list = useRef<HTMLDivElement>(null);
  const places = useMemo(() => new PostWaterfallPlaces(heightInList), []);
  // A page that comes while the list runs is laid out between its frames.
  const settled = useDeferredValue(posts);
  const columns = useMemo(() => places.layOut(settled), [places, settled]);
  const drawn = useDrawnStretch(list);
  return (
    <div ref={list} className={styles.columns}>
      {columns.map((cards, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: There are always two.
        <Column key={at} cards={cards} drawn={drawn} card={card} />
      ))}
    </div>
  );
});

interface ColumnProps extends Pick<PostWaterfallProps, 'card'> {
  readonly cards: WaterfallColumn;
  readonly drawn: Stretch;
}

const Column = memo(function Column({ cards, drawn, card }: ColumnProps) {
  // Asked for once, and not for each of a thousand cards.
  const [width, height] = [mvScale.width(1), mvScale.height(1)];
  const first = cards.findIndex(({ end }) => end.w * width + end.h * height > drawn.top);
  const next = cards.findIndex(({ top }) => top.w * width + top.h * height >= drawn.bottom);
  const shown = first < 0 ? [] : cards.slice(first, next < 0 ? undefined : next);
  const end = endOf(cards);
  const above = shown[0]?.top ?? end;
  const below = endOf(shown.length > 0 ? shown : cards);
  return (
    <div className={styles.column}>
      <div className={styles.rest} style={{ height: inStyle(above) }} />
      {shown.map(({ post }) => (
        <div key={post.postId} className={styles.card}>
          {card(post)}
        </div>
      ))}
      <div className={styles.rest} style={{ height: inStyle({ w: end.w - below.w, h: end.h - below.h }) }} />
    </div>
  );
});

/** Of the list, in pixels from its top. */
interface Stretch {
  readonly top: number;
  readonly bottom: number;
}

const LOOK_MS = 100;
/**
 * In pixels, so that some three cards come at a time, and a frame between two times is left to everything else. Single
 * cards would cost twice as much in all, since a step costs as much as five of them.
 */
const STEP = 400;
const PAUSE_MS = 25;

/** What is drawn of the list: what is seen, and a screen more at either end. */
function useDrawnStretch(list: RefObject<HTMLElement | null>): Stretch {
  const [wanted, setWanted] = useState<Stretch>(() => {
    const { height } = screenMetrics.value;
    return { top: -height, bottom: 2 * height };
  });
  const [drawn, setDrawn] = useState(wanted);
  const newest = useRef(drawn);
  newest.current = drawn;

  useLayoutEffect(() => {
    const element = list.current as HTMLElement;
    const scroller = scrollerBetween(element, document.body);
    if (!scroller) throw new Error('A waterfall stands in no scroller');
    let cancelLook: Cancel | null = null;
    let before = 0;
    const look = () => {
      cancelLook = null;
      const { top: edge, height } = scroller.getBoundingClientRect();
      // A list that is hidden has no height, and keeps its cards.
      if (height === 0) return;
      const top = edge - element.getBoundingClientRect().top;
      const way = top - before;
      before = top;
      if (way !== 0) lookSoon();
      if (Math.abs(way) > height / 3) hurryPastPictures();
      // It runs faster than this phone makes cards: they would come when they have gone by.
      const { current } = newest;
      const isOvertaken = top > current.bottom || top + height < current.top;
      if (isOvertaken && Math.abs(way) > height / 2) return;
      // Where the reader will be by the next look.
      const next = Math.round((top + way) / STEP) * STEP;
      setWanted((now) =>
        now.top === next - height ? now : { top: next - height, bottom: next + 2 * height },
      );
    };
    const lookSoon = () => {
      cancelLook ??= clock.after(LOOK_MS, look);
    };
    const resized = new ResizeObserver(look);
    resized.observe(scroller);
    scroller.addEventListener('scroll', lookSoon, { passive: true });
    return () => {
      cancelLook?.();
      resized.disconnect();
      scroller.removeEventListener('scroll', lookSoon);
    };
  }, [list]);

  useEffect(() => {
    if (drawn.top === wanted.top && drawn.bottom === wanted.bottom) return;
    return clock.after(PAUSE_MS, () => startTransition(() => setDrawn(nearer(drawn, wanted))));
  }, [drawn, wanted]);
  return drawn;
}

function nearer(drawn: Stretch, wanted: Stretch): Stretch {
  const isElsewhere = drawn.bottom < wanted.top || drawn.top > wanted.bottom;
  const middle = (wanted.top + wanted.bottom) / 2;
  const from = isElsewhere ? { top: middle, bottom: middle } : drawn;
  const towards = (edge: number, end: number) => edge + Math.max(-STEP, Math.min(STEP, end - edge));
  return { top: towards(from.top, wanted.top), bottom: towards(from.bottom, wanted.bottom) };
}

function heightInList(post: CommunityPost): CardHeight {
  const { w, h } = postCardHeight(post);
  return { w, h: h + GAP };
}

const inStyle = ({ w, h }: CardHeight) => `calc(${w} * var(--mv-w) + ${h} * var(--mv-h))`;
