/*
 * Shows anchors the state of their own club and takes the changes they make to it. Reads go
 * through page, which compares the anchor in the path with the caller, finds the club and hands it
 * to a tab writer; the dashboard puts three of these writers into one answer. Opening a club comes
 * before saving its settings, as saveSettings refuses somebody who has none. Saving changes the
 * club in place.
 */
import { clock } from '@/core/async/clock';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { clubBadge, clubPicture } from '../../pictures/club-picture';
import { type Club, clubLadder, clubLevel, fanClubs, LONGEST_NOTICE } from '../../world/live/fan-clubs';
import { diamondsOf, sentGifts } from '../../world/live/gifts';
import { roomOf } from '../../world/live/rooms';
import { nextOf } from '../../world/people/levels';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';
import { badgeOf, clubLevelRecord, clubRecord, gainedSince, membersOf, monthRankOf } from './fan-club-record';

const DAY = 86_400_000;

/** Only the anchor sees these pages of their club; before it is open there is nothing on them. */
const page = (name: string, write: (world: World, club: Club) => unknown) =>
  get(`/p/live/fanClub/manage/:anchorId/${name}`, 'user', ({ world, user, path }) => {
    // The path names an anchor, but the club is looked up by the caller's id, so the two have to
    // agree.
    if (path.anchorId !== user.id) throw new BusinessError('403', '这不是你的真爱团');
    const club = world.get(fanClubs).of(user.id);
    return club && write(world, club);
  });

function dataTab(world: World, club: Club) {
  // Counting from moment 0 takes in everything the club was ever given, both gifts and paid
  // memberships.
  const given = gainedSince(world, 0)(club);
  return {
    memberCount: membersOf(club).length,
    weeklyActiveCount: membersOf(club).filter(({ days }) => days > 1).length,
    totalGiftAmount: given,
    totalContributionAmount: given,
    totalGrowthValue: club.growth,
    currentLevel: clubLevel(club).level,
  };
}

const settingsTab = (world: World, club: Club) => ({
  clubName: club.name,
  clubNotice: club.notice,
  noticeMaxLength: LONGEST_NOTICE,
  badgeThemeId: club.theme.id,
  badgeThemeList: world.get(fanClubs).themes.map(({ id, code, name, colour }) => ({
    id,
    themeCode: code,
    themeName: name,
    iconUrl: clubPicture.path(code, 1),
    previewUrl: clubBadge.path(code, 1),
    themeColor: colour,
  })),
});

const levelTab = (_: World, club: Club) => {
  const level = clubLevel(club);
  // At the top of the ladder there is no next level: the growth needed is then left undefined and
  // isMaxClubLevel is true.
  const next = nextOf(clubLadder, level);
  return {
    currentLevel: level.level,
    currentLevelName: level.name,
    totalGrowthValue: club.growth,
    nextLevelGrowthValue: next?.from,
    isMaxClubLevel: next === null,
    clubLevelList: clubLadder.map(clubLevelRecord),
  };
};

