/*
 * Connects the chat's state to the timeline on screen. The provider supplies the messages, each
 * row adds the time and any hints around a bubble, and a long press opens the action menu for that
 * message. Retrying and deleting ask for confirmation first and then go back to the chat's
 * notifier.
 */
import { useCallback, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserAvatarUrlProvider } from '@/shared/account/current-user';
import { ChatTimelineView } from '@/shared/chat/timeline/chat-timeline-view';
import { hasFailed } from '@/shared/chat/timeline/timeline-message';
import { hapticImpact } from '@/shared/device/haptic-impact';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { w } from '@/uikit/foundation/design-units';
import type { PrivateChatMessageEntity } from '../../domain/private-chat-message';
import { formatPrivateChatSeparator, shouldShowPrivateChatMessageTime } from '../../domain/private-chat-time';
import { showPrivateChatUserReportSheet } from '../show-private-chat-user-report-sheet';
import { MessageActionMenu, type PrivateChatMessageAction } from './message-action-menu';
import { PrivateChatBubble } from './private-chat-bubble';
import { tellDeactivated } from './private-chat-input-bar';
import styles from './private-chat-messages.module.css';
import { type PrivateChatArgs, privateChatProvider } from './private-chat-notifier';

/**
 * The bubble's place is the one passed on at the long press; it isn't measured again while the
 * menu is open.
 */
interface Held {
  readonly message: PrivateChatMessageEntity;
  readonly place: DOMRect;
}

/** What was said, and what can be done about it. */
export function PrivateChatMessages(args: PrivateChatArgs) {
  const screen = useScreen();
  const provider = privateChatProvider(args);
  const chat = useHandle(provider);
  const messages = useWatch(provider, (state) => state.messages);
  const hasMore = useWatch(provider, (state) => state.hasMore);
  const isLoadingMore = useWatch(provider, (state) => state.isLoadingMore);
  const peerAvatarUrl = useWatch(provider, (state) => state.peerAvatarUrl);
  const myAvatarUrl = useWatch(currentUserAvatarUrlProvider) ?? '';
  const blockHint = useWatch(provider, blockHintOf);
  // At most one row carries the block hint: the first failed message in list order. With no block
  // the hint is empty and the list isn't searched; with a block but no failed message, nothing
  // matches and the hint stays hidden.
  const hinted = blockHint && messages.find(hasFailed)?.id;
  const [held, hold] = useState<Held | null>(null);

  const retry = useCallback(
    async ({ id }: PrivateChatMessageEntity) => {
      // Read from the notifier at the moment of the tap instead of being watched, so the answer is
      // current and this callback keeps its identity when the state changes.
      if (chat.state.peerAccountDestroyed) return tellDeactivated(screen);
      const question = pick('是否重新发送这条消息？', 'Resend this message?');
      const isWanted = await MvModal.showConfirm(screen, question, {
        preset: 'splitAction',
        title: pick('重新发送', 'Resend'),
      });
      // The question may have been open for long; if the screen has been left by then, nothing is
      // resent.
      if (isWanted && screen.isShown) await chat.retryMessage(id);
    },
    [chat, screen],
  );
  // Undefined stands for the user's own profile; for the other side the id is again read at the
  // time of the tap.
  const openProfile = useCallback(
    ({ isMe }: PrivateChatMessageEntity) =>
      void AppRouteFacade.pushUserProfile(screen, isMe ? undefined : chat.state.targetUserId),
    [chat, screen],
  );
  const holdMessage = useCallback(
    (message: PrivateChatMessageEntity, place: DOMRect) => {
      hapticImpact(screen.container, 'medium');
      hold({ message, place });
    },
    [screen],
  );

  // Everything a row shows besides its messages must be in the dependency list. If `hinted` were
  // missing, the hint would stay under the old message after another one became the first to fail.
  const row = useCallback(
    (message: PrivateChatMessageEntity, older: PrivateChatMessageEntity | undefined) => (
      <>
        {shouldShowPrivateChatMessageTime(message, older) ? (
          <time className={styles.time}>{formatPrivateChatSeparator(message.timestamp)}</time>
        ) : (
          <div className={styles.gap} />
        )}
        {message.type === 'system' ? (
          <p className={styles.hint}>{message.content}</p>
        ) : (
          <PrivateChatBubble
            message={message}
            avatarUrl={message.isMe ? myAvatarUrl : peerAvatarUrl}
            onAvatarTap={openProfile}
            onRetry={retry}
            onLongPress={holdMessage}
          />
        )}
        {message.isOverQuota && (
          <p className={styles.hint}>
            {pick(
              '对方回复或关注你之前，不能再发送消息给对方',
              "You can't send more messages until they reply or follow you",
            )}
          </p>
        )}
        {message.id === hinted && <p className={styles.hint}>{blockHint}</p>}
      </>
    ),
    [myAvatarUrl, peerAvatarUrl, openProfile, retry, holdMessage, hinted, blockHint],
  );

  // Takes the held message as an argument because the state is already cleared when this runs.
  const act = async ({ message }: Held, action: PrivateChatMessageAction) => {
    const { id, type, content } = message;
    // Copying a picture copies its resolved address as text. When there is nothing to copy,
    // neither the clipboard nor the toast is touched.
    const words = type === 'image' ? resolveImageUrl(content) : content;
    if (action === 'copy' && words) await copyText(screen, words, pick('已复制', 'Copied'));
    if (action === 'report') await showPrivateChatUserReportSheet(screen, chat.state.targetUserId);
    // Copy and report end here; what follows is for deletion alone.
    if (action !== 'delete') return;
    const question = pick(
      '删除后将无法恢复，是否确认删除这条消息？',
      'This cannot be undone. Delete this message?',
    );
    const isSure = await MvModal.showConfirm(screen, question, {
      preset: 'splitAction',
      title: pick('确认删除', 'Delete message'),
    });
    if (!isSure || !screen.isShown) return;
    try {
      // Awaited inside the try so that a failed deletion reaches the catch and its toast instead
      // of becoming an unhandled rejection.
      await chat.deleteMessage(id);
    } catch (error) {
      Log.e('[PrivateChatNotifier] 删除私聊消息失败', error);
      if (screen.isShown)
        MvToast.show(screen, pick('删除失败，请稍后重试', 'Failed to delete. Please try again.'), {
          type: 'error',
        });
    }
  };

  return (
    <>
      <ChatTimelineView
        messages={messages}
        row={row}
        hasMore={hasMore}
        isLoadingMore={isLoadingMore}
        onLoadMore={() => void chat.loadMore()}
        padding={`0 ${w(16)} 24px`}
      />
      {held && (
        <MessageActionMenu
          anchor={held.place}
          allowReport={!held.message.isMe}
          onDone={(action) => {
            // Closes the menu before anything else, so it doesn't stay up behind a confirmation or
            // sheet. `held` still has its value in this render's closure, which is what `act`
            // receives. Without an action, as after a press outside the menu, closing is all that
            // happens.
            hold(null);
            if (action) void act(held, action);
          }}
        />
      )}
    </>
  );
}

/**
 * When both have blocked each other, the user's own block is named, since that is the one they can
 * lift.
 */
function blockHintOf({ blockedByMe, blockedMe }: { blockedByMe: boolean; blockedMe: boolean }): string {
  if (blockedByMe)
    return pick(
      '你已拉黑对方，请解除拉黑后再重新发送～',
      'You have blocked this user. Unblock them to send messages again~',
    );
  if (!blockedMe) return '';
  return pick(
    '由于对方隐私设置，你无法发送消息～',
    'Due to their privacy settings, you cannot send messages~',
  );
}
