/*
 * Holds who follows whom and makes the first follows of a world. Each follow is written into two
 * maps, one by follower and one by followee, so that either side can be read without a search. The
 * generator ranks the anchors by heat and uses the same `follow` as later callers, so its follows
 * are told too.
 */
import { clock } from '@/core/async/clock';
import { type Happenings, happenings } from '../happenings';
import { rooms } from '../live/rooms';
import { people } from '../people/people';
import { worldPart } from '../world';

/** Who follows whom, and since when. */
export class Follows {
  /**
   * Mirrors `followers`: each entry stands in both maps with the same time, so a change to one
   * must be made to the other.
   */
  private readonly followees = new Map<string, Map<string, number>>();
  private readonly followers = new Map<string, Map<string, number>>();

  constructor(private readonly happenings: Happenings) {}

  /** By id, the newest first. */
  followedBy(personId: string): [id: string, since: number][] {
    return newestFirst(this.followees.get(personId));
  }

  followersOf(personId: string): [id: string, since: number][] {
    return newestFirst(this.followers.get(personId));
  }

  has(followerId: string, followeeId: string): boolean {
    return this.followees.get(followerId)?.has(followeeId) ?? false;
  }

  /** What the first is to the second; of a guest there is no id. */
  statusOf(followerId: string | undefined, followeeId: string): 'UNFOLLOWED' | 'FOLLOWING' | 'MUTUAL' {
    // Also the answer when only the second follows the first.
    if (!followerId || !this.has(followerId, followeeId)) return 'UNFOLLOWED';
    return this.has(followeeId, followerId) ? 'MUTUAL' : 'FOLLOWING';
  }

  follow(followerId: string, followeeId: string, since = clock.now()): void {
    // A repeated follow keeps its first time and isn't told again.
    if (this.has(followerId, followeeId)) return;
    inside(this.followees, followerId).set(followeeId, since);
    inside(this.followers, followeeId).set(followerId, since);
    this.happenings.tell('followed', { followerId, followeeId });
  }

  /**
   * Does nothing where there was no follow, and tells nobody either way.
   */
  unfollow(followerId: string, followeeId: string): void {
    this.followees.get(followerId)?.delete(followeeId);
    this.followers.get(followeeId)?.delete(followerId);
  }
}

/**
 * Sorts a copy, so the map keeps its own order. Somebody without entries gives an empty list.
 */
function newestFirst(people: ReadonlyMap<string, number> | undefined): [string, number][] {
  return [...(people ?? [])].sort(([, a], [, b]) => b - a);
}

/**
 * Creates the inner map when it is first needed; putting back one that exists changes nothing.
 */
function inside(all: Map<string, Map<string, number>>, id: string): Map<string, number> {
  const own = all.get(id) ?? new Map<string, number>();
  all.set(id, own);
  return own;
}

/** People follow some friends, most of whom follow them back, and more of those who run live rooms: the hot ones. */
export const follows = worldPart('follows', ({ world, random }) => {
  const all = new Follows(world.get(happenings));
  const everybody = [...world.get(people).keys()];
  const anchors = [...world.get(rooms).values()]
    .sort((a, b) => b.heat - a.heat)
    .map(({ anchorId }) => anchorId);
  // The draws below can hit the person themselves, which is dropped here. The time is counted in
  // minutes back from the world's birth, up to 300 days.
  const follow = (followerId: string, followeeId: string) => {
    if (followerId !== followeeId)
      all.follow(followerId, followeeId, world.birth - random.int(1, 300 * 24 * 60) * 60_000);
  };
  for (const personId of everybody) {
    // The power pulls draws towards the hot end: with 100 anchors, 0.5 becomes about 0.33 and
    // picks index 32 instead of 50. `count` is the number of draws, not of follows, as repeats add
    // nothing.
    for (let count = random.int(4, 24); count > 0; count--)
      follow(personId, anchors[Math.floor(anchors.length * random.next() ** 1.6)] as string);
    for (const friendId of random.shuffled(everybody).slice(0, random.int(2, 8))) {
      follow(personId, friendId);
      if (random.chance(0.7)) follow(friendId, personId);
    }
  }
  return all;
});
