import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import type { ScreenContext } from '@/router/screen-context';
import { communityRelationBlockChangeBusProvider } from '@/shared/community/blocks/community-relation-block-changes';
import { communityRelationBlockStatusProvider } from '@/shared/community/blocks/community-relation-block-status';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Blocks somebody, or no longer does, and tells everybody who shows them. */
export async function setBlocked(screen: ScreenContext, userId: string, isBlocked: boolean): Promise<void> {
  const { container } = screen;
  try {
    await container
      .read(communityApiProvider)
      .relation.operateBlock({ targetUserId: userId, status: isBlocked });
  } catch (error) {
    Log.w('拉黑操作失败', error);
    if (screen.isShown) MvToast.show(screen, pick('发生错误', 'An error occurred'), { type: 'error' });
    return;
  }
  container.invalidate(communityRelationBlockStatusProvider(userId));
  container.handle(communityRelationBlockChangeBusProvider).publish(isBlocked, userId);
  if (screen.isShown)
    MvToast.show(screen, isBlocked ? pick('已拉黑', 'User blocked') : pick('已解除拉黑', 'Unblocked'));
}
