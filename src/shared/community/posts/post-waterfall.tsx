import {
  memo,
  type ReactNode,
  type RefObject,
  startTransition,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
import { lookAtScrolling } from '@/uikit/gestures/look-at-scrolling';
import { scrollerBetween } from '@/uikit/gestures/scrollers';
import type { CommunityPost } from './community-post';
import { type CardHeight, postCardHeight, resolveWaterfallTitle } from './post-card-measures';
import styles from './post-waterfall.module.css';
import { PostWaterfallPlaces, type WaterfallBlock } from './post-waterfall-places';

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
  const columns = useMemo(() => places.layOut(posts), [places, posts]);
  const seen = useSeenStretch(list);
  return (
    <div ref={list} className={styles.columns}>
      {columns.map((blocks, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: There are always two.
        <Column key={at} blocks={blocks} seen={seen} card={card} />
      ))}
    </div>
  );
});

interface ColumnProps extends Pick<PostWaterfallProps, 'card'> {
  readonly blocks: readonly WaterfallBlock[];
  readonly seen: Stretch;
}

function Column({ blocks, seen, card }: ColumnProps) {
  const [above, below] = [
    { w: 0, h: 0 },
    { w: 0, h: 0 },
  ];
  const drawn: WaterfallBlock[] = [];
  let top = 0;
  for (const block of blocks) {
    const bottom = top + inPixels(block.height);
    if (bottom < seen.top) add(above, block.height);
    else if (top > seen.bottom) add(below, block.height);
    else drawn.push(block);
    top = bottom;
  }
  return (
    <div className={styles.column}>
      <div style={{ height: inStyle(above) }} />
      {drawn.map(({ key, posts }) => (
        <div key={key} className={styles.block}>
          {posts.map((post) => (
            <div key={post.postId} className={styles.card}>
              {card(post)}
            </div>
          ))}
        </div>
      ))}
      <div style={{ height: inStyle(below) }} />
    </div>
  );
}

/** Of the list, in pixels from its top. */
interface Stretch {
  readonly top: number;
  readonly bottom: number;
}

/** What is seen of the list, and a screen more at either end. It moves by half screens, so that few cards come at a time. */
function useSeenStretch(list: RefObject<HTMLElement | null>): Stretch {
  const [seen, setSeen] = useState<Stretch>(() => ({ top: 0, bottom: 2 * screenMetrics.value.height }));
  useLayoutEffect(() => {
    const element = list.current as HTMLElement;
    const scroller = scrollerBetween(element, document.body);
    if (!scroller) throw new Error('A waterfall stands in no scroller');
    const look = () => {
      const view = scroller.getBoundingClientRect();
      const step = view.height / 2;
      // A list that is hidden has no height, and keeps its cards.
      if (step === 0) return;
      const top = Math.floor((view.top - element.getBoundingClientRect().top) / step) * step - 2 * step;
      const next = { top, bottom: top + 7 * step };
      startTransition(() =>
        setSeen((now) => (now.top === next.top && now.bottom === next.bottom ? now : next)),
      );
    };
    const resized = new ResizeObserver(look);
    resized.observe(scroller);
    const follow = lookAtScrolling(look);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      resized.disconnect();
      scroller.removeEventListener('scroll', follow);
    };
  }, [list]);
  return seen;
}

/** To measure a title costs more than to place its card, and each further page places all of them. */
const heights = new WeakMap<CommunityPost, CardHeight>();

function heightInList(post: CommunityPost): CardHeight {
  let height = heights.get(post);
  if (!height) {
    // A title that stands for none takes one line, whatever it says.
    const { w, h } = postCardHeight(post, resolveWaterfallTitle(post.content, ''));
    height = { w, h: h + GAP };
    heights.set(post, height);
  }
  return height;
}

const inPixels = ({ w, h }: CardHeight) => mvScale.width(w) + mvScale.height(h);
const inStyle = ({ w, h }: CardHeight) => `calc(${w} * var(--mv-w) + ${h} * var(--mv-h))`;

function add(sum: { w: number; h: number }, height: CardHeight): void {
  sum.w += height.w;
  sum.h += height.h;
}
