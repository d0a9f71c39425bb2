/** What a tap on the Messages tab opens. The page comes at once; what is read then is marked while the user looks. */
import type { MessageCenterCategory } from '@/core/network/api/notification/app-notification-item';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { InteractionShortcut } from '@/shared/notifications/interaction-shortcuts';
import type { MessageCenterCard } from '@/shared/notifications/message-center-overview';
import { privateChatSessionsProvider } from '@/shared/ports/private-chat';
import type { PrivateChatSessionProfile } from '@/shared/private-chat/private-chat-session-profile';
import { MessageNotificationListRoute } from '@/shared/routes/message-routes';
import { PrivateChatRoute } from '@/shared/routes/private-chat-routes';
import { messageNotificationListControllerProvider } from '../notifications/message-notification-list-controller';
import { messageControllerProvider } from './message-controller';

const messagesOf = ({ container }: ScreenContext) => container.read(messageControllerProvider);

/** Leads a guest to the login page, from which they come back to what is theirs. */
async function isSignedIn(screen: ScreenContext): Promise<boolean> {
  if (screen.container.read(currentUserIdProvider) !== null) return true;
  await AppRouteFacade.pushLogin(screen);
  if (screen.isShown) await messagesOf(screen).refresh();
  return false;
}

export async function openChat(screen: ScreenContext, session: PrivateChatSessionProfile): Promise<void> {
  if (!(await isSignedIn(screen))) return;
  const { targetUserId, channelId } = session;
  const sessions = screen.container.handle(privateChatSessionsProvider);
  void sessions.clearSessionUnread(channelId);
  await screen.push(PrivateChatRoute.to({ targetUserId, channelId }));
  // Whoever comes back has read what came in meanwhile. Whoever has gone on from it, perhaps as another user, has not.
  if (screen.isOnTop) void sessions.clearSessionUnread(channelId);
}

export async function openPeerProfile(screen: ScreenContext, targetUserId: string): Promise<void> {
  if ((await isSignedIn(screen)) && targetUserId.trim())
    await AppRouteFacade.pushUserProfile(screen, targetUserId);
}

export async function openCategory(
  screen: ScreenContext,
  { category, status, latestNotificationId }: MessageCenterCard,
): Promise<void> {
  if (!(await isSignedIn(screen))) return;
  const messages = messagesOf(screen);
  if (category === 'CUSTOMER_SERVICE') {
    // An answer stands where it was asked for, which is in this app, also once it has been read.
    await (latestNotificationId !== null
      ? AppRouteFacade.pushMallCustomerService(screen)
      : AppRouteFacade.pushCustomerService(screen));
    await messages.markCategoryRead(category);
  } else if (status === 'failed') await messages.refresh();
  else await openList(screen, category, null, () => messages.markCategoryRead(category));
}

export async function openInteraction(screen: ScreenContext, type: InteractionShortcut): Promise<void> {
  if (!(await isSignedIn(screen))) return;
  const messages = messagesOf(screen);
  await openList(screen, 'INTERACTION', type, () => messages.markInteractionShortcutRead(type));
}

/** The list still shows what was new, and so is read before anything is marked. What nobody could read stays new. */
async function openList(
  screen: ScreenContext,
  category: MessageCenterCategory,
  interactionType: InteractionShortcut | null,
  markRead: () => Promise<unknown>,
): Promise<void> {
  let letGo = () => {};
  const firstPage = new Promise<void>((resolve) => {
    letGo = screen.container.listen(
      messageNotificationListControllerProvider({ category, interactionType }),
      ({ status }) => status === 'ready' && resolve(),
      { immediate: true },
    );
  });
  // What fails still counts as new.
  void firstPage.then(markRead);
  await screen.push(
    MessageNotificationListRoute.to({ category, interactionType: interactionType ?? undefined }),
  );
  letGo();
  await messagesOf(screen).refresh();
}
