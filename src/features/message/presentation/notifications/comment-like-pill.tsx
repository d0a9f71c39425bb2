/*
 * Shows a like button for the comment that a notification speaks of. The filled or empty heart
 * comes from the shared snapshot of that comment, which the pill watches and doesn't hold itself.
 * A tap passes the login check, awaits the shared toggle action and then hands the outcome to the
 * comment thread of the post, if one exists in the container. Without a comment id the same pill
 * is drawn, but a tap only brings up a toast.
 */
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { communityTargetLikeActionControllerProvider } from '@/shared/community/reactions/community-target-like-action-controller';
import { communityTargetSnapshotControllerProvider } from '@/shared/community/reactions/community-target-snapshot-controller';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { Pill } from './pill';

interface CommentLikePillProps {
  readonly commentId: string | null;
  readonly postId: string | null;
}

/** Likes the comment that somebody has written. */
export function CommentLikePill({ commentId, postId }: CommentLikePillProps) {
  // An empty id counts as none, like null. The choice is made between two components so that the
  // hooks in Like run with a real id and in a fixed order.
  return commentId ? <Like commentId={commentId} postId={postId} /> : <NothingToLike />;
}

const label = () => pick('点赞', 'Like');

function NothingToLike() {
  const screen = useScreen();
  const words = pick(
    '相关内容暂无法直接跳转，可在对应页面查看。',
    'The related content cannot be opened directly yet.',
  );
  return <Pill icon={AppSvgIcon.icLike} label={label()} onTap={() => MvToast.show(screen, words)} />;
}

function Like({ commentId, postId }: { readonly commentId: string; readonly postId: string | null }) {
  const screen = useScreen();
  const target = CommunityTarget.comment(commentId);
  const liked = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) => data?.liked);
  const action = useHandle(communityTargetLikeActionControllerProvider(target));
  const toggle = async () => {
    // The action's state is looked at before the login check, so a tap while it is set does
    // nothing at all and doesn't ask for a login either.
    if (action.state || !(await ensureCommunityLogin(screen))) return;
    await action.toggle();
    // Has to come after the awaited toggle, because tellThread reads the snapshot instead of being
    // given the new state. Without a post id there is no thread to look up.
    if (postId) tellThread(screen, postId, target);
  };
  return (
    <Pill
      icon={liked ? AppSvgIcon.icLikeFilled : AppSvgIcon.icLike}
      isOn={liked ?? false}
      label={label()}
      onTap={() => void toggle()}
    />
  );
}

/** Where the conversation is open beneath this page, it shows the same. */
function tellThread({ container }: ScreenContext, postId: string, target: CommunityTarget): void {
  const thread = communityCommentThreadControllerProvider(CommunityTarget.post(postId));
  const { data } = container.read(communityTargetSnapshotControllerProvider(target));
  // The thread's existence is asked first, so that a like doesn't create a controller for a
  // conversation nobody has opened.
  if (data && container.exists(thread))
    container.handle(thread).applyExternalCommentLike(target.targetId, data.likeCount, data.liked);
}
