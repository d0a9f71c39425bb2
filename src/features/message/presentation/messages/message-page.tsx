import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { privateChatEnabledProvider, privateChatSessionsProvider } from '@/shared/ports/private-chat';
import type { PrivateChatSessionProfile } from '@/shared/private-chat/private-chat-session-profile';
import { PrivateChatRoute } from '@/shared/routes/private-chat-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MessageSessionListTile } from './message-session-list-tile';

/** The Messages tab: the user's chats. */
export function MessagePage() {
  const screen = useScreen();
  const isSignedIn = useWatch(currentUserIdProvider) !== null;
  const isEnabled = useWatch(privateChatEnabledProvider);
  const { status, data } = useWatch(privateChatSessionsProvider);
  const sessions = useHandle(privateChatSessionsProvider);

  const openChat = async ({ targetUserId, channelId }: PrivateChatSessionProfile) => {
    void sessions.clearSessionUnread(channelId);
    await screen.push(PrivateChatRoute.to({ targetUserId, channelId }));
    // What came in while the chat was open has been read there.
    void sessions.clearSessionUnread(channelId);
  };
  const list = (
    <MvListView
      items={isEnabled ? (data ?? []) : []}
      itemKey={({ channelId }) => channelId}
      itemBuilder={(session) => (
        <MessageSessionListTile
          session={session}
          onTap={() => void openChat(session)}
          onAvatarTap={() => void AppRouteFacade.pushUserProfile(screen, session.targetUserId)}
        />
      )}
      expectedHeight={64}
      hasMore={false}
      loading={isEnabled && status === 'loading'}
      onRefresh={() => sessions.refresh()}
      emptyView={
        status === 'error' ? (
          <MvStateView state="error" onAction={() => void sessions.refresh()} />
        ) : (
          <EmptyView message={pick('暂无消息', 'No messages yet')} />
        )
      }
    />
  );
  return (
    <MvAppScaffold
      title={pick('消息', 'Messages')}
      backgroundColor="#ffffff"
      backgroundMode="threeColorsVariant1"
      showBackButton={false}
      body={
        isSignedIn ? (
          list
        ) : (
          <EmptyView
            message={pick('登录后查看消息', 'Sign in to see your messages')}
            actionLabel={pick('登录', 'Sign in')}
            onAction={() => void AppRouteFacade.pushLogin(screen)}
          />
        )
      }
    />
  );
}
