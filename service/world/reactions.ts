/*
 * Keeps likes and favorites in memory, as one map from person to time for each pair of reaction
 * and target. The world part fills it with made-up reactions to the posts, comments, reviews and
 * episodes that exist at the world's birth; later ones come through add and remove.
 */
import { clock } from '@/core/async/clock';
import { comments } from './comments';
import { dramas } from './dramas';
import { people } from './people';
import { posts } from './posts';
import { reviews } from './reviews';
import type { Target } from './target';
import { worldPart } from './world';

export type Reaction = 'like' | 'favorite';

/** Who likes or has kept what, and since when. */
export class Reactions {
  private readonly all = new Map<string, Map<string, number>>();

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
    // The first time stays: adding again neither counts twice nor moves the date.
    if (!people.has(personId)) people.set(personId, at);
  }

  remove(reaction: Reaction, target: Target, personId: string): void {
    // May leave an empty map behind, which count reads as 0 like a missing one.
    this.all.get(nameOf(reaction, target))?.delete(personId);
  }
}

/**
 * The type is part of the key because ids are looked up per kind of target: a like of post 17 is
 * `like/POST/17`.
 */
const nameOf = (reaction: Reaction, { type, id }: Target) => `${reaction}/${type}/${id}`;

export const reactions = worldPart('reactions', ({ world, random }) => {
  const all = new Reactions();
  const everybody = [...world.get(people).keys()];
  /** Most things reach a few people, some reach nearly all. */
  const react = (reaction: Reaction, target: Target, reach: number, since: number) => {
    // The power pushes most draws down: with 100 people, reach 0.95 and a draw of 0.5, about 0.21
    // of them react, so 20.
    const count = Math.floor(everybody.length * reach * random.next() ** 2.2);
    // Taking the front of a shuffled list picks nobody twice.
    for (const personId of random.shuffled(everybody).slice(0, count))
      all.add(reaction, target, personId, random.int(since, world.birth));
  };
  for (const { id, at } of world.get(posts).before(world.birth)) {
    react('like', { type: 'POST', id }, 0.95, at);
    react('favorite', { type: 'POST', id }, 0.3, at);
  }
  for (const { id, at } of world.get(comments).before(world.birth))
    react('like', { type: 'COMMENT', id }, 0.12, at);
  // Later reviews are skipped, as a reaction is dated between its target and the world's birth.
  for (const { id, at } of world.get(reviews))
    if (at <= world.birth) react('like', { type: 'PRODUCT_COMMENT', id }, 0.15, at);
  for (const { episodes } of world.get(dramas).values())
    for (const { id } of episodes.slice(0, 5)) {
      // Episodes are given no date here, so their reactions spread over the 90 days before the
      // birth.
      react('like', { type: 'VIDEO', id }, 0.9, world.birth - 90 * 86_400_000);
      react('favorite', { type: 'VIDEO', id }, 0.3, world.birth - 90 * 86_400_000);
    }
  return all;
});
