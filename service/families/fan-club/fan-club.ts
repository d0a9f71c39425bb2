/*
 * Lets people join, renew, leave and look up fan clubs, and ranks clubs by what they gained and
 * givers by what they gave. The handlers share the clubs with their member maps and the list of
 * orders: joining goes through the store together with the ledger, while leaving and clearing
 * delete from a map directly. Levels, ranks and monthly sums are worked out anew at each request.
 * A member whose time has run out can still be in the map, so some answers read the map itself and
 * others go through membersOf, which leaves such members out.
 */
import { clock } from '@/core/async/clock';
import type { JsonObjectReader } from '@/core/json/json-object-reader';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { levelPicture } from '../../pictures/level-picture';
import { broadcasts } from '../../world/live/broadcasts';
import {
  type Club,
  type ClubOrder,
  clubLadder,
  clubLevel,
  fanClubs,
  isActive,
  type Member,
  memberLadder,
  memberLevel,
} from '../../world/live/fan-clubs';
import { givenBy, rankedSince, type SentGift, sentGifts } from '../../world/live/gifts';
import { roomOf } from '../../world/live/rooms';
import { ledger } from '../../world/money/ledger';
import { nextOf } from '../../world/people/levels';
import { type Person, people } from '../../world/people/people';
import { prettyNumbers } from '../../world/people/pretty-numbers';
import type { World } from '../../world/world';
import { tellRoom } from '../live/live-room-news';
import { personRecord } from '../live/live-room-record';
import { badgeOf, clubLevelRecord, clubRecord, membersOf, monthRankOf, rankOf } from './fan-club-record';

/**
 * Stands on the wire for a membership without an end, which is kept here as null.
 */
const FOR_EVER = '2099-12-31 23:59:59';
/**
 * The same for a tier's length in days: null becomes -1.
 */
const FOR_EVER_DAYS = -1;
const DAY = 86_400_000;
const MONTH = 3;

const until = (member: Member) => (member.until === null ? FOR_EVER : beijingTime(member.until));
/**
 * benefitType is the place in this list, counted from 1, so new benefits belong at the end: one
 * put in between would renumber those after it.
 */
const benefits = [
  { benefitCode: 'badge', benefitName: '专属徽章' },
  { benefitCode: 'gift', benefitName: '专属礼物' },
  { benefitCode: 'enter', benefitName: '进场特效' },
  { benefitCode: 'rank', benefitName: '优先展示' },
].map((benefit, at) => ({ ...benefit, benefitType: at + 1, benefitValue: '' }));

function home({ world, user, path }: Call<Person | null, '/p/live/fanClub/:anchorId/home'>) {
  const club = world.get(fanClubs).of(path.anchorId);
  if (!club) throw new BusinessError('1019007039', '主播还没有开通真爱团');
  // The null matters: isMember below compares with null, and a plain undefined would make every
  // visitor a member. The lookup does not ask whether the membership is still active, so an
  // expired member sees their own fields here but is missing from memberCount.
  const member = club.members.get(user?.id ?? '') ?? null;
  const level = member && memberLevel(member);
  // Null both for a visitor and for a member at the top. isMaxMemberLevel is not confused by this,
  // because it is written only when there is a member.
  const next = level && nextOf(memberLadder, level);
  const nextClub = nextOf(clubLadder, clubLevel(club));
  const active = membersOf(club);
  // The member's fields are spread in only for somebody in the club; for others they are absent
  // and not null. Growth within a level is the total less the level's start, so 350 in a level
  // from 300 gives 50.
  return {
    ...clubRecord(world, club),
    memberCount: active.length,
    activeMemberCount: active.filter(({ days }) => days > 1).length,
    clubRank: monthRankOf(world, club),
    nextClubLevelNo: nextClub?.level,
    nextClubLevelGrowthValue: nextClub?.from,
    isMember: member !== null,
    ...(member &&
      level && {
        memberLevel: level.level,
        intimacyLevel: level.level,
        intimacyLevelIconUrl: badgeOf(club, level.level),
        memberLevelBadgeUrl: badgeOf(club, level.level),
        memberNextLevelGrowthValue: next?.from,
        memberTotalGrowthValue: member.growth,
        memberCurrentLevelGrowthValue: member.growth - level.from,
        intimacyCurrentLevelGrowthValue: member.growth - level.from,
        isMaxMemberLevel: next === null,
        memberTotalContributionAmount: member.growth,
        memberExpireTime: until(member),
        memberContinuousActiveDays: member.days,
      }),
    benefitList: benefits,
    tierList: world.get(fanClubs).tiers.map(({ id, name, days, price, badge }) => ({
      id,
      tierName: name,
      validDays: days ?? FOR_EVER_DAYS,
      payAssetCode: 'DIAMOND',
      payAmount: price,
      badgeText: badge,
      recommended: badge === '推荐' ? 1 : 0,
      benefitDesc: days ? `${days}天团成员权益` : '永久团成员权益',
      giftBroadcastEnabled: 0,
    })),
    levelList: memberLadder.map(({ level: levelNo, name, from }) => ({
      levelNo,
      levelName: name,
      levelBadgeUrl: badgeOf(club, levelNo),
      levelIconUrl: badgeOf(club, levelNo),
      needGrowthValue: from,
      intimacyNeedGrowthValue: from,
      exclusiveDiscountRate: 1,
      benefitDesc: '',
      isCurrentLevel: levelNo === level?.level,
    })),
  };
}

