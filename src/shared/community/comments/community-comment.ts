import type { CommunityCommentDto } from '@/core/network/api/community/community-comment-dto';

/** A comment, or a reply under one. */
export type CommunityComment = CommunityCommentDto;

/** It stands on the target itself, not under another comment. */
export const isTopLevel = ({ commentId, parentId }: CommunityComment) =>
  parentId === '0' || parentId === commentId;
