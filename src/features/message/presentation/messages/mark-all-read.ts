/*
 * Marks the notifications first and the chats second, once the user has confirmed, and sums up the
 * outcome in one toast. A guest is led to the login page instead. The screen or the account can
 * change during an await, so these are checked again before the work goes on.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { privateChatEnabledProvider, privateChatSessionsProvider } from '@/shared/ports/private-chat';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { hasUnread, messageControllerProvider } from './message-controller';

/** Asks, and then nothing is new any more: neither what the service says nor in the chats. */
export async function markAllRead(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  const messages = container.read(messageControllerProvider);
  const userId = container.read(currentUserIdProvider);
  if (userId === null) {
    await AppRouteFacade.pushLogin(screen);
    if (screen.isShown) await messages.refresh();
    return;
  }
  const nothing = () => MvToast.show(screen, pick('暂无未读消息', 'No unread messages'));
  const hasChats = () => container.read(privateChatEnabledProvider);
  const unreadChats = () =>
    (container.read(privateChatSessionsProvider).data ?? []).some(({ unreadCount }) => unreadCount > 0);
  const { data } = container.read(appNotificationOverviewControllerProvider);
  // As long as there is no overview, hasUnread gives false, so without unread chats the question
  // isn't asked at all.
  if (!hasUnread(data) && !(hasChats() && unreadChats())) return void nothing();

  const isSure = await MvModal.showConfirm(
    screen,
    pick('确定将所有消息标记为已读吗？', 'Mark all messages as read?'),
    {
      preset: 'splitAction',
      title: pick('确认已读', 'Mark all read'),
      confirmText: pick('全部已读', 'Mark all read'),
    },
  );
  if (!isSure || !screen.isShown) return;
  try {
    const notifications = await messages.markAllReadableCategoriesRead();
    // The id was taken before the question. If another account is current by now, its chats must
    // not be cleared, so the rest is dropped without a toast.
    if (container.read(currentUserIdProvider) !== userId) return;
    // Asked anew after the waiting, since chats may have been switched on or off meanwhile.
    // Switched off, they add 0.
    const chats = hasChats() ? await container.handle(privateChatSessionsProvider).clearAllUnread() : 0;
    if (!screen.isShown) return;
    // Both counts matter: 0 notifications and 3 chats are a success, 0 and 0 say that there was
    // nothing.
    if (notifications + chats < 1) nothing();
    else MvToast.show(screen, pick('已全部标记为已读', 'All marked as read'), { type: 'success' });
  } catch {
    // The repository has logged it.
    if (screen.isShown)
      MvToast.show(screen, pick('标记已读失败，请稍后重试', 'Failed to mark read. Please try again later'), {
        type: 'error',
      });
  }
}
