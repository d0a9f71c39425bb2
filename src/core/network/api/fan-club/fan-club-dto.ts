/*
 * Turns the JSON of the fan club endpoints into typed records. A `record` call makes a reader out
 * of a table of fields, and the type of the same name is derived from that reader, so a field is
 * added or changed in one place. Smaller records are nested in larger ones through `each`, `many`
 * and `only`, and paged lists go through `pageOf`. The choice of a field's reader decides what a
 * bad value does: `strictInt` refuses the text '3' and the whole answer with it, while `intOrNull`
 * reads ' 3 ' as 3.
 */
import { asJsonObject, isJsonObject } from '../../../json/json-object';
import {
  each,
  type FieldReader,
  filled,
  firstOf,
  from,
  intOrNull,
  many,
  orElse,
  type RecordOf,
  type RecordReader,
  record,
  strictFlag,
  strictInt,
  strictReal,
  strictText,
  textOrNull,
} from '../../../json/record';

/** An amount, kept as it is written. */
const amount: FieldReader<string | null> = (...field) => textOrNull(strictReal(...field));
/**
 * The fallback is false, so a ranked club or a task whose flag is absent counts as not live, not
 * current or not completed.
 */
const flagOrFalse = orElse(strictFlag, false);

/** A record that may be missing but is nothing else. */
const only =
  <T>({ fromJson }: RecordReader<T>): FieldReader<T | null> =>
  (value) =>
    value === null ? null : fromJson(asJsonObject(value));

/**
 * `benefitValue` is text whatever the benefit, so whoever calculates with it has to convert it
 * first.
 */
export const FanClubBenefitItemDto = record({
  benefitCode: strictText,
  benefitName: strictText,
  benefitType: strictInt,
  benefitValue: strictText,
});
/**
 * Shares its name with the reader above. TypeScript keeps types and values apart, so one import
 * brings both; the other records here do the same.
 */
export type FanClubBenefitItemDto = RecordOf<typeof FanClubBenefitItemDto>;

/** For how long one can be a member, and for how many diamonds. */
export const FanClubTierDto = record({
  id: textOrNull,
  tierName: strictText,
  validDays: strictInt,
  payAssetCode: strictText,
  payAmount: amount,
  joinGiftId: textOrNull,
  joinGiftName: strictText,
  joinGiftIconUrl: strictText,
  badgeText: strictText,
  /** 1 for the one that is chosen at first. */
  recommended: strictInt,
  benefitDesc: strictText,
  giftBroadcastEnabled: strictInt,
});
/**
 * The `id` can be null, while a join needs a `tierId` that is a string, so a caller has to check
 * it before passing a tier on.
 */
export type FanClubTierDto = RecordOf<typeof FanClubTierDto>;

/** A step of the members' ladder. */
export const FanClubLevelItemDto = record({
  levelNo: strictInt,
  levelName: strictText,
  levelBadgeUrl: strictText,
  levelIconUrl: strictText,
  intimacyNeedGrowthValue: strictInt,
  needGrowthValue: strictInt,
  exclusiveDiscountRate: amount,
  benefitDesc: strictText,
  isCurrentLevel: strictFlag,
});
/**
 * The growth values are numbers, but `exclusiveDiscountRate` is an `amount`, so 0.95 arrives as
 * the text '0.95'.
 */
export type FanClubLevelItemDto = RecordOf<typeof FanClubLevelItemDto>;

/** An anchor's club as the signed-in user sees it, with where they stand in it. */
export const FanClubHomeDto = record({
  clubId: textOrNull,
  anchorId: textOrNull,
  anchorNickName: strictText,
  anchorAvatarUrl: strictText,
  clubName: strictText,
  clubNotice: strictText,
  badgeThemeId: textOrNull,
  badgeThemeName: strictText,
  clubLevelBadgeUrl: strictText,
  badgeThemeIconUrl: strictText,
  clubLevelName: strictText,
  memberCount: strictInt,
  activeMemberCount: strictInt,
  clubLevel: strictInt,
  clubRank: strictInt,
  clubLevelGrowthValue: strictInt,
  clubTotalGrowthValue: strictInt,
  nextClubLevelNo: strictInt,
  nextClubLevelGrowthValue: strictInt,
  isMaxClubLevel: strictFlag,
  isMember: strictFlag,
  memberLevel: strictInt,
  intimacyLevel: strictInt,
  intimacyLevelIconUrl: strictText,
  memberLevelBadgeUrl: strictText,
  memberNextLevelGrowthValue: strictInt,
  memberTotalGrowthValue: strictInt,
  memberCurrentLevelGrowthValue: strictInt,
  isMaxMemberLevel: strictFlag,
  intimacyCurrentLevelGrowthValue: strictInt,
  memberTotalContributionAmount: amount,
  /** In the year 2099 or later for a membership without an end. */
  memberExpireTime: strictText,
  memberContinuousActiveDays: strictInt,
  benefitList: each(FanClubBenefitItemDto),
  tierList: each(FanClubTierDto),
  levelList: each(FanClubLevelItemDto),
});
/**
 * One bad count costs the whole answer: `clubLevel: '3'` is refused with 'Expected a number as
 * "clubLevel"', and no partly filled home comes out. `memberExpireTime` stays text, so telling an
 * endless membership by its year is left to the callers.
 */