function livePanel(world: World, club: Club) {
  // The window is the last 24 hours and not the calendar day: at 10:00 it still holds a gift sent
  // at 11:00 the day before.
  const today = clock.now() - DAY;
  const orders = world
    .get(fanClubs)
    .orders.filter(({ anchorId, at }) => anchorId === club.anchorId && at >= today);
  const gifts = world.get(sentGifts).filter(({ anchorId, at }) => anchorId === club.anchorId && at >= today);
  // Only gifts are summed here, while gainedSince also adds the price of memberships. The same
  // club can therefore show less in this panel than gainedSince would give for the same window.
  const given = gifts.reduce((sum, sent) => sum + diamondsOf(sent), 0);
  const level = clubLevel(club);
  // Active members of the day are distinct senders of gifts, so somebody who sent five gifts
  // counts once there and five times in todayGiftCount. Each order is either a joining or a
  // renewal, never both.
  return {
    overview: {
      ...clubRecord(world, club),
      badgeThemeUrl: clubBadge.path(club.theme.code, 1),
      memberCount: membersOf(club).length,
      clubRank: monthRankOf(world, club),
      monthRank: monthRankOf(world, club),
      totalClubCount: world.get(fanClubs).all().length,
      currentLevel: level.level,
      currentLevelName: level.name,
      currentLevelBadgeUrl: badgeOf(club, level.level),
      totalGrowthValue: club.growth,
      nextLevelGrowthValue: nextOf(clubLadder, level)?.from,
      themeColor: club.theme.colour,
    },
    todayStats: {
      todayJoinCount: orders.filter(({ isRenewal }) => !isRenewal).length,
      todayRenewCount: orders.filter(({ isRenewal }) => isRenewal).length,
      todayActiveMemberCount: new Set(gifts.map(({ senderId }) => senderId)).size,
      todayGrowthValue: given,
      todayContributionAmount: given,
      todayGiftCount: gifts.length,
    },
    serverTime: beijingTime(clock.now()),
  };
}

/**
 * Every check comes before the one assignment at the end, so a refused request leaves the club as
 * it was. A change to one field still has to send all of them, since name, notice and theme are
 * replaced together.
 */
function saveSettings({ world, user, body }: Call<Person>) {
  const all = world.get(fanClubs);
  const club = all.of(user.id);
  if (!club || body.string('anchorId') !== user.id) throw new BusinessError('403', '这不是你的真爱团');
  const [name, notice] = [body.string('clubName').trim(), body.string('clubNotice').trim()];
  // An unknown id leaves theme undefined, which is refused only after name and notice have been
  // checked.
  const theme = all.themes.find(({ id }) => id === body.string('badgeThemeId'));
  // Spaces around the name were trimmed before, so only those inside it fail. Exactly three
  // characters from this range pass: 真爱团 does, 真爱 and 真爱1 do not.
  if (!/^[\u4e00-\u9fa5]{3}$/.test(name))
    throw new BusinessError('400', '必须为3位中文，不含空格、数字及特殊符号');
  // The club itself is left out of the comparison, otherwise an anchor could not save a new notice
  // under an unchanged name. It is compared as an object, so of() and all() must hand out the same
  // one.
  if (all.all().some((other) => other !== club && other.name === name))
    throw new BusinessError('409', '这个名称已被使用');
  // Spreading counts code points, so an emoji such as 😀 takes one place, where length would count
  // two.
  if ([...notice].length > LONGEST_NOTICE) throw new BusinessError('400', `公告最多${LONGEST_NOTICE}个字`);
  if (!theme) throw new BusinessError('404', '徽章样式不存在');
  Object.assign(club, { name, notice, theme });
}

/** What anchors see and set of their own clubs. */
export const fanClubManage: Family = {
  digits: ['clubId', 'anchorId', 'badgeThemeId', 'id'],
  endpoints: [
    page('dashboard', (world, club) => ({
      dataTab: dataTab(world, club),
      manageTab: settingsTab(world, club),
      levelTab: levelTab(world, club),
      serverTime: beijingTime(clock.now()),
    })),
    page('data', dataTab),
    page('club-levels', levelTab),
    page('settings', settingsTab),
    page('live-panel', livePanel),
    post('/p/live/fanClub/manage/settings', 'user', saveSettings),
    post('/p/live/fanClub/manage/open', 'user', ({ world, user }) => {
      // The order of these checks decides the answer: without a room the refusal is 403, even if
      // the club exists already. The second check keeps an open club from being opened again.
      if (!roomOf(world, user.id)) throw new BusinessError('403', '开播后才能开通真爱团');
      if (world.get(fanClubs).of(user.id)) throw new BusinessError('409', '真爱团已开通');
      world.get(fanClubs).open(user.id, '真爱团');
    }),
  ],
};
