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
import { type CardHeight, coverAspectRatio, POST_CARD_WIDTH, postCardHeight } from './post-card-measures';
import styles from './post-waterfall.module.css';
import { endOf, type PlacedPost, PostWaterfallPlaces, type WaterfallColumn } from './post-waterfall-places';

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

/** Of so many places, only those are looked at again in which a card comes or goes. */
const A_BLOCK = 10;

const Column = memo(function Column({ cards, drawn, card }: ColumnProps) {
  // Asked for once, and not for each of a thousand cards.
  const [width, height] = [mvScale.width(1), mvScale.height(1)];
  const firstFrom = (place: (card: PlacedPost) => CardHeight, line: number) => {
    const at = cards.findIndex((it) => place(it).w * width + place(it).h * height > line);
    return at < 0 ? cards.length : at;
  };
  const first = firstFrom(({ end }) => end, drawn.top);
  const next = firstFrom(({ top }) => top, drawn.bottom);
  const starts = Array.from({ length: Math.ceil(cards.length / A_BLOCK) }, (_, block) => block * A_BLOCK);
  return (
    <div className={styles.column}>
      {starts.map((start) => {
        const within = (at: number) => Math.max(0, Math.min(A_BLOCK, at - start));
        return (
          <Block
            key={start}
            cards={cards}
            start={start}
            first={within(first)}
            next={within(next)}
            card={card}
          />
        );
      })}
    </div>
  );
});

interface BlockProps extends Pick<ColumnProps, 'cards' | 'card'> {
  readonly start: number;
  /** Of the block, these are drawn. */
  readonly first: number;
  readonly next: number;
}

const Block = memo(function Block({ cards, start, first, next, card }: BlockProps) {
  const shown = cards.slice(start, start + A_BLOCK);
  return (
    <div className={styles.block} style={{ height: inStyle(lengthOf(shown)) }}>
      {shown.map(({ post }, at) => (
        <Place key={post.postId} post={post} card={at >= first && at < next ? card : null} />
      ))}
    </div>
  );
});

interface PlaceProps {
  readonly post: CommunityPost;
  readonly card: PostWaterfallProps['card'] | null;
}

const Place = memo(function Place({ post, card }: PlaceProps) {
  return (
    <div data-place className={styles.place} style={styleOf(post)}>
      {card?.(post)}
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
/** In screens, beyond the one that is seen: at rest on either side, of a list that runs behind it and ahead. */
const AROUND = 1;
const BEHIND = 0.25;
const AHEAD = 1.75;

/** What is drawn of the list: what is seen, and more where the reader goes. */
function useDrawnStretch(list: RefObject<HTMLElement | null>): Stretch {
  const [wanted, setWanted] = useState<Stretch>(() => ({ top: 0, bottom: screenMetrics.value.height }));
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
      const way = element.checkVisibility() ? top - before : 0;
      before = top;
      if (way !== 0) lookSoon();
      if (Math.abs(way) > height / 3) hurryPastPictures();
      // It runs faster than this phone makes cards: they would come when they have gone by.
      const { current } = newest;
      const isOvertaken = top > current.bottom || top + height < current.top;
      if (isOvertaken && Math.abs(way) > height / 2) return;
      const [above, below] = way === 0 ? [AROUND, AROUND] : way > 0 ? [BEHIND, AHEAD] : [AHEAD, BEHIND];
      const next = {
        top: Math.round((top - above * height) / STEP) * STEP,
        bottom: Math.round((top + height + below * height) / STEP) * STEP,
      };
      setWanted((now) => (now.top === next.top && now.bottom === next.bottom ? now : next));
    };
    const lookSoon = () => {
      cancelLook ??= clock.after(LOOK_MS, look);
    };
    const follow = () => {
      // Several may stand in one scroller, each with its place, and one runs.
      if (element.checkVisibility()) lookSoon();
    };
    const resized = new ResizeObserver(look);
    resized.observe(scroller);
    scroller.addEventListener('scroll', follow, { passive: true });
    // At rest those that are hidden may have got another place, and have time to draw it.
    scroller.addEventListener('scrollend', lookSoon, { passive: true });
    return () => {
      cancelLook?.();
      resized.disconnect();
      scroller.removeEventListener('scroll', follow);
      scroller.removeEventListener('scrollend', lookSoon);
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

const lengthOf = (cards: WaterfallColumn): CardHeight => {
  const [top, end] = [cards[0]?.top ?? none, endOf(cards)];
  return { w: end.w - top.w, h: end.h - top.h };
};
const none: CardHeight = { w: 0, h: 0 };

const styleOf = (post: CommunityPost) => ({
  height: inStyle(postCardHeight(post)),
  backgroundSize: `100% ${inStyle({ w: POST_CARD_WIDTH / coverAspectRatio(post), h: 0 })}`,
});