export type FanClubHomeDto = RecordOf<typeof FanClubHomeDto>;

/** What has become of a join or a renewal; status 1 is a success. */
export const FanClubJoinOrderDto = record({
  status: intOrNull,
  memberLevel: intOrNull,
  themeColor: textOrNull,
});
/**
 * A `status` of null tells nothing about the order and must not be taken for a success.
 */
export type FanClubJoinOrderDto = RecordOf<typeof FanClubJoinOrderDto>;

/** The items of a page, whose list has two names. The rest of a page is nobody's business. */
function pageOf<T>(item: RecordReader<T>) {
  // `list` is used when `records` is null, and `many` leaves out entries that are no objects: `{
  // records: null, list: [{...}, 5] }` gives one record. As no total is kept, a caller can't learn
  // from the page how many members or supporters there are.
  return record({ records: from(['records', 'list'], many(item)) });
}

/**
 * `currentLevel` is strict and `clubLevel` is not, so the text '3' fails the answer in the first
 * and is read as 3 in the second. Swapping one reader for the other changes which answers fail.
 */
export const FanClubMemberItemDto = record({
  userId: textOrNull,
  nickName: strictText,
  avatarUrl: strictText,
  prettyNo: filled,
  sex: textOrNull,
  userLevel: intOrNull,
  userLevelIconUrl: strictText,
  currentLevel: strictInt,
  levelName: strictText,
  levelBadgeUrl: strictText,
  clubLevelBadgeUrl: strictText,
  badgeThemeId: textOrNull,
  badgeThemeName: strictText,
  badgeThemeIconUrl: strictText,
  clubLevel: intOrNull,
  clubLevelName: strictText,
  intimacyLevel: strictInt,
  levelIconUrl: strictText,
  memberLevelIconUrl: strictText,
  totalContributionAmount: amount,
  monthContributionAmount: amount,
  monthGrowthValue: intOrNull,
  continuousActiveDays: strictInt,
  totalIntimateDays: strictInt,
  memberTags: strictText,
  joinTime: strictText,
  clubName: strictText,
  themeColor: textOrNull,
});
/**
 * The contribution amounts are text and have to be converted before they are added: '12.5' + '3'
 * would give '12.53'.
 */
export type FanClubMemberItemDto = RecordOf<typeof FanClubMemberItemDto>;

export const FanClubMemberPageDto = pageOf(FanClubMemberItemDto);
export type FanClubMemberPageDto = RecordOf<typeof FanClubMemberPageDto>;

/** One of the user's own memberships. */
export const FanClubMyItemDto = record({
  clubId: textOrNull,
  anchorId: textOrNull,
  clubName: strictText,
  anchorNickName: strictText,
  anchorAvatarUrl: strictText,
  memberLevel: intOrNull,
  intimacyLevel: intOrNull,
  intimacyLevelIconUrl: strictText,
  clubLevel: intOrNull,
  clubLevelBadgeUrl: strictText,
  badgeThemeColor: textOrNull,
  clubTotalGrowthValue: intOrNull,
  clubLevelGrowthValue: intOrNull,
  clubNextLevelGrowthValue: intOrNull,
  totalGrowthValue: intOrNull,
  currentLevelGrowthValue: firstOf(['currentLevelGrowthValue', 'memberCurrentLevelGrowthValue'], intOrNull),
  nextLevelNeedGrowthValue: firstOf(['nextLevelNeedGrowthValue', 'memberNextLevelGrowthValue'], intOrNull),
  isMaxMemberLevel: strictFlag,
  isMaxClubLevel: strictFlag,
  totalContributionAmount: amount,
  continuousActiveDays: intOrNull,
  expireTime: from(['expireTime', 'expireTimeString'], strictText),
  /** 1 for a membership in force, 2 for one that has run out. */
  status: intOrNull,
  memberTags: strictText,
  /** Null while the anchor isn't live. */
  liveRoomId: filled,
  lastLiveTime: strictText,
});
/**
 * Fields read with `firstOf` go on to the second name when the first holds no usable number: 'abc'
 * as `currentLevelGrowthValue` and 7 as `memberCurrentLevelGrowthValue` give 7.
 */
