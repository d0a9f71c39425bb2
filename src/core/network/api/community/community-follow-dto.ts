/*
 * Keeps the follow states, their codes and the records that carry them. One status reader serves
 * the relation, the result of an operation and the rows of a list, and post records use it for
 * their author too, so a change to it reaches all of these.
 */
import { caseOf, id, int, one, type RecordOf, record } from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { CommunityUserDisplayDto } from './community-user-display-dto';

export const communityFollowCodes = {
  following: 'FOLLOWING',
  unfollowed: 'UNFOLLOWED',
  /** Each follows the other. */
  mutual: 'MUTUAL',
} as const;
export type CommunityFollowStatus = keyof typeof communityFollowCodes;
/**
 * "MUTUAL" gives 'mutual'; a code that isn't in the table gives 'unfollowed'.
 */
export const communityFollowStatus = caseOf<CommunityFollowStatus>(communityFollowCodes, 'unfollowed');

export const CommunityFollowRelationDto = record({
  followerId: id,
  followeeId: id,
  status: communityFollowStatus,
});
export type CommunityFollowRelationDto = RecordOf<typeof CommunityFollowRelationDto>;

/**
 * The status can come back as 'mutual' though a request asks for 'following'.
 */
export const CommunityFollowOperationResultDto = record({
  followerId: id,
  followeeId: id,
  status: communityFollowStatus,
  followingCount: int,
  followerCount: int,
});
export type CommunityFollowOperationResultDto = RecordOf<typeof CommunityFollowOperationResultDto>;

/** A row of a list of people; its status is what the viewer is to them. */
export const CommunityFollowListItemDto = record({
  user: one(CommunityUserDisplayDto),
  followerId: id,
  followeeId: id,
  status: communityFollowStatus,
  createdAt: parseBackendDateTime,
  updatedAt: parseBackendDateTime,
});
export type CommunityFollowListItemDto = RecordOf<typeof CommunityFollowListItemDto>;
