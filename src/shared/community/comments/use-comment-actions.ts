import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '../../account/current-user';
import { ensureCommunityLogin } from '../ensure-community-login';
import type { CommunityComment } from './community-comment';
import { resolveCommunityCommentDisplayName } from './community-comment-people';
import { communityCommentThreadControllerProvider } from './community-comment-thread-controller';
import { presentCommunityCommentLongPressActions } from './present-community-comment-long-press-actions';

interface Host {
  /** Whoever wrote what the comments are about, where the page knows. */
  readonly postAuthorId?: string | null;
  /** The thread knows which comment is answered: bring the composer. */
  readonly onReply: () => void;
}

/** What can be done about each comment of a thread. A guest is led to the login page first. */
export function useCommentActions(target: CommunityTarget, { postAuthorId, onReply }: Host) {
  const screen = useScreen();
  const viewer = useWatch(currentUserProfileProvider);
  const thread = useHandle(communityCommentThreadControllerProvider(target));
  return {
    viewer,
    thread,
    async like(comment: CommunityComment): Promise<void> {
      if (await ensureCommunityLogin(screen)) await thread.toggleCommentLike(comment);
    },
    /** `mentionActor`: whether the reply will name whom it answers. */
    async reply(comment: CommunityComment, mentionActor: boolean): Promise<void> {
      if (!(await ensureCommunityLogin(screen))) return;
      thread.setReplyTarget(comment, resolveCommunityCommentDisplayName(comment, viewer), mentionActor);
      onReply();
    },
    hold(comment: CommunityComment): Promise<void> {
      return presentCommunityCommentLongPressActions(screen, comment, {
        postAuthorId: postAuthorId ?? null,
        onDelete: (chosen) => thread.deleteComment(chosen),
      });
    },
  };
}

export type CommentActions = ReturnType<typeof useCommentActions>;