/**
 * Makes the handler for joining or for renewing; the two differ in the flag passed to the store
 * and in the news to the room, which a renewal does not send.
 */
const join = (isRenewal: boolean) => (call: Call<Person>) => {
  const { world, user, body } = call;
  const all = world.get(fanClubs);
  const anchorId = body.string('anchorId');
  // Remembered to tell whether the call below adds an order. If it returns one without the list
  // growing, the room is not told of a new member.
  const before = all.orders.length;
  const asked = {
    anchorId,
    personId: user.id,
    tierId: body.string('tierId'),
    requestNo: body.string('requestNo'),
  };
  const order = all.join(asked, isRenewal, world.get(ledger));
  // Club and member are read after the order is made, so that the answer has the level and fields
  // as they stand after joining.
  const club = all.of(anchorId);
  const member = all.memberOf(anchorId, user.id);
  if (club && !isRenewal && all.orders.length > before) tellJoined(call, club);
  return orderRecord(world, order, club, member);
};

/**
 * Club and member may be null, in which case their fields are left out or null and the order is
 * still answered in full. Price and days come from the tier that the order holds.
 */
function orderRecord(world: World, order: ClubOrder, club: Club | null, member: Member | null) {
  return {
    ...(club && clubRecord(world, club)),
    id: order.id,
    orderNo: order.no,
    requestNo: order.requestNo,
    userId: order.personId,
    tierId: order.tier.id,
    orderType: order.isRenewal ? 2 : 1,
    payAmount: order.tier.price,
    validDaysSnapshot: order.tier.days ?? FOR_EVER_DAYS,
    expireBeforeTime: beijingTime(order.from),
    expireAfterTime: order.until === null ? FOR_EVER : beijingTime(order.until),
    status: 1,
    payTime: beijingTime(order.at),
    createTime: beijingTime(order.at),
    memberLevel: member && memberLevel(member).level,
    themeColor: club?.theme.colour,
  };
}

/**
 * Nobody is told when the anchor has no room or its broadcast is not shown. That is no error, as
 * the membership has been made by then.
 */
function tellJoined(call: Call<Person>, { anchorId, name }: Club): void {
  const { world, user } = call;
  const room = roomOf(world, anchorId);
  if (!room || !world.get(broadcasts).isShown(room.id)) return;
  tellRoom(call, room, {
    kind: 'message',
    type: 'system_notice',
    body: {
      text: `恭喜「${user.nickName}」成功加入「${name}」真爱团`,
      liveRecordId: world.get(broadcasts).of(room.id)?.id,
      upgradeType: 3,
      upgradedUserId: user.id,
      userNickName: user.nickName,
      fanClubName: name,
    },
  });
}

/** These lists say otherwise which page is wanted. */
function paged<T>(all: readonly T[], query: JsonObjectReader, write: (one: T) => unknown) {
  // Page 3 with a size of 20 takes rows 40 to 59. A page below 1 is read as the first, though
  // current repeats the number that was asked for. A page past the end has no records but still
  // the full total. Only the rows of the page are passed to write.
  const [size, current] = [query.intValue('pageSize', 20), query.intValue('pageNum', 1)];
  const from = (Math.max(current, 1) - 1) * size;
  return { records: all.slice(from, from + size).map(write), total: all.length, size, current };
}

/** What each member has done for the club in a month, counted like all that they ever did. */
function monthlyGrowthIn(world: World, { anchorId, members }: Club): Map<string, number> {
  const monthAgo = rankedSince(MONTH);
  // A member's gifts count from the month's start or from their joining, whichever is later: with
  // a month from 1000 and a joining at 1500, a gift at 1200 is left out. A sender who is not in
  // the map is held to the month alone.
  const growth = givenBy(
    world.get(sentGifts),
    (sent) =>
      sent.anchorId === anchorId && sent.at >= Math.max(monthAgo, members.get(sent.senderId)?.since ?? 0),
  );
  // Prices of memberships are added to the same sums, for renewals too. Only the month limits
  // them, not the date of joining.
  for (const { personId, tier, ...order } of world.get(fanClubs).orders)
    if (order.anchorId === anchorId && order.at >= monthAgo)
      growth.set(personId, (growth.get(personId) ?? 0) + tier.price);
  return growth;
}

