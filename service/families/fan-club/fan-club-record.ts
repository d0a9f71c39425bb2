/** What many answers say of a fan club, in the words of the wire. */
import { clubBadge, clubColours, clubPicture } from '../../pictures/club-picture';
import { type Club, clubLadder, clubLevel, fanClubs, isActive } from '../../world/live/fan-clubs';
import { diamondsOf, rankedSince, sentGifts } from '../../world/live/gifts';
import { nextOf } from '../../world/people/levels';
import { people } from '../../world/people/people';
import type { World } from '../../world/world';

/**
 * The periodType that rankedSince is given for the monthly ranking.
 */
const MONTH = 3;
const LARGEST_RANK = 100;

export const badgeOf = ({ theme }: Club, level: number) => clubPicture.path(theme.code, level);

/**
 * No club is at hand for the general ladder, so its pictures and colour are those of the rose
 * theme.
 */
export const clubLevelRecord = ({ level, name, from }: (typeof clubLadder)[number]) => ({
  levelNo: level,
  levelName: name,
  levelBadgeUrl: clubPicture.path('rose', level),
  themeColor: clubColours.rose[1],
  needGrowthValue: from,
  needContributionAmount: from,
  needActiveMemberCount: 0,
  benefitDesc: `团徽升至${level}级`,
});

/** What an anchor's club has earned since a moment, in its members' diamonds. */
export function gainedSince(world: World, since: number): (club: Club) => number {
  // Gifts and orders are gone through once, when gainedSince is called; the function it returns
  // only looks up the sum. Keep that function when scoring many clubs, instead of calling
  // gainedSince for each.
  const gained = new Map<string, number>();
  const add = (anchorId: string, by: number) => gained.set(anchorId, (gained.get(anchorId) ?? 0) + by);
  for (const sent of world.get(sentGifts)) if (sent.at >= since) add(sent.anchorId, diamondsOf(sent));
  for (const order of world.get(fanClubs).orders)
    if (order.at >= since) add(order.anchorId, order.tier.price);
  return ({ anchorId }) => gained.get(anchorId) ?? 0;
}

/**
 * Clubs that gained nothing are left out before ranking: gains of 50, 0 and 80 give rank 1 to 80,
 * rank 2 to 50 and no row for 0. Equal gains still get different ranks, in the order that all()
 * lists them.
 */
export function rankOf(world: World, periodType: number): { club: Club; gained: number; rank: number }[] {
  const gainedBy = gainedSince(world, rankedSince(periodType));
  return world
    .get(fanClubs)
    .all()
    .map((club) => ({ club, gained: gainedBy(club) }))
    .filter(({ gained }) => gained > 0)
    .sort((a, b) => b.gained - a.gained)
    .slice(0, LARGEST_RANK)
    .map((one, at) => ({ ...one, rank: at + 1 }));
}

/**
 * A rank of 0 means that the club is not ranked, because it gained nothing or stands beyond the
 * first hundred.
 */
export const monthRankOf = (world: World, { id }: Club) =>
  rankOf(world, MONTH).find(({ club }) => club.id === id)?.rank ?? 0;

/**
 * clubLevelGrowthValue counts from the start of the present level: a growth of 1200 in a level
 * that begins at 1000 gives 200.
 */
export function clubRecord(world: World, club: Club) {
  const anchor = world.get(people).get(club.anchorId);
  const level = clubLevel(club);
  return {
    clubId: club.id,
    anchorId: club.anchorId,
    anchorNickName: anchor?.nickName,
    anchorAvatarUrl: anchor?.avatar,
    clubName: club.name,
    clubNotice: club.notice,
    clubLevel: level.level,
    clubLevelName: level.name,
    clubLevelBadgeUrl: badgeOf(club, level.level),
    clubTotalGrowthValue: club.growth,
    clubLevelGrowthValue: club.growth - level.from,
    isMaxClubLevel: nextOf(clubLadder, level) === null,
    badgeThemeId: club.theme.id,
    badgeThemeName: club.theme.name,
    badgeThemeIconUrl: clubBadge.path(club.theme.code, 1),
  };
}

/**
 * The map can also hold members whose time has run out, so count with this and not with its size.
 */
export const membersOf = (club: Club) => [...club.members.values()].filter(isActive);
