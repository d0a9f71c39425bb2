import { pick } from '@/core/l10n/pick';
import { formatFriendlyRelativeTime } from '@/core/time/relative-time';
import { IMAGE_SUMMARY } from '@/shared/im/chat/im-message-protocol-codec';
import {
  displayNameOf,
  isDeactivated,
  type PrivateChatSessionProfile,
} from '@/shared/private-chat/private-chat-session-profile';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './message-session-list-tile.module.css';

export interface MessageSessionListTileProps {
  readonly session: PrivateChatSessionProfile;
  readonly onTap: () => void;
  readonly onAvatarTap: () => void;
}

/** One of the user's chats: who it is with, what was said last, and how much of it is new. */
export function MessageSessionListTile({ session, onTap, onAvatarTap }: MessageSessionListTileProps) {
  const { avatarUrl, latestTime, unreadCount, muted, showSendFailure } = session;
  return (
    <MvTapSurface className={styles.tile} onTap={onTap}>
      <MvAvatar url={avatarUrl} size={44} onTap={onAvatarTap} />
      <div className={styles.words}>
        <div className={styles.line}>
          <span className={styles.name}>{nameOf(session)}</span>
          {latestTime !== null && (
            <time className={styles.time}>{formatFriendlyRelativeTime(new Date(latestTime))}</time>
          )}
        </div>
        <div className={styles.line}>
          {showSendFailure && <MvSvg icon={AppSvgIcon.icMsgFailed} size={12} />}
          <span className={styles.summary}>{summaryOf(session)}</span>
          {unreadCount > 0 && (muted ? <i className={styles.dot} /> : <MvBadge count={unreadCount} />)}
        </div>
      </div>
    </MvTapSurface>
  );
}

function nameOf(session: PrivateChatSessionProfile): string {
  if (isDeactivated(session)) return pick('已注销用户', 'Deactivated user');
  return displayNameOf(session) || pick('私聊', 'Chat');
}

function summaryOf({ blockedByMe, blockedMe, latestSummary }: PrivateChatSessionProfile): string {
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
  return latestSummary === IMAGE_SUMMARY ? pick('[图片]', '[Image]') : latestSummary;
}
