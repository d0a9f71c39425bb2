/** What comments call those who wrote them. */
import { pick } from '@/core/l10n/pick';
import type { CurrentUserProfile } from '../../account/current-user-profile';
import type { CommunityComment } from './community-comment';

/** A comment that has just been written may come back without its writer, whom the viewer is then. */
const viewerOf = ({ actorId }: CommunityComment, viewer: CurrentUserProfile | null) =>
  viewer?.userId === actorId ? viewer : null;

export function resolveCommunityCommentDisplayName(
  comment: CommunityComment,
  viewer: CurrentUserProfile | null,
): string {
  const own = viewerOf(comment, viewer);
  const names = [comment.actor?.nickName, own?.nickName, own?.username].map((name) => name?.trim());
  return names.find(Boolean) ?? pick('用户', 'User ') + comment.actorId.slice(-4);
}

/** Empty when there is none. */
export function resolveCommunityCommentAvatarUrl(
  comment: CommunityComment,
  viewer: CurrentUserProfile | null,
): string {
  return comment.actor?.avatarUrl?.trim() || viewerOf(comment, viewer)?.avatarUrl?.trim() || '';
}

/** Whom the comment says that it answers; null when it doesn't say so. */
export function resolveCommunityReplyTargetName(comment: CommunityComment): string | null {
  const id = comment.replyToActorId.trim();
  if (!id || id === '0') return null;
  return comment.replyToActor?.nickName?.trim() || comment.replyToUserName?.trim() || null;
}

/** Of comments from the same moment, the one whose identifier comes first as a text. */
export function resolveEarliestCommunityCommentId(comments: readonly CommunityComment[]): string | null {
  const [first, ...others] = comments;
  if (!first) return null;
  const earliest = others.reduce((pick, comment) => {
    const [at, before] = [comment.createdAt?.getTime(), pick.createdAt?.getTime()];
    if (at === undefined) return pick;
    const isEarlier = before === undefined || at < before;
    return isEarlier || (at === before && comment.commentId < pick.commentId) ? comment : pick;
  }, first);
  return earliest.commentId;
}
