import type { JsonObject } from '../../../json/json-object';
import {
  type FieldReader,
  filled,
  from,
  int,
  one,
  orElse,
  type RecordOf,
  record,
  strictFlag,
  strictInt,
  strictReal,
  strictText,
  textOrNull,
  trimmed,
} from '../../../json/record';
import { readFans, readFocusOn, readGender, readIsVip, readRegion } from '../../../json/user-field-readers';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';

/** Somebody who leads one of a user's lists. */
export const UserRankTopDto = record({ userId: filled, nickName: strictText, avatarUrl: strictText });

const derived =
  (read: (json: JsonObject) => unknown): FieldReader<number> =>
  (_, json) =>
    int(read(json));
const count = orElse(strictInt, 0);
const region: FieldReader<string | null> = (_, json) => readRegion(json);

/** What a user's own record and their home page have in common. */
const profile = {
  nickName: strictText,
  pic: strictText,
  backgroundPic: strictText,
  /** "1" or "M" for a man, "0" or "F" for a woman. */
  sex: strictText,
  birthDate: strictText,
  region,
  signature: strictText,
  status: strictInt,
  level: strictInt,
  /** The number that people tell each other, and a premium one that takes its place. */
  userNo: strictInt,
  prettyNo: filled,
  anchorType: strictInt,
  anchorLevel: strictInt,
  fanClubName: strictText,
  intimacyRankTop: one(UserRankTopDto),
  contributionRankTop: one(UserRankTopDto),
};

/** The signed-in user's own record. One that has a field in another type than its own is no record. */
export const UserDto = record({
  ...profile,
  id: from(['userId', 'id'], orElse(strictText, '')),
  username: strictText,
  avatarUrl: from(['pic', 'avatarUrl'], strictText),
  email: strictText,
  userMobile: strictText,
  mobile: strictText,
  levelType: strictInt,
  growth: strictInt,
  score: strictInt,
  balance: strictReal,
  prodRecommendation: strictInt,
  /** 1 male, 2 female, 0 not given. */
  gender: derived(readGender),
  focusOn: derived(readFocusOn),
  fans: derived(readFans),
  collectCount: count,
  likes: strictInt,
  videoCount: count,
  isVip: derived(readIsVip),
  prettyNoExpireTimeMillis: strictInt,
  isAuth: strictFlag,
  partnerType: strictInt,
  teen: strictInt,
  muted: orElse(strictFlag, false),
  muteScopes: (value): readonly string[] =>
    Array.isArray(value) ? value.map((scope) => trimmed(scope).toUpperCase()).filter(Boolean) : [],
  /** As they came: what is in force is decided by whoever reads them. */
  muteDetails: (value) => value,
  muteEventId: strictText,
  muteChangedAt: parseBackendDateTime,
});
export type UserDto = RecordOf<typeof UserDto>;

/** What anybody may see of a user. */
export const UserHomePageDto = record({
  ...profile,
  /** The page is the signed-in user's own. */
  self: orElse(strictFlag, false),
  userId: textOrNull,
  followCount: count,
  fansCount: count,
  fanClubMemberCount: strictInt,
  showNearby: strictInt,
  hideInRoom: strictInt,
  emotion: strictText,
  homeTown: strictText,
  profession: strictText,
});
export type UserHomePageDto = RecordOf<typeof UserHomePageDto>;
