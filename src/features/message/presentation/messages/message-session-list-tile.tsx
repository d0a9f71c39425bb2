import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './message-session-list-tile.module.css';

export interface MessageSessionListTileProps {
  readonly title: string;
  readonly summary: string;
  /** In place of an avatar. */
  readonly leadingImage?: string;
  readonly avatarUrl?: string;
  readonly onAvatarTap?: () => void;
  readonly time?: string | null;
  readonly unreadCount: number;
  /** Something is new, and it doesn't matter how much. */
  readonly dotOnly?: boolean;
  readonly sendFailure?: boolean;
  /** False for what is switched off. */
  readonly available?: boolean;
  readonly onTap: () => void;
}

/** One line of the Messages tab: whom or what it is from, what was said last, and how much of it is new. */
export function MessageSessionListTile({
  title,
  summary,
  leadingImage,
  avatarUrl = '',
  onAvatarTap,
  time,
  unreadCount,
  dotOnly = false,
  sendFailure = false,
  available = true,
  onTap,
}: MessageSessionListTileProps) {
  return (
    <MvTapSurface className={styles.tile} onTap={onTap}>
      <div className={available ? styles.leading : `${styles.leading} ${styles.off}`}>
        {leadingImage ? (
          <img src={leadingImage} alt="" />
        ) : (
          <MvAvatar url={avatarUrl} size={w(44)} {...(onAvatarTap && { onTap: onAvatarTap })} />
        )}
      </div>
      <div className={styles.words}>
        <div className={styles.line}>
          <span className={styles.name}>{title}</span>
          {time && <time className={styles.time}>{time}</time>}
        </div>
        <div className={styles.line}>
          {sendFailure && <MvSvg icon={AppSvgIcon.icMsgFailed} size={12} />}
          <span className={styles.summary}>{summary}</span>
          {unreadCount > 0 && (dotOnly ? <i className={styles.dot} /> : <MvBadge count={unreadCount} />)}
        </div>
      </div>
    </MvTapSurface>
  );
}
