/*
 * Shows a button with the size of a target's conversation, taken from the target's snapshot, and
 * opens the comment sheet on a tap.
 */
import { pick } from '@/core/l10n/pick';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { CommunityActionButton } from '../reactions/community-action-button';
import { communityTargetSnapshotControllerProvider } from '../reactions/community-target-snapshot-controller';

/** Opens the conversation on a target, and says how much has been said. */
export function CommunityCommentEntryAction({ target }: { readonly target: CommunityTarget }) {
  const screen = useScreen();
  // Without a snapshot the button counts 0; with 3 comments and 4 replies it says 7.
  const snapshot = useWatch(communityTargetSnapshotControllerProvider(target), ({ data }) => data);
  const open = async () => {
    const { CommunityCommentSheet } = await import('./community-comment-sheet');
    // The sheet's module is loaded on the first tap, which can take a while. Whoever has moved to
    // another screen by then doesn't get a sheet over it.
    if (screen.isOnTop) await CommunityCommentSheet.show(screen, target);
  };
  return (
    <CommunityActionButton
      icon={AppSvgIcon.dramaComment}
      count={snapshot ? snapshot.commentCount + snapshot.replyCount : 0}
      label={pick('评论', 'Comment')}
      onTap={open}
    />
  );
}
