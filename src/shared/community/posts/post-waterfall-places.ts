import type { CommunityPost } from './community-post';
import type { CardHeight } from './post-card-measures';

/** A post in its column. Both are lengths from the column's top. */
export interface PlacedPost {
  readonly post: CommunityPost;
  readonly top: CardHeight;
  readonly end: CardHeight;
}

export type WaterfallColumn = readonly PlacedPost[];

/**
 * Where each post of a waterfall stands: in the column that was the shorter one when it came. There it stays, whatever
 * goes or comes after it; only a list that begins anew is laid out anew.
 */
export class PostWaterfallPlaces {
  private columns = new Map<string, 0 | 1>();

  constructor(private readonly heightOf: (post: CommunityPost) => CardHeight) {}

  layOut(posts: readonly CommunityPost[]): readonly [WaterfallColumn, WaterfallColumn] {
    if (!posts[0] || !this.columns.has(posts[0].postId)) this.columns = new Map();
    const placed: [PlacedPost[], PlacedPost[]] = [[], []];
    for (const post of posts) {
      const column = this.columns.get(post.postId) ?? (length(placed[0]) <= length(placed[1]) ? 0 : 1);
      this.columns.set(post.postId, column);
      const top = endOf(placed[column]);
      const { w, h } = this.heightOf(post);
      placed[column].push({ post, top, end: { w: top.w + w, h: top.h + h } });
    }
    return placed;
  }
}

export const endOf = (column: WaterfallColumn): CardHeight => column.at(-1)?.end ?? { w: 0, h: 0 };

function length(column: WaterfallColumn): number {
  const { w, h } = endOf(column);
  return w + h;
}
