import { flag, id, int, one, type RecordOf, record, text, textOrNull, trimmed } from '../../../json/record';
import { parseBackendDateTime } from '../../../time/parse-backend-date-time';
import { communityTargetType } from './community-target';
import { CommunityUserDisplayDto } from './community-user-display-dto';

export type CommunityCommentStatus = 'normal' | 'pending' | 'rejected' | 'deleted';

/** It comes as a name or as a number. */
function commentStatus(value: unknown): CommunityCommentStatus {
  const code = trimmed(value).toUpperCase();
  if (code === '2' || code === 'PENDING') return 'pending';
  if (code === '3' || code === 'REJECTED') return 'rejected';
  return ['0', '4', '5', 'DELETED', 'DELETE'].includes(code) ? 'deleted' : 'normal';
}

/** A comment, or a reply to one: then its root is the comment that the thread stands under. */
export const CommunityCommentDto = record({
  commentId: id,
  targetType: communityTargetType,
  targetId: id,
  rootId: id,
  parentId: id,
  replyToActorId: id,
  replyToActor: one(CommunityUserDisplayDto),
  replyToUserName: textOrNull,
  actorId: id,
  actor: one(CommunityUserDisplayDto),
  content: text,
  status: commentStatus,
  statusReason: textOrNull,
  likeCount: int,
  replyCount: int,
  liked: flag,
  createdAt: parseBackendDateTime,
  updatedAt: parseBackendDateTime,
});
export type CommunityCommentDto = RecordOf<typeof CommunityCommentDto>;

/** What became of a comment, and how many its target has now. */
export const CommunityCommentPublishResultDto = record({
  commentId: id,
  targetType: communityTargetType,
  targetId: id,
  status: commentStatus,
  commentCount: int,
  replyCount: int,
});
export type CommunityCommentPublishResultDto = RecordOf<typeof CommunityCommentPublishResultDto>;

export const CommunityCommentDeleteResultDto = CommunityCommentPublishResultDto;
export type CommunityCommentDeleteResultDto = CommunityCommentPublishResultDto;
