/*
 * Gives the read-only shape of a user's public profile, as types alone with nothing left at run
 * time; what is not known is null, save for the two counts, which are plain numbers.
 */
import type { UserRankTop } from './user';

/** What anybody may see of a user. */
export interface UserHomePage {
  readonly userId: string | null;
  readonly nickName: string | null;
  readonly pic: string | null;
  readonly backgroundPic: string | null;
  readonly sex: string | null;
  readonly followCount: number;
  readonly fansCount: number;
  readonly signature: string | null;
  readonly birthDate: string | null;
  readonly region: string | null;
  readonly level: number | null;
  readonly userNo: number | null;
  readonly prettyNo: string | null;
  readonly anchorType: number | null;
  readonly anchorLevel: number | null;
  readonly fanClubName: string | null;
  readonly fanClubMemberCount: number | null;
  /** 3 when the account is no more. */
  readonly status: number | null;
  /**
   * Null when there is no such user; inside it, each field may be null as well.
   */
  readonly intimacyRankTop: UserRankTop | null;
  readonly contributionRankTop: UserRankTop | null;
}
