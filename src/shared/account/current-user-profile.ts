/*
 * Brings two kinds of user record into one flat shape for screens. Both makers spread the record
 * first, then what rankTopsOf derives from it, then their own fields, so a later entry wins over
 * an earlier one of the same name.
 */
import { clock } from '@/core/async/clock';
import { isValidPrettyNoValue, readGender } from '@/core/json/user-field-readers';
import type { User, UserRankTop } from './user';
import type { UserHomePage } from './user-home-page';

/** A user as screens show them: the signed-in one, or any other by their home page, of which less is known. */
export interface CurrentUserProfile
  extends Omit<User, 'id' | 'focusOn' | 'fans' | 'intimacyRankTop' | 'contributionRankTop'> {
  readonly userId: string;
  readonly followCount: number;
  readonly fansCount: number;
  /** Somebody leads the list, with or without a picture. */
  readonly hasIntimacyRankTop: boolean;
  /**
   * Null when nobody leads and also when the leader has no picture; only the flag above tells the
   * two apart.
   */
  readonly intimacyRankTopAvatarUrl: string | null;
  readonly hasContributionRankTop: boolean;
  readonly contributionRankTopAvatarUrl: string | null;
}

export const CurrentUserProfile = {
  // The spread carries id, focusOn and fans along at run time, though the type hides them.
  ofUser(user: User): CurrentUserProfile {
    return {
      ...user,
      ...rankTopsOf(user),
      userId: user.id,
      followCount: user.focusOn,
      fansCount: user.fans,
    };
  },

  // What a home page doesn't tell gets a neutral value here, and a missing id becomes an empty
  // string, not null.
  ofHomePage(home: UserHomePage): CurrentUserProfile {
    return {
      ...home,
      ...rankTopsOf(home),
      userId: home.userId ?? '',
      username: null,
      avatarUrl: home.pic,
      userMobile: null,
      mobile: null,
      score: null,
      gender: Number(readGender({ sex: home.sex })),
      isVip: 0,
      prettyNoExpireTimeMillis: null,
      muted: false,
      muteDetails: [],
    };
  },

  /** Has a premium number that hasn't run out. */
  hasActivePrettyNo({ prettyNo, prettyNoExpireTimeMillis: end }: CurrentUserProfile): boolean {
    // No end means that the number doesn't run out. The end itself still counts: with an end of
    // 1000 it is active at 1000 and not at 1001.
    return isValidPrettyNoValue(prettyNo) && (end === null || clock.now() <= end);
  },
};

function rankTopsOf(tops: {
  readonly intimacyRankTop: UserRankTop | null;
  readonly contributionRankTop: UserRankTop | null;
}) {
  return {
    hasIntimacyRankTop: tops.intimacyRankTop !== null,
    intimacyRankTopAvatarUrl: tops.intimacyRankTop?.avatarUrl ?? null,
    hasContributionRankTop: tops.contributionRankTop !== null,
    contributionRankTopAvatarUrl: tops.contributionRankTop?.avatarUrl ?? null,
  };
}
