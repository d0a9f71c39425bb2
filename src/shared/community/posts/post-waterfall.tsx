import { memo, type ReactNode, useMemo } from 'react';
import type { CommunityPost } from './community-post';
import { postCardHeight, resolveWaterfallTitle } from './post-card-measures';
import styles from './post-waterfall.module.css';
import { PostWaterfallPlaces } from './post-waterfall-places';

const GAP = 5;

export interface PostWaterfallProps {
  readonly posts: readonly CommunityPost[];
  /** Draws a card as high as `postCardHeight` says. Give the same function each time, or all are drawn again. */
  readonly card: (post: CommunityPost) => ReactNode;
}

/** Cards of posts in two columns. It scrolls with what it stands in. */
export const PostWaterfall = memo(function PostWaterfall({ posts, card }: PostWaterfallProps) {
  const places = useMemo(() => new PostWaterfallPlaces(heightInList), []);
  return (
    <div className={styles.columns}>
      {places.layOut(posts).map((column, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: There are always two.
        <div key={at} className={styles.column}>
          {column.map(({ key, posts: own, height }) => (
            <div
              key={key}
              className={styles.block}
              style={{
                containIntrinsicHeight: `auto calc(${height.w} * var(--mv-w) + ${height.h} * var(--mv-h))`,
              }}
            >
              {own.map((post) => (
                <div key={post.postId} className={styles.card}>
                  {card(post)}
                </div>
              ))}
            </div>
          ))}
        </div>
      ))}
    </div>
  );
});

function heightInList(post: CommunityPost) {
  // A title that stands for none takes one line, whatever it says.
  const { w, h } = postCardHeight(post, resolveWaterfallTitle(post.content, ''));
  return { w, h: h + GAP };
}
