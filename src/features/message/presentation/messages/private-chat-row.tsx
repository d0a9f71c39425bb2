/*
 * Draws a private chat as a tile that can be swiped, and carries out the three actions behind it.
 * Each action asks the sessions provider for the change and gives the boolean answer to tell,
 * which makes a toast of it; deleting alone asks the user first. The tile's words come from nameOf
 * and summaryOf, which put fixed texts where a name or message is missing or isn't fit to be
 * shown.
 */
import { pick } from '@/core/l10n/pick';
import { formatFriendlyRelativeTime } from '@/core/time/relative-time';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { IMAGE_SUMMARY } from '@/shared/im/chat/im-message-protocol-codec';
import { privateChatSessionsProvider } from '@/shared/ports/private-chat';
import {
  displayNameOf,
  isDeactivated,
  type PrivateChatSessionProfile,
} from '@/shared/private-chat/private-chat-session-profile';
import { MvSwipeRow } from '@/uikit/data-display/swipe-row/mv-swipe-row';
import type { OpenRow } from '@/uikit/data-display/swipe-row/open-row';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MessageSessionListTile } from './message-session-list-tile';
import styles from './private-chat-row.module.css';

interface PrivateChatRowProps {
  readonly session: PrivateChatSessionProfile;
  /**
   * Comes from the page and is the same for all rows; a row that made its own would know nothing
   * of the others.
   */
  readonly openRow: OpenRow;
  readonly onTap: () => void;
  readonly onAvatarTap: () => void;
}

/** One of the user's chats. Pushed aside, it shows what can be done with it. */
export function PrivateChatRow({ session, openRow, onTap, onAvatarTap }: PrivateChatRowProps) {
  const screen = useScreen();
  // Being muted changes only how unread messages are shown: 5 of them give a dot in place of the
  // number, 0 give neither.
  const { channelId, avatarUrl, latestTime, unreadCount, muted, showSendFailure } = session;
  const actions = [
    {
      label: pick('标为未读', 'Mark unread'),
      color: '#1578ff',
      onTap: () => void markUnread(screen, channelId),
    },
    { label: pick('不显示', 'Hide'), color: '#ff8000', onTap: () => void hide(screen, channelId) },
    { label: pick('删除', 'Delete'), color: '#f92c4e', onTap: () => void remove(screen, channelId) },
  ];
  return (
    <MvSwipeRow rowKey={channelId} openRow={openRow} actions={actions} leadingGap={16}>
      <div className={styles.ground}>
        <MessageSessionListTile
          title={nameOf(session)}
          summary={summaryOf(session)}
          avatarUrl={avatarUrl}
          onAvatarTap={onAvatarTap}
          time={latestTime === null ? null : formatFriendlyRelativeTime(new Date(latestTime))}
          unreadCount={unreadCount}
          dotOnly={muted}
          sendFailure={showSendFailure}
          onTap={onTap}
        />
      </div>
    </MvSwipeRow>
  );
}

const sessionsOf = ({ container }: ScreenContext) => container.handle(privateChatSessionsProvider);

async function markUnread(screen: ScreenContext, channelId: string): Promise<void> {
  tell(screen, await sessionsOf(screen).markAsUnread(channelId), pick('已标为未读', 'Marked as unread'));
}

async function hide(screen: ScreenContext, channelId: string): Promise<void> {
  tell(screen, await sessionsOf(screen).hideSession(channelId), pick('已不显示该聊天', 'Chat hidden'));
}

async function remove(screen: ScreenContext, channelId: string): Promise<void> {
  const isSure = await MvModal.showConfirm(
    screen,
    pick(
      '删除后聊天记录将无法恢复，确定删除吗？',
      'Chat history cannot be recovered after deletion. Delete this chat?',
    ),
    {
      preset: 'splitAction',
      title: pick('删除聊天', 'Delete chat'),
      confirmText: pick('删除', 'Delete'),
    },
  );
  // The screen may have gone while the question was open. Then nothing is deleted, even after a
  // yes.
  if (isSure && screen.isShown)
    tell(screen, await sessionsOf(screen).deleteSession(channelId), pick('聊天已删除', 'Chat deleted'));
}

function tell(screen: ScreenContext, isDone: boolean, done: string): void {
  // By now the action has been carried out or has failed, so a screen that is gone costs no more
  // than the toast.
  if (!screen.isShown) return;
  const failed = pick('操作失败，请稍后重试', 'Action failed. Please try again.');
  MvToast.show(screen, isDone ? done : failed, { type: isDone ? 'success' : 'error' });
}

function nameOf(session: PrivateChatSessionProfile): string {
  // Comes first, so a name that is still in the profile isn't shown for a deactivated user.
  if (isDeactivated(session)) return pick('已注销用户', 'Deactivated user');
  // With || an empty name, too, gives way to the general word.
  return displayNameOf(session) || pick('私聊', 'Chat');
}

/** Old versions of the app put a picture's address there. */
const PICTURE = /^https?:\/\/|\.(?:jpe?g|png|gif|webp|heic|bmp)/i;
/**
 * Compared with the whole trimmed summary, so a message that has it among other words is still
 * shown as written.
 */
const QUOTA_NOTE = 'private_chat_send_quota_blocked';

/**
 * Takes just the three fields it needs, so it can be called without a whole session.
 */
export function summaryOf({
  blockedByMe,
  blockedMe,
  latestSummary,
}: Pick<PrivateChatSessionProfile, 'blockedByMe' | 'blockedMe' | 'latestSummary'>): string {
  // Goes before blockedMe: if both have blocked each other, the user reads about their own block,
  // the one they can lift. Either note hides the last message.
  if (blockedByMe)
    return pick(
      '你已拉黑对方，请解除拉黑后再重新发送～',
      'You have blocked this user. Unblock them to send messages again~',
    );
  if (blockedMe)
    return pick(
      '由于对方隐私设置，你无法发送消息～',
      'Due to their privacy settings, you cannot send messages~',
    );
  // Trimmed before the comparisons, as a blank at either end would make the exact ones fail.
  const summary = latestSummary.trim();
  // An empty line takes the place of the marker, which would mean nothing to the user.
  if (summary === QUOTA_NOTE) return '';
  // The pattern ignores case and finds an ending anywhere in the text: 'cat.PNG' becomes
  // '[Image]', while 'see you' stays as it is and an empty summary stays empty.
  return summary === IMAGE_SUMMARY || PICTURE.test(summary) ? pick('[图片]', '[Image]') : summary;
}