export type FanClubMyItemDto = RecordOf<typeof FanClubMyItemDto>;

/** What a club has to reach for a level. */
export const FanClubClubLevelItemDto = record({
  levelNo: strictInt,
  levelName: strictText,
  levelBadgeUrl: strictText,
  badgeThemeName: strictText,
  themeColor: strictText,
  needGrowthValue: strictInt,
  needContributionAmount: amount,
  needActiveMemberCount: strictInt,
  benefitDesc: strictText,
});
/**
 * Both the list of all levels and the level tab are made of these, so a change to a field reaches
 * `getClubLevels`, `getManageLevelTab` and the dashboard.
 */
export type FanClubClubLevelItemDto = RecordOf<typeof FanClubClubLevelItemDto>;

/** Somebody who has supported an anchor most. */
export const FanClubRankItemDto = record({
  userId: textOrNull,
  nickName: strictText,
  avatarUrl: strictText,
  prettyNo: filled,
  userLevel: intOrNull,
  userLevelIconUrl: strictText,
  memberLevel: intOrNull,
  levelName: strictText,
  levelBadgeUrl: strictText,
  badgeThemeName: strictText,
  themeColor: strictText,
  intimacyLevel: intOrNull,
  intimacyLevelIconUrl: strictText,
  memberTags: strictText,
  rankNo: intOrNull,
  contributionAmount: amount,
  growthValue: intOrNull,
  sex: filled,
});
/**
 * `rankNo` can be null, so sorting by it or using it as a key needs a check first.
 */
export type FanClubRankItemDto = RecordOf<typeof FanClubRankItemDto>;

export const FanClubRankPageDto = pageOf(FanClubRankItemDto);
export type FanClubRankPageDto = RecordOf<typeof FanClubRankPageDto>;

/** A club among all clubs. */
export const FanClubClubRankItemDto = record({
  rank: intOrNull,
  clubName: strictText,
  anchorNickName: strictText,
  anchorUserId: firstOf(['anchorUserId', 'anchorId'], filled),
  roomId: filled,
  anchorHeadUrl: strictText,
  memberLevelBadgeUrl: strictText,
  clubLevelBadgeUrl: strictText,
  clubCurrentLevel: intOrNull,
  badgeThemeColor: textOrNull,
  memberCount: intOrNull,
  totalGrowthValue: intOrNull,
  isLiving: flagOrFalse,
  isCurrentClub: flagOrFalse,
});
/**
 * The anchor's id is looked for as `anchorUserId` and then as `anchorId`, and may still be null
 * when neither is filled.
 */
export type FanClubClubRankItemDto = RecordOf<typeof FanClubClubRankItemDto>;

/**
 * Where one club stands in the ranking of a period. `rank` is read whether or not `isOnRank`
 * holds, so a caller has to look at the flag before showing the number.
 */
export const FanClubManageCurrentRankDto = record({
  periodType: strictInt,
  isOnRank: strictFlag,
  rank: strictInt,
  clubName: strictText,
  anchorNickName: strictText,
  anchorHeadUrl: strictText,
  currentGrowthValue: strictInt,
  top10ThresholdGrowthValue: strictInt,
  distanceToTop10GrowthValue: strictInt,
  isLiving: strictFlag,
  roomId: textOrNull,
  recordId: textOrNull,
});
export type FanClubManageCurrentRankDto = RecordOf<typeof FanClubManageCurrentRankDto>;

/**
 * Read by `getManageDataTab` and again as the dashboard's `dataTab`, so a field made stricter here
 * can fail both.
 */
export const FanClubDataTabDto = record({
  memberCount: strictInt,
  weeklyActiveCount: strictInt,
  totalGiftAmount: amount,
  totalContributionAmount: amount,
  totalGrowthValue: strictInt,
  currentLevel: strictInt,
});
export type FanClubDataTabDto = RecordOf<typeof FanClubDataTabDto>;

/** How the members' badges can look. */
export const FanClubBadgeThemeDto = record({
  id: textOrNull,
  themeCode: strictText,
  themeName: strictText,
  iconUrl: strictText,
  previewUrl: strictText,
  themeColor: strictText,
});
/**
 * The settings name the chosen theme by `badgeThemeId`, which is text or null just like `id` here,
 * so the two can be compared as they are.
 */
export type FanClubBadgeThemeDto = RecordOf<typeof FanClubBadgeThemeDto>;

/**
 * `noticeMaxLength` is for whoever edits the notice, since `saveSettings` sends the text as it is
 * given.
 */
