import type { CommunityTarget } from '@/core/network/api/community/community-target';

/** What is counted of a target, and what the viewer did to it. */
export interface CommunityTargetSnapshot {
  readonly target: CommunityTarget;
  readonly likeCount: number;
  readonly favoriteCount: number;
  readonly commentCount: number;
  readonly replyCount: number;
  readonly liked: boolean;
  readonly favorited: boolean;
}

export const emptySnapshot = (target: CommunityTarget): CommunityTargetSnapshot => ({
  target,
  likeCount: 0,
  favoriteCount: 0,
  commentCount: 0,
  replyCount: 0,
  liked: false,
  favorited: false,
});
