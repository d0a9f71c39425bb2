import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import type { ProfileChange } from '@/shared/ports/auth';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Answers whether it is written. Says so when it couldn't be: the row keeps its old value then. */
export async function changeProfile(screen: ScreenContext, change: ProfileChange): Promise<boolean> {
  try {
    await screen.container.read(currentUserActionsProvider).updateProfile(change);
    return true;
  } catch (error) {
    const words =
      userWordsOf(error) ?? pick('保存失败，请稍后重试', 'Failed to save, please try again later');
    if (screen.isShown) MvToast.show(screen, words, { type: 'error' });
    return false;
  }
}
