import type { ReactNode } from 'react';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { h, w } from '@/uikit/foundation/design-units';
import styles from './mv-chat-message-row.module.css';

export interface MvChatMessageRowProps {
  readonly isMine: boolean;
  readonly avatarUrl: string | null;
  readonly onAvatarTap?: (() => void) | undefined;
  /** This and the next two in design units. */
  readonly avatarSize?: number;
  readonly avatarGap?: number;
  readonly bottomSpacing?: number;
  /** The bubble. */
  readonly children: ReactNode;
}

/** A message on the side of who sent it, with their picture. */
export function MvChatMessageRow({
  isMine,
  avatarUrl,
  onAvatarTap,
  avatarSize = 40,
  avatarGap = 10,
  bottomSpacing = 0,
  children,
}: MvChatMessageRowProps) {
  return (
    <div
      className={isMine ? `${styles.row} ${styles.mine}` : styles.row}
      style={{ gap: w(avatarGap), paddingBottom: h(bottomSpacing) }}
    >
      <MvAvatar url={avatarUrl ?? ''} size={w(avatarSize)} onTap={onAvatarTap} />
      <div className={styles.bubble} style={{ minHeight: w(avatarSize) }}>
        {children}
      </div>
    </div>
  );
}
