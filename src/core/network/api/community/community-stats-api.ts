/*
 * Queries a user's totals and, for several targets at once, their counts and what the viewer did.
 * The target queries share an identifier rule and an empty answer, and two of them a body as well.
 * The snapshot query has its own body because it names target types by number.
 */
import { isJsonObject } from '../../../json/json-object';
import { flag, id, ifSent, int, many, one, type RecordOf, real, record } from '../../../json/record';
import { type ApiOf, post } from '../endpoint';
import {
  type CommunityTarget,
  communityInteractionCodes,
  communityTargetType,
  targetFields,
} from './community-target';

export const CommunityUserStatsDto = record({
  userId: id,
  followingCount: int,
  followerCount: int,
  sendDiamondTotal: real,
});
export type CommunityUserStatsDto = RecordOf<typeof CommunityUserStatsDto>;

/** The counts of a target and what the viewer did; null for what the service doesn't say. */
export const CommunityInteractionSnapshotDto = record({
  targetId: id,
  stats: one(
    record({
      likeCount: ifSent(int),
      favoriteCount: ifSent(int),
      commentCount: ifSent(int),
      replyCount: ifSent(int),
    }),
  ),
  viewerState: one(record({ liked: ifSent(flag), favorited: ifSent(flag) })),
});
export type CommunityInteractionSnapshotDto = RecordOf<typeof CommunityInteractionSnapshotDto>;

/**
 * The type comes back beside the identifier, as one query may mix posts, videos and comments.
 */
export const CommunityTargetLikeStatusDto = record({
  targetType: communityTargetType,
  targetId: id,
  liked: flag,
});
export type CommunityTargetLikeStatusDto = RecordOf<typeof CommunityTargetLikeStatusDto>;

/**
 * These counts are plain numbers, while a snapshot keeps null for a count that wasn't sent.
 */
export const CommunityTargetStatsDto = record({
  targetType: communityTargetType,
  targetId: id,
  likeCount: int,
  favoriteCount: int,
  commentCount: int,
  replyCount: int,
});
export type CommunityTargetStatsDto = RecordOf<typeof CommunityTargetStatsDto>;

type Targets = { targets: readonly CommunityTarget[] };

const VIEWER_STATE = 1;
const ALL_COUNTS = [1, 2, 3, 4];

/**
 * The identifiers sit inside a list, yet digits names them without a path; the rule reaches nested
 * fields too.
 */
const ofTargets = {
  body: ({ targets }: Targets) => ({ targets: targets.map(targetFields) }),
  digits: ['targetId'],
  empty: () => [],
};

export const communityStatsRows = {
  queryUserStats: post('/p/community/stats/user/query', {
    body: ({ userId }: { userId: string }) => ({ userId }),
    digits: ['userId'],
    // Anything that is no object is read as an empty one, so the caller gets a record of defaults,
    // with userId '0', and no error.
    read: (data) => CommunityUserStatsDto.fromJson(isJsonObject(data) ? data : {}),
  }),
  queryInteractionSnapshots: post('/p/community/interaction/snapshot/query', {
    ...ofTargets,
    // Replaces the shared body: the list is called items, and a post is 4 here, not "POST". Using
    // targetFields would send the wrong kind of code.
    body: ({ targets }: Targets) => ({
      items: targets.map(({ type, targetId }) => ({ targetType: communityInteractionCodes[type], targetId })),
      modules: [VIEWER_STATE],
      statFields: ALL_COUNTS,
    }),
    read: many(CommunityInteractionSnapshotDto),
  }),
  queryTargetLikeStatus: post('/p/community/stats/targets/like/status/query', {
    ...ofTargets,
    read: many(CommunityTargetLikeStatusDto),
  }),
  queryTargetStats: post('/p/community/stats/targets/query', {
    ...ofTargets,
    read: many(CommunityTargetStatsDto),
  }),
};

export type CommunityStatsApi = ApiOf<typeof communityStatsRows>;
