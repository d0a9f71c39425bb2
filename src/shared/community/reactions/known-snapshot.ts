/**
 * What is known of a target, and since when. Words about it arrive out of order: a list that was asked for before a
 * like comes after it. Each carries the moment that it speaks of, and on each matter the later one counts: a new comment
 * says nothing of the likes.
 */
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { LONG_AGO, nextMoment } from '../moments';
import { type CommunityTargetSnapshot, emptySnapshot } from './community-target-snapshot';

type Values = Omit<CommunityTargetSnapshot, 'target'>;
export type SnapshotChange = Partial<Values>;
/** What the viewer does to a target. */
type Mark = 'liked' | 'favorited';
type Matter = 'likes' | 'favorites' | 'comments';

const matterOf: Readonly<Record<keyof Values, Matter>> = {
  liked: 'likes',
  likeCount: 'likes',
  favorited: 'favorites',
  favoriteCount: 'favorites',
  commentCount: 'comments',
  replyCount: 'comments',
};
const values = Object.keys(matterOf) as readonly (keyof Values)[];
const isMark = (name: keyof Values): name is Mark => name === 'liked' || name === 'favorited';

export interface KnownSnapshot {
  readonly snapshot: CommunityTargetSnapshot;
  readonly since: Readonly<Record<Matter, number>>;
  /** Marks that only the device tells of, or whose change may have got lost: the service's next word on them counts. */
  readonly unsure: readonly Mark[];
}

const NEVER = -1;

export const nothingKnown = (target: CommunityTarget): KnownSnapshot => ({
  snapshot: emptySnapshot(target),
  since: { likes: NEVER, favorites: NEVER, comments: NEVER },
  unsure: ['liked', 'favorited'],
});

export const isWhole = ({ since }: KnownSnapshot) => !Object.values(since).includes(NEVER);

/** After a change to some values. One that isn't `isSure` stands until the service says what holds. */
export function withChange(
  { snapshot, since, unsure }: KnownSnapshot,
  change: SnapshotChange,
  { moment = nextMoment(), isSure = true } = {},
): KnownSnapshot {
  const changed = values.filter((name) => name in change);
  const others = unsure.filter((mark) => !(mark in change));
  return {
    snapshot: { ...snapshot, ...change },
    since: { ...since, ...Object.fromEntries(changed.map((name) => [matterOf[name], moment])) },
    unsure: isSure ? others : [...others, ...changed.filter(isMark)],
  };
}

/** What the service says of a target; null where it doesn't say what the viewer did. */
export type SnapshotWord = Omit<Values, Mark> & { readonly [mark in Mark]: boolean | null };

/** After a word of the service's that was asked for at `moment`. What the viewer is known to have done stays so. */
export function withWord(known: KnownSnapshot, word: SnapshotWord, moment: number): KnownSnapshot {
  const isNews = (name: keyof Values) =>
    known.since[matterOf[name]] < moment &&
    word[name] !== null &&
    (!isMark(name) || known.unsure.includes(name));
  const news = values.filter(isNews);
  const change = Object.fromEntries(news.map((name) => [name, word[name]]));
  const next = withChange(known, change, { moment, isSure: moment !== LONG_AGO });
  // Whoever shows the target is drawn again only for something new.
  const isSame = news.every((name) => word[name] === known.snapshot[name]);
  return isSame ? { ...next, snapshot: known.snapshot } : next;
}