function members({ world, path, query }: Call<Person | null, '/p/live/fanClub/:anchorId/members'>) {
  const club = world.get(fanClubs).of(path.anchorId);
  if (!club) return null;
  // Worked out once for the whole club, before the rows are written, since each row would
  // otherwise go through all gifts and orders again.
  const monthly = monthlyGrowthIn(world, club);
  const keyword = query.string('keyword').trim();
  // Filtering and pairing with the person happen in one step: an empty list drops the member.
  // Members whose person is not found go too, so the total in the answer counts matches and not
  // the whole club.
  const found = membersOf(club)
    .flatMap((member) => {
      const person = world.get(people).get(member.personId);
      const isFound = person && world.get(prettyNumbers).wordsFor(person).includes(keyword);
      return isFound ? { member, person } : [];
    })
    .sort((a, b) => b.member.growth - a.member.growth);
  return paged(found, query, ({ member, person }) => {
    const level = memberLevel(member);
    // totalIntimateDays counts the first day as 1: somebody who joined 36 hours ago has 1 + 1 = 2.
    // The month's two values are the same sum, and 0 stands for a member who gave nothing in it.
    return {
      ...personRecord(world, person),
      ...clubRecord(world, club),
      avatarUrl: person.avatar,
      userLevel: person.level,
      userLevelIconUrl: levelPicture.path('user-icon', person.level),
      currentLevel: level.level,
      levelName: level.name,
      levelBadgeUrl: badgeOf(club, level.level),
      intimacyLevel: level.level,
      levelIconUrl: badgeOf(club, level.level),
      memberLevelIconUrl: badgeOf(club, level.level),
      totalContributionAmount: member.growth,
      monthContributionAmount: monthly.get(person.id) ?? 0,
      monthGrowthValue: monthly.get(person.id) ?? 0,
      continuousActiveDays: member.days,
      totalIntimateDays: 1 + Math.floor((clock.now() - member.since) / DAY),
      memberTags: '',
      joinTime: beijingTime(member.since),
      themeColor: club.theme.colour,
    };
  });
}

/**
 * Expired memberships are kept in this list with status 2, so that their owner can still see them,
 * renew them or clear them.
 */
const mine = ({ world, user }: Call<Person>) =>
  world
    .get(fanClubs)
    .joinedBy(user.id)
    .flatMap((club) => {
      const member = club.members.get(user.id);
      if (!member) return [];
      const [level, room] = [memberLevel(member), roomOf(world, club.anchorId)];
      const next = nextOf(memberLadder, level);
      // liveRoomId is filled only while the anchor's broadcast is shown. lastLiveTime needs just a
      // room, so it can be there when liveRoomId is null.
      return {
        ...clubRecord(world, club),
        memberLevel: level.level,
        intimacyLevel: level.level,
        intimacyLevelIconUrl: badgeOf(club, level.level),
        badgeThemeColor: club.theme.colour,
        clubNextLevelGrowthValue: nextOf(clubLadder, clubLevel(club))?.from,
        totalGrowthValue: member.growth,
        currentLevelGrowthValue: member.growth - level.from,
        nextLevelNeedGrowthValue: next?.from,
        isMaxMemberLevel: next === null,
        totalContributionAmount: member.growth,
        continuousActiveDays: member.days,
        expireTime: until(member),
        status: isActive(member) ? 1 : 2,
        memberTags: '',
        liveRoomId: world.get(broadcasts).isShown(club.anchorId) ? club.anchorId : null,
        lastLiveTime: room && beijingTime(room.startedAt),
      };
    });

/**
 * Ranks whoever sent the anchor gifts in the period, members or not. Prices of memberships are not
 * counted, so a member's sum here can differ from the one in the members list.
 */
function supporters({ world, query }: Call<Person | null>) {
  const anchorId = query.string('anchorId');
  const since = rankedSince(query.intValue('periodType'));
  const counts = (sent: SentGift) => sent.anchorId === anchorId && sent.at >= since;
  const ranked = [...givenBy(world.get(sentGifts), counts)].sort(([, a], [, b]) => b - a);
  const club = world.get(fanClubs).of(anchorId);
  // Ranks are given before the list is cut into pages, so the second page of 20 goes on with rank
  // 21.
  const rows = ranked.map(([personId, given], at) => ({ personId, given, rank: at + 1 }));
  return paged(rows, query, ({ personId, given, rank }) => {
    const person = world.get(people).get(personId);
    const member = club?.members.get(personId);
    const level = member && memberLevel(member);
    // A giver may be unknown among people or not belong to the club; the fields that depend on
    // either are then undefined, while id, rank and sum are always there.
    return {
      ...(person && personRecord(world, person)),
      userId: personId,
      avatarUrl: person?.avatar,
      userLevel: person?.level,
      userLevelIconUrl: person && levelPicture.path('user-icon', person.level),
      memberLevel: level?.level,
      levelName: level?.name,
      levelBadgeUrl: club && level && badgeOf(club, level.level),
      badgeThemeName: club?.theme.name,
      themeColor: club?.theme.colour,
      intimacyLevel: level?.level,
      rankNo: rank,
      contributionAmount: given,
      growthValue: given,
    };
  });
}

