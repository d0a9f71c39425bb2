/*
 * Turns events of the world into notifications and keeps them in one list per person. An event
 * passed to `notify` is resolved to the person concerned and the one who caused it, then dropped
 * if it is one's own doing, blocked or repeated, and otherwise stored as unread. The world part at
 * the end fills the same store from earlier likes, comments, follows and parcels, using the same
 * resolution but marking them as read.
 */
import { clock } from '@/core/async/clock';
import { comments } from '../community/comments';
import { follows } from '../community/follows';
import { posts } from '../community/posts';
import { reactions } from '../community/reactions';
import { findOwner, type Target } from '../community/target';
import type { Happened } from '../happenings';
import type { Ids } from '../ids';
import { orders } from '../mall/orders';
import { reviews } from '../mall/reviews';
import { people } from '../people/people';
import { relations } from '../people/relations';
import { type World, worldPart } from '../world';

export type Notifiable = Exclude<
  keyof Happened,
  'booked' | 'notificationsRead' | 'profileChanged' | 'muteChanged' | 'serviceSpoke'
>;
/**
 * A union with one member for each event, so checking `what` also narrows `told` to that event's
 * data.
 */
export type News = {
  [What in Notifiable]: { readonly what: What; readonly told: Happened[What] };
}[Notifiable];

/** Something that somebody is told. What it says is written when they read it. */
export interface Notification {
  readonly id: string;
  readonly personId: string;
  readonly news: News;
  readonly at: number;
  readAt: number | null;
}

const DAY = 86_400_000;

export class Notifications {
  /**
   * Each list is in the order of adding, which need not be the order of time, since the past is
   * filled in kind by kind.
   */
  private readonly all = new Map<string, Notification[]>();

  constructor(private readonly ids: Ids) {}

  /** The newest first. */
  of(personId: string): readonly Notification[] {
    // Sorts a copy, so the stored list keeps its order.
    return (this.all.get(personId) ?? []).toSorted((a, b) => b.at - a.at);
  }

  find(personId: string, id: string): Notification | null {
    // Searches this person's list alone; the id of somebody else's notification gives null.
    return this.of(personId).find((one) => one.id === id) ?? null;
  }

  add(personId: string, news: News, at = clock.now(), readAt: number | null = null): Notification {
    const added = { id: this.ids.next(), personId, news, at, readAt };
    const own = this.all.get(personId) ?? [];
    this.all.set(personId, own);
    own.push(added);
    return added;
  }

  /** Whoever likes a thing again, or follows somebody again, on the same day is no news. */
  isRepeated(personId: string, news: News): boolean {
    const name = nameOf(news);
    const own = name ? (this.all.get(personId) ?? []) : [];
    // Repeats are not stored, so the day counts from the last one told: after a like at hour 0,
    // one at hour 20 is dropped and one at hour 25 is told.
    return own.some((one) => clock.now() - one.at < DAY && nameOf(one.news) === name);
  }
}

/**
 * Equal names mean the same news within one person's list, which is why a follow needs no
 * followee. Null marks kinds that are never repeats.
 */
function nameOf({ what, told }: News): string | null {
  if (what === 'liked') return `${told.personId} likes ${told.target.type} ${told.target.id}`;
  return what === 'followed' ? `${told.followerId} follows` : null;
}

/** Whom it concerns, and who did it where that was somebody else. */
function peopleIn(world: World, { what, told }: News): [concerned: string | null, by: string | null] {
  switch (what) {
    case 'liked':
      return [findOwner(world, told.target) ?? null, told.personId];
    case 'followed':
      return [told.followeeId, told.followerId];
    case 'commented':
      // An answer goes to the person answered; the target's owner hears of it only when there is
      // no reply.
      return [told.reply?.toId ?? findOwner(world, told.target) ?? null, told.authorId];
    case 'parcelSent':
      return [told.order.buyerId, null];
    case 'refundEnded':
      return [told.order.buyerId, null];
    case 'withdrawalEnded':
      return [told.from.personId, null];
    default:
      return [told.personId, null];
  }
}

/** Tells whom it concerns. Null when that is nobody, or whoever did it, or one of the two has shut the other out. */
export function notify(world: World, news: News): Notification | null {
  const [personId, by] = peopleIn(world, news);
  const apart = world.get(relations);
  if (personId === null || personId === by) return null;
  // A block in either direction is enough.
  if (by !== null && (apart.hasBlocked(personId, by) || apart.hasBlocked(by, personId))) return null;
  const all = world.get(notifications);
  return all.isRepeated(personId, news) ? null : all.add(personId, news);
}

/** What had happened before anybody could look is known to everybody. */
export const notifications = worldPart('notifications', ({ world, ids }) => {
  const all = new Notifications(ids);
  const know = (news: News, at: number) => {
    const [personId, by] = peopleIn(world, news);
    // Passing `at` twice makes the moment of reading that of the event. Anything dated after the
    // world's birth is left out.
    if (personId !== null && personId !== by && at <= world.birth) all.add(personId, news, at, at);
  };
  const said = world.get(comments).before(world.birth);
  const liked: Target[] = [
    ...world
      .get(posts)
      .before(world.birth)
      .map(({ id }) => ({ type: 'POST', id }) as const),
    ...said.map(({ id }) => ({ type: 'COMMENT', id }) as const),
    ...world.get(reviews).map(({ id }) => ({ type: 'PRODUCT_COMMENT', id }) as const),
  ];
  for (const target of liked)
    for (const [personId, at] of world.get(reactions).by('like', target))
      know({ what: 'liked', told: { target, personId } }, at);
  for (const comment of said) know({ what: 'commented', told: comment }, comment.at);
  for (const followeeId of world.get(people).keys())
    for (const [followerId, at] of world.get(follows).followersOf(followeeId))
      know({ what: 'followed', told: { followerId, followeeId } }, at);
  for (const order of world.get(orders).everything())
    for (const parcel of order.parcels)
      know({ what: 'parcelSent', told: { order, parcel } }, parcel.stops[0] ?? order.createdAt);
  return all;
});
