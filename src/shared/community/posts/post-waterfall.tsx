import { memo, type ReactNode, useDeferredValue, useMemo, useRef } from 'react';
import { type Stretch, useDrawnStretch } from '@/uikit/data-display/list/use-drawn-stretch';
import { mvScale } from '@/uikit/foundation/theme/mv-theme';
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
