/*
 * Reads posts, their media and the results of publishing or deleting them. Status, visibility and
 * media type travel as numbers and become names through code tables, each with a fallback for a
 * number it doesn't know. Requests use the visibility and media tables the other way round, so
 * their numbers must stay in step with the service.
 */
import {
  caseOf,
  filled,
  flag,
  id,
  ifSent,
  int,
  many,
  one,
  type RecordOf,
  record,
  text,
  textOrNull,
} from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { communityFollowStatus } from './community-follow-dto';

export const communityPostStatusCodes = {
  normal: 1,
  pending: 2,
  rejected: 3,
  hidden: 4,
  deleted: 5,
} as const;
export type CommunityPostStatus = keyof typeof communityPostStatusCodes;
/**
 * A status outside the table reads as 'normal', so such a post is treated like an ordinary one.
 */
const postStatus = caseOf<CommunityPostStatus>(communityPostStatusCodes, 'normal');

export const communityPostVisibilityCodes = { public: 1, follower: 2, private: 3 } as const;
export type CommunityPostVisibility = keyof typeof communityPostVisibilityCodes;

export const communityPostMediaTypeCodes = { image: 1, video: 2 } as const;
export type CommunityPostMediaType = keyof typeof communityPostMediaTypeCodes;

/**
 * A medium without an identifier or a type still reads, as '0' and 'image'.
 */
export const CommunityPostMediaDto = record({
  id,
  mediaType: caseOf<CommunityPostMediaType>(communityPostMediaTypeCodes, 'image'),
  url: text,
  coverUrl: text,
  width: int,
  height: int,
  duration: int,
  sort: int,
});
export type CommunityPostMediaDto = RecordOf<typeof CommunityPostMediaDto>;

export const CommunityPostDto = record({
  postId: id,
  authorId: id,
  authorNickName: text,
  authorAvatarUrl: text,
  content: text,
  visibility: caseOf<CommunityPostVisibility>(communityPostVisibilityCodes, 'public'),
  status: postStatus,
  statusReason: textOrNull,
  mediaList: many(CommunityPostMediaDto),
  likeCount: int,
  favoriteCount: int,
  commentCount: int,
  replyCount: int,
  /** Null where the service doesn't say what the viewer did. */
  liked: ifSent(flag),
  favorited: ifSent(flag),
  createdAt: parseBackendDateTime,
  updatedAt: parseBackendDateTime,
  // Null stays null, so no level differs from level 0; a value that is no number, such as 'x',
  // becomes 0.
  level: (value) => (value === null ? null : int(value)),
  prettyNo: filled,
  authorFollowStatus: communityFollowStatus,
});
export type CommunityPostDto = RecordOf<typeof CommunityPostDto>;

export const CommunityPostPublishResultDto = record({ postId: id, status: postStatus });
export type CommunityPostPublishResultDto = RecordOf<typeof CommunityPostPublishResultDto>;

/**
 * Deleting answers with the same two fields as publishing, so one record does for both.
 */
export const CommunityPostDeleteResultDto = CommunityPostPublishResultDto;
export type CommunityPostDeleteResultDto = CommunityPostPublishResultDto;

/** A post that the user has liked; none when it is gone. */
export const CommunityLikeMyPageItemDto = record({
  post: one(CommunityPostDto),
  targetId: id,
  likedAt: parseBackendDateTime,
});
export type CommunityLikeMyPageItemDto = RecordOf<typeof CommunityLikeMyPageItemDto>;
