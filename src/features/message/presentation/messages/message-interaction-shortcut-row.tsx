/*
 * Draws the three shortcuts from a fixed table, each with its count from unread, and hands the
 * type of the tapped one to the caller, who does the opening and marking.
 */
import { pick } from '@/core/l10n/pick';
import type {
  InteractionShortcut,
  InteractionShortcutUnread,
} from '@/shared/notifications/interaction-shortcuts';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvBadge } from '@/uikit/data-display/badge/mv-badge';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './message-interaction-shortcut-row.module.css';

interface Shortcut {
  readonly type: InteractionShortcut;
  /**
   * Both languages are kept and pick() chooses while rendering. Choosing here would fix the
   * language at the moment the module is loaded.
   */
  readonly zh: string;
  readonly en: string;
  readonly icon: string;
  /**
   * In design units: it goes through w() before it reaches the icon.
   */
  readonly size: number;
  readonly tile: string;
  /**
   * Set on the tile and taken up by the icon through currentColor, so the icon needs no colour of
   * its own.
   */
  readonly color: string;
}

/**
 * The order here is the order on the screen. The type is also the React key and the index into
 * unread, so no type may occur twice.
 */
const shortcuts: readonly Shortcut[] = [
  {
    type: 'LIKE',
    zh: '收到点赞',
    en: 'Likes',
    icon: AppSvgIcon.icFavorite,
    size: 22,
    tile: '#ffe5eb',
    color: '#ff4d7d',
  },
  {
    type: 'FOLLOW',
    zh: '新增关注',
    en: 'Followers',
    icon: AppSvgIcon.icUser,
    size: 30,
    tile: '#ecefff',
    color: '#5c6cff',
  },
  {
    type: 'COMMENT',
    zh: '收到评论',
    en: 'Comments',
    icon: AppSvgIcon.icChatBubble,
    size: 30,
    tile: '#d7fbf1',
    color: '#12b98a',
  },
];

interface MessageInteractionShortcutRowProps {
  readonly unread: InteractionShortcutUnread;
  readonly onTap: (type: InteractionShortcut) => void;
}

/** Who liked, followed and commented, and how much of it is new. */
export function MessageInteractionShortcutRow({ unread, onTap }: MessageInteractionShortcutRowProps) {
  return (
    <div className={styles.row}>
      {shortcuts.map(({ type, zh, en, icon, size, tile, color }) => (
        <MvTapSurface key={type} className={styles.item} onTap={() => onTap(type)}>
          <MvBadge count={unread[type]} offset={{ x: w(-2), y: w(-2) }}>
            <span className={styles.tile} style={{ background: tile, color }}>
              <MvSvg icon={icon} size={w(size)} color="currentColor" />
            </span>
          </MvBadge>
          <span className={styles.label}>{pick(zh, en)}</span>
        </MvTapSurface>
      ))}
    </div>
  );
}
