import type { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';

/** Writes a comment on the target, or the reply that is set on its thread. The composer's code comes when it is needed. */
export async function openCommentComposer(screen: ScreenContext, target: CommunityTarget): Promise<void> {
  const { CommunityCommentComposeSheet } = await import(
    '@/shared/community/comments/community-comment-compose-sheet'
  );
  // Tapped twice while it came, it opens once.
  if (screen.isOnTop) await CommunityCommentComposeSheet.show(screen, target);
}
