import type { CommunityPost } from './community-post';
import type { CardHeight } from './post-card-measures';

/** Cards that are drawn, or left out, together. */
const CARDS_A_BLOCK = 2;

export interface WaterfallBlock {
  readonly key: string;
  readonly posts: readonly CommunityPost[];
  readonly height: CardHeight;
}

interface Place {
  readonly column: 0 | 1;
  readonly block: string;
}

/**
 * Where each post of a waterfall stands: in the column that was the shorter one when it came. There it stays, whatever
 * goes or comes after it; only a list that begins anew is laid out anew.
 */
export class PostWaterfallPlaces {
  private places = new Map<string, Place>();
  private blocks = 0;

  constructor(private readonly heightOf: (post: CommunityPost) => CardHeight) {}

  layOut(posts: readonly CommunityPost[]): readonly [readonly WaterfallBlock[], readonly WaterfallBlock[]] {
    if (!posts[0] || !this.places.has(posts[0].postId)) this.places = new Map();
    const columns = [new Column(), new Column()] as const;
    for (const post of posts) {
      const height = this.heightOf(post);
      const place = this.places.get(post.postId) ?? this.placeNext(columns);
      this.places.set(post.postId, place);
      columns[place.column].add(post, height, place.block);
    }
    return [columns[0].blocks, columns[1].blocks];
  }

  private placeNext(columns: readonly [Column, Column]): Place {
    const column = columns[0].length <= columns[1].length ? 0 : 1;
    const last = columns[column].blocks.at(-1);
    const hasRoom = last && last.posts.length < CARDS_A_BLOCK;
    return { column, block: hasRoom ? last.key : `${column}-${this.blocks++}` };
  }
}

class Column {
  readonly blocks: { key: string; posts: CommunityPost[]; height: { w: number; h: number } }[] = [];
  length = 0;

  add(post: CommunityPost, { w, h }: CardHeight, key: string): void {
    let block = this.blocks.at(-1);
    if (block?.key !== key) {
      block = { key, posts: [], height: { w: 0, h: 0 } };
      this.blocks.push(block);
    }
    block.posts.push(post);
    block.height.w += w;
    block.height.h += h;
    this.length += w + h;
  }
}
