/*
 * Holds the shapes of the signed-in user's record and of the user at the top of a ranking, which
 * the public profile uses too. They are types alone: nothing here checks or fills in values.
 */
import type { UserMuteDetail } from './user-mute-detail';

export interface UserRankTop {
  readonly userId: string | null;
  readonly nickName: string | null;
  readonly avatarUrl: string | null;
}

/** The signed-in user's own record, as far as others than the sign-in need it. */
export interface User {
  /** Empty when the service sends none. */
  readonly id: string;
  readonly username: string | null;
  readonly nickName: string | null;
  readonly avatarUrl: string | null;
  readonly sex: string | null;
  readonly userMobile: string | null;
  readonly mobile: string | null;
  readonly pic: string | null;
  readonly backgroundPic: string | null;
  readonly birthDate: string | null;
  readonly region: string | null;
  readonly signature: string | null;
  readonly level: number | null;
  readonly score: number | null;
  /** 1 male, 2 female, 0 not given. */
  readonly gender: number;
  readonly focusOn: number;
  readonly fans: number;
  readonly isVip: number;
  readonly anchorType: number | null;
  readonly anchorLevel: number | null;
  readonly userNo: number | null;
  readonly prettyNo: string | null;
  readonly prettyNoExpireTimeMillis: number | null;
  readonly fanClubName: string | null;
  readonly intimacyRankTop: UserRankTop | null;
  readonly contributionRankTop: UserRankTop | null;
  /**
   * Can still be true after the last ban has ended; isMutePeriodExpiredLocally weighs it against
   * muteDetails.
   */
  readonly muted: boolean;
  /**
   * Empty when no ban is known. An empty list beside a true `muted` does not count as run out.
   */
  readonly muteDetails: readonly UserMuteDetail[];
}