export const FanClubSettingsTabDto = record({
  clubName: strictText,
  clubNotice: strictText,
  noticeMaxLength: strictInt,
  badgeThemeId: textOrNull,
  badgeThemeList: each(FanClubBadgeThemeDto),
});
export type FanClubSettingsTabDto = RecordOf<typeof FanClubSettingsTabDto>;

/**
 * Whoever works out progress from `totalGrowthValue` and `nextLevelGrowthValue` should ask
 * `isMaxClubLevel` first, as the top level has no next one.
 */
export const FanClubLevelTabDto = record({
  currentLevel: strictInt,
  currentLevelName: strictText,
  totalGrowthValue: strictInt,
  nextLevelGrowthValue: strictInt,
  isMaxClubLevel: strictFlag,
  clubLevelList: each(FanClubClubLevelItemDto),
});
export type FanClubLevelTabDto = RecordOf<typeof FanClubLevelTabDto>;

/** What an anchor manages their club by. */
export const FanClubDashboardDto = record({
  dataTab: only(FanClubDataTabDto),
  manageTab: only(FanClubSettingsTabDto),
  levelTab: only(FanClubLevelTabDto),
  serverTime: strictText,
});
/**
 * Each tab can be null by itself without costing the others. A tab that is there but holds a value
 * its strict readers refuse fails the whole dashboard, because `only` lets the error through.
 */
export type FanClubDashboardDto = RecordOf<typeof FanClubDashboardDto>;

/**
 * The panel reads this either from a nested object or from its whole answer, so a field added here
 * must not take a name that the panel uses for something else, such as `serverTime`.
 */
export const FanClubLiveRoomOverviewDto = record({
  clubId: textOrNull,
  anchorId: textOrNull,
  anchorAvatarUrl: strictText,
  clubName: strictText,
  clubNotice: strictText,
  badgeThemeId: textOrNull,
  badgeThemeUrl: textOrNull,
  memberCount: strictInt,
  clubRank: strictInt,
  monthRank: intOrNull,
  totalClubCount: strictInt,
  currentLevel: strictInt,
  currentLevelName: strictText,
  currentLevelBadgeUrl: strictText,
  totalGrowthValue: intOrNull,
  nextLevelGrowthValue: intOrNull,
  themeColor: textOrNull,
});
export type FanClubLiveRoomOverviewDto = RecordOf<typeof FanClubLiveRoomOverviewDto>;

/**
 * Where a count can be null, that isn't the same as zero: the answer had no number to give.
 */
export const FanClubLiveRoomTodayStatsDto = record({
  todayJoinCount: intOrNull,
  todayRenewCount: intOrNull,
  todayActiveMemberCount: strictInt,
  todayGrowthValue: intOrNull,
  todayContributionAmount: amount,
  todayGiftCount: strictInt,
  todayChatCount: strictInt,
  todayShareCount: strictInt,
  todayTaskRewardCount: strictInt,
});
export type FanClubLiveRoomTodayStatsDto = RecordOf<typeof FanClubLiveRoomTodayStatsDto>;

/**
 * Both values are text, and '10' < '9' holds for text, so they need converting before they are
 * compared. Whether a task is done comes from `isCompleted` and isn't worked out from them.
 */
export const FanClubLiveRoomTaskItemDto = record({
  taskCode: strictText,
  taskName: strictText,
  currentValue: amount,
  targetValue: amount,
  completeCount: strictInt,
  isCompleted: flagOrFalse,
});
export type FanClubLiveRoomTaskItemDto = RecordOf<typeof FanClubLiveRoomTaskItemDto>;

/** The anchor's club while they are live. */
export const FanClubLiveRoomPanelDto = record({
  /** The answer itself is the overview where it has none but looks like one. */
  overview: (value, json) => {
    // A nested overview wins, even where the answer has a `clubId` of its own.
    if (isJsonObject(value)) return FanClubLiveRoomOverviewDto.fromJson(value);
    // Either key is enough, and `in` asks only whether it is there, so `clubId: null` counts too.
    // `currentLevel` alone doesn't.
    const isOverview = 'clubId' in json || 'currentLevelBadgeUrl' in json;
    // `{ clubId: 1, currentLevel: 2 }` has no nested overview but has a `clubId`, so it is read as
    // one itself and gives '1' and 2. With neither key the result is null, not an overview without
    // content.
    return isOverview ? FanClubLiveRoomOverviewDto.fromJson(json) : null;
  },
  todayStats: only(FanClubLiveRoomTodayStatsDto),
  todayTaskList: many(FanClubLiveRoomTaskItemDto),
  serverTime: strictText,
});
export type FanClubLiveRoomPanelDto = RecordOf<typeof FanClubLiveRoomPanelDto>;
