/*
 * Sends a block or unblock and tells the outcome in a toast. A failed request is caught and logged
 * here, so callers can simply await it, but they don't learn from it whether it worked.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { operateBlock } from '@/shared/community/blocks/operate-block';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Blocks somebody, or no longer does, and says what has come of it. */
export async function setBlocked(screen: ScreenContext, userId: string, isBlocked: boolean): Promise<void> {
  try {
    await operateBlock(screen.container, userId, isBlocked);
  } catch (error) {
    Log.w('拉黑操作失败', error);
    if (screen.isShown) MvToast.show(screen, pick('发生错误', 'An error occurred'), { type: 'error' });
    return;
  }
  // The request can outlast the page, so the toast needs a screen that is still shown.
  if (screen.isShown)
    MvToast.show(screen, isBlocked ? pick('已拉黑', 'User blocked') : pick('已解除拉黑', 'Unblocked'));
}
