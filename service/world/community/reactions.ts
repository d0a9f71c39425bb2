/*
 * Keeps likes and favorites as one map per reaction and target, from person to moment, and fills
 * them for a new world. Every method finds its map through the same composed name, so reading and
 * writing always meet. The world part starts from people, posts, comments, reviews and dramas,
 * draws who likes each thing, and lets some of those likers keep it as well.
 */
import { clock } from '@/core/async/clock';
import { dramas } from '../films/dramas';
import { type Happenings, happenings } from '../happenings';
import { reviews } from '../mall/reviews';
import { people } from '../people/people';
import { worldPart } from '../world';
import { comments } from './comments';
import { posts, spreadBy } from './posts';
import type { Target } from './target';

export type Reaction = 'like' | 'favorite';

/** Who likes or has kept what, and since when. */
export class Reactions {
  private readonly all = new Map<string, Map<string, number>>();

  constructor(private readonly happenings: Happenings) {}

  /** Who did it, and when. */
  by(reaction: Reaction, target: Target): readonly (readonly [personId: string, at: number])[] {
    // A fresh array, in the order in which people were added; since the made likes have random
    // moments, that isn't the order of time.
    return [...(this.all.get(nameOf(reaction, target)) ?? [])];
  }

  count(reaction: Reaction, target: Target): number {
    return this.all.get(nameOf(reaction, target))?.size ?? 0;
  }

  /** When that person did it; null for somebody who didn't. */
  since(reaction: Reaction, target: Target, personId: string): number | null {
    return this.all.get(nameOf(reaction, target))?.get(personId) ?? null;
  }

  add(reaction: Reaction, target: Target, personId: string, at = clock.now()): void {
    const name = nameOf(reaction, target);
    const people = this.all.get(name) ?? new Map<string, number>();
    this.all.set(name, people);
    // A second like keeps the first moment and tells nobody; after a removal it counts as new and
    // is told again.
    if (people.has(personId)) return;
    people.set(personId, at);
    if (reaction === 'like') this.happenings.tell('liked', { target, personId });
  }

  remove(reaction: Reaction, target: Target, personId: string): void {
    this.all.get(nameOf(reaction, target))?.delete(personId);
  }
}

/**
 * The type is part of the name, so that a post and a comment with equal ids would still be counted
 * apart.
 */
const nameOf = (reaction: Reaction, { type, id }: Target) => `${reaction}/${type}/${id}`;

export const reactions = worldPart('reactions', ({ world, random }) => {
  const all = new Reactions(world.get(happenings));
  const everybody = [...world.get(people).keys()];
  /** Most things reach a few people, some reach nearly all. Answers whom. */
  const like = (target: Target, reach: number, since: number): readonly string[] => {
    // With 200 people, a reach of 0.9 and a draw of 0.5 this is 200 × 0.9 × 0.218, so 39 people.
    const count = Math.floor(everybody.length * reach * random.next() ** 2.2);
    const reached = random.shuffled(everybody).slice(0, count);
    for (const personId of reached) all.add('like', target, personId, random.int(since, world.birth));
    return reached;
  };
  /** Some of those who like a thing want to find it again. */
  const likeAndKeep = (target: Target, reach: number, since: number) => {
    for (const personId of like(target, reach, since))
      if (random.chance(0.3)) all.add('favorite', target, personId, random.int(since, world.birth));
  };
  // Nothing from after the world's birth, or the range for the moment of a like would run
  // backwards. A post two hours old has a spread of √(2/8) = 0.5, so its reach is 0.475.
  for (const post of world.get(posts).before(world.birth))
    likeAndKeep({ type: 'POST', id: post.id }, 0.95 * spreadBy(world.birth, post), post.at);
  for (const comment of world.get(comments).before(world.birth))
    like({ type: 'COMMENT', id: comment.id }, 0.12 * spreadBy(world.birth, comment), comment.at);
  for (const { id, at } of world.get(reviews))
    if (at <= world.birth) like({ type: 'PRODUCT_COMMENT', id }, 0.15, at);
  for (const { episodes } of world.get(dramas).values())
    for (const { id } of episodes.slice(0, 5))
      likeAndKeep({ type: 'VIDEO', id }, 0.9, world.birth - 90 * 86_400_000);
  return all;
});