function currentRank({ world, query }: Call<Person | null>) {
  const club = world.get(fanClubs).of(query.string('anchorId'));
  if (!club) return null;
  const ranked = rankOf(world, query.intValue('periodType'));
  // Missing when the club gained nothing in the period or is beyond the length that rankOf keeps;
  // its growth is then answered as 0.
  const own = ranked.find((one) => one.club === club);
  // The list is sorted downwards, so index 9 is the tenth club. With fewer than ten ranked the
  // threshold is 0, and so is the distance. If the tenth has 500, a club with 320 lacks 180, and
  // one with 700 lacks 0 and not -200.
  const threshold = ranked[9]?.gained ?? 0;
  const room = roomOf(world, club.anchorId);
  const anchor = world.get(people).get(club.anchorId);
  return {
    periodType: query.intValue('periodType'),
    isOnRank: own !== undefined,
    rank: own?.rank,
    clubName: club.name,
    anchorNickName: anchor?.nickName,
    anchorHeadUrl: anchor?.avatar,
    currentGrowthValue: own?.gained ?? 0,
    top10ThresholdGrowthValue: threshold,
    distanceToTop10GrowthValue: Math.max(threshold - (own?.gained ?? 0), 0),
    isLiving: world.get(broadcasts).isShown(club.anchorId),
    roomId: room?.id,
    recordId: room && world.get(broadcasts).of(room.id)?.id,
  };
}

/** Clubs of those who like an anchor more than others do. */
export const fanClub: Family = {
  digits: [
    'clubId',
    'anchorId',
    'anchorUserId',
    'userId',
    'tierId',
    'badgeThemeId',
    'id',
    'roomId',
    'recordId',
    'liveRoomId',
  ],
  endpoints: [
    get('/p/live/fanClub/:anchorId/home', 'anybody', home),
    post('/p/live/fanClub/join', 'user', join(false)),
    post('/p/live/fanClub/renew', 'user', join(true)),
    post('/p/live/fanClub/quit', 'user', ({ world, user, body }) => {
      // delete answers false for somebody who is not in the map, and a club that does not exist
      // gives undefined; both end in the same refusal.
      if (!world.get(fanClubs).of(body.string('anchorId'))?.members.delete(user.id))
        throw new BusinessError('409', '你还不是团成员');
    }),
    get('/p/live/fanClub/:anchorId/members', 'anybody', members),
    get('/p/live/fanClub/my', 'user', mine),
    post('/p/live/fanClub/my/clearExpired', 'user', ({ world, user }) => {
      const joined = world.get(fanClubs).joinedBy(user.id);
      // The expired clubs are gathered in a list of their own before anything is deleted, and its
      // length is the answer. Here members is the club's map, not the handler of that name.
      const expired = joined.filter(({ members }) => {
        const member = members.get(user.id);
        return member && !isActive(member);
      });
      for (const club of expired) club.members.delete(user.id);
      return expired.length;
    }),
    get('/p/live/fanClub/club-levels', 'anybody', () => clubLadder.map(clubLevelRecord)),
    get('/p/live/fanClub/query/rank', 'anybody', supporters),
    get('/p/live/fanClub/manage/rank', 'anybody', ({ world, user, query }) =>
      rankOf(world, query.intValue('periodType')).map(({ club, gained, rank }) => {
        const [anchor, room] = [world.get(people).get(club.anchorId), roomOf(world, club.anchorId)];
        // totalGrowthValue is what the club gained in the period asked for, unlike the lifetime
        // growth under that name in other answers. isCurrentClub is false for a visitor who is not
        // signed in.
        return {
          rank,
          clubName: club.name,
          anchorNickName: anchor?.nickName,
          anchorUserId: club.anchorId,
          roomId: room?.id,
          anchorHeadUrl: anchor?.avatar,
          clubLevelBadgeUrl: badgeOf(club, clubLevel(club).level),
          clubCurrentLevel: clubLevel(club).level,
          badgeThemeColor: club.theme.colour,
          memberCount: membersOf(club).length,
          totalGrowthValue: gained,
          isLiving: world.get(broadcasts).isShown(club.anchorId),
          isCurrentClub: club.anchorId === user?.id,
        };
      }),
    ),
    get('/p/live/fanClub/manage/rank/current', 'anybody', currentRank),
  ],
};
