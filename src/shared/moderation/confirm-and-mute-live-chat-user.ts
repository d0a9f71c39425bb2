/*
 * Puts a confirm dialog in front of muting a profile in live chats and reports the outcome in a
 * toast. The returned boolean follows the mute itself, not whether a toast could be shown.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { ScreenContext } from '@/router/screen-context';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mutedProfileIdsProvider } from '../account/muted-profile-ids';

/** Asks the user whether they want to hear no more of somebody in live chats. Answers true when that is so now. */
export async function confirmAndMuteLiveChatUser(screen: ScreenContext, profileId: string): Promise<boolean> {
  const id = profileId.trim();
  // A blank id ends here, before any dialog opens.
  if (!id) return false;
  const isWanted = await MvModal.showConfirm(screen, pick('屏蔽用户消息', "Mute this user's messages"), {
    title: pick('屏蔽用户', 'Mute user'),
    confirmText: pick('屏蔽', 'Mute'),
  });
  if (!isWanted) return false;
  try {
    await screen.container.handle(mutedProfileIdsProvider).mute(id);
  } catch (error) {
    Log.w(`[confirmAndMuteLiveChatUser] 屏蔽失败 profileId=${id}`, error);
    const message = pick('屏蔽失败，请稍后重试', 'Failed to mute user. Please try again.');
    // The screen may have gone while the dialog or the mute was awaited, so a toast needs it to be
    // shown still. The failure is logged either way.
    if (screen.isShown) MvToast.show(screen, message, { type: 'error' });
    return false;
  }
  if (screen.isShown) MvToast.show(screen, pick('已屏蔽该用户消息', "This user's messages have been muted"));
  return true;
}
