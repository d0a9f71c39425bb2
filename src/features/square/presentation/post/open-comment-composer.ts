import type { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';

/**
 * Writes a comment on the target, or the reply that is set on its thread, and tells whether it was sent. The composer's
 * code comes when it is needed.
 */
export async function openCommentComposer(screen: ScreenContext, target: CommunityTarget): Promise<boolean> {
  const { CommunityCommentComposeSheet } = await import(
    '@/shared/community/comments/community-comment-compose-sheet'
  );
  return screen.isOnTop && CommunityCommentComposeSheet.show(screen, target);
}
