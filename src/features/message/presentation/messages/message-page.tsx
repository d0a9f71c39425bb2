/*
 * Builds one list from two sources: the notification overview gives the shortcuts and up to two
 * cards, the private chats give the rows below them. Both are watched, so new data in either shows
 * up by itself. Taps on rows and shortcuts go through one guard to the functions that open pages,
 * which also see to the marking. Both sources are renewed by pulling down, by coming to the tab
 * and by bringing the app back to the front on it.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import type { Container } from '@/core/state/container';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { appNotificationOverviewControllerProvider } from '@/shared/notifications/app-notification-overview-controller';
import { cardIn, type MessageCenterCard } from '@/shared/notifications/message-center-overview';
import { privateChatEnabledProvider, privateChatSessionsProvider } from '@/shared/ports/private-chat';
import type { PrivateChatSessionProfile } from '@/shared/private-chat/private-chat-session-profile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { mainShellTabIndexProvider } from '@/shared/shell/main-shell-tab-index';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvListView } from '@/uikit/data-display/list/mv-list-view';
import { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import { useOpenGuard } from '../use-open-guard';
import { CategoryRow } from './category-row';
import { markAllRead } from './mark-all-read';
import { MessageInteractionShortcutRow } from './message-interaction-shortcut-row';
import { openCategory, openChat, openInteraction, openPeerProfile } from './open-from-messages';
import { PrivateChatRow } from './private-chat-row';

/**
 * Position of this tab as mainShellTabIndexProvider counts it. It has to change along with the
 * order of the tabs, or the renewing would happen on the wrong one.
 */
const MESSAGES = 2;

type Row = MessageCenterCard | PrivateChatSessionProfile;
/**
 * The category key alone tells the two kinds apart. A chat profile must therefore never get a
 * field of that name, or it would be drawn as a card.
 */
const isCard = (row: Row): row is MessageCenterCard => 'category' in row;

/** The Messages tab: what people did to what is the user's, what the service says, and the chats. */
export function MessagePage() {
  const screen = useScreen();
  const container = useContainer();
  const { status, data: overview } = useWatch(appNotificationOverviewControllerProvider);
  const hasChats = useWatch(privateChatEnabledProvider);
  const chats = useWatch(privateChatSessionsProvider, ({ data }) => data);
  const sessions = useHandle(privateChatSessionsProvider);
  const messages = useHandle(appNotificationOverviewControllerProvider);
  const guard = useOpenGuard();
  // The work waits for an answer from the user and then for the service, which leaves time for a
  // second tap; hence useOneAtATime.
  const [, markRead] = useOneAtATime(() => markAllRead(screen));
  // One object for all chat rows, so that they share what is known about the open one. Made in the
  // initializer, it stays the same through every render.
  const [openRow] = useState(() => new OpenRow());
  // What renewWhenSeen returns is the effect's cleanup, which React runs on unmount or for a new
  // container. Without it the listeners would outlive the page.
  useEffect(() => renewWhenSeen(container), [container]);

  // System comes first and customer service second, whatever their order in the overview. A
  // category without a card gives null and is left out.
  const cards = overview
    ? [cardIn(overview, 'SYSTEM'), cardIn(overview, 'CUSTOMER_SERVICE')].filter((card) => card !== null)
    : [];
  // Chats that haven't loaded count as none. Even loaded ones wait for the overview, as the list
  // below gets no items without it, so cards don't push in above chats already shown.
  const rows: readonly Row[] = [...cards, ...(hasChats ? (chats ?? []) : [])];
  return (
    <MvAppScaffold
      title={useTitle()}
      backgroundColor="#ffffff"
      backgroundMode="threeColorsVariant1"
      layerBaseFill={false}
      showBackButton={false}
      actions={
        <MvAppScaffoldAction aria-label={pick('一键已读', 'Mark all read')} onTap={() => void markRead()}>
          <MvSvg icon={AppSvgIcon.messageMarkAllRead} size={22} />
        </MvAppScaffoldAction>
      }
      body={
        <MvListView
          items={overview ? rows : []}
          itemKey={(row) => (isCard(row) ? row.category : row.channelId)}
          itemBuilder={(row) =>
            isCard(row) ? (
              <CategoryRow card={row} onTap={() => guard(() => openCategory(screen, row))} />
            ) : (
              <PrivateChatRow
                session={row}
                openRow={openRow}
                onTap={() => guard(() => openChat(screen, row))}
                onAvatarTap={() => guard(() => openPeerProfile(screen, row.targetUserId))}
              />
            )
          }
          header={
            overview && (
              <MessageInteractionShortcutRow
                unread={overview.interactionShortcutUnread}
                onTap={(type) => guard(() => openInteraction(screen, type))}
              />
            )
          }
          expectedHeight={64}
          hasMore={false}
          endText=""
          loading={status === 'loading' && !overview}
          onRefresh={() => Promise.all([messages.refresh(), hasChats && sessions.refresh()])}
          emptyView={null}
        />
      }
    />
  );
}

/** Also says that there is no line just now. */
function useTitle(): string {
  // Without an incident this is undefined, which leads to the plain title in the default branch.
  const status = useWatch(networkReachabilityFeedbackProvider, (incident) => incident?.result.status);
  switch (status) {
    case 'deviceOffline':
      return pick('消息(未连接)', 'Messages (Disconnected)');
    case 'weakConnection':
    case 'restricted':
    case 'serviceUnavailable':
      return pick('消息(连接中...)', 'Messages (Connecting...)');
    default:
      return pick('消息', 'Message');
  }
}

/** Whoever comes to the tab, or back to the app on it, sees what is new. */
function renewWhenSeen(container: Container): () => void {
  const renew = () => {
    // Read at the moment of the event, as are the tab and the chat switch below, so the listeners
    // needn't be renewed when one of these changes.
    if (container.read(currentUserIdProvider) === null) return;
    // Leaving for another tab also calls this, as does returning to the app on another one. With
    // index 0 it ends here, with 2 it goes on.
    if (container.read(mainShellTabIndexProvider) !== MESSAGES) return;
    void container.handle(appNotificationOverviewControllerProvider).refreshSilently({ force: true });
    if (container.read(privateChatEnabledProvider))
      void container.handle(privateChatSessionsProvider).refresh();
  };
  // A tab change always tries to renew. The foreground listener is called with false when the app
  // goes to the back, and then does nothing.
  const ends = [
    container.listen(mainShellTabIndexProvider, renew),
    container.listen(inForegroundProvider, (isInFront) => isInFront && renew()),
  ];
  return () => {
    for (const end of ends) end();
  };
}
