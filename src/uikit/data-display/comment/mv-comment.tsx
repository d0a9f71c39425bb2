import type { ReactNode } from 'react';
import type { Length } from '@/uikit/foundation/length';
import { mvRadius, mvSpace } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mv-comment.module.css';

export interface MvCommentProps {
  readonly avatar: ReactNode;
  /** Who wrote it, and when. */
  readonly header: ReactNode;
  readonly content: ReactNode;
  readonly actions: readonly ReactNode[];
  readonly onTap?: (() => void) | undefined;
  readonly onLongPress?: (() => void) | undefined;
  readonly padding: Length;
  readonly avatarGap?: Length;
  readonly headerGap?: Length;
  readonly actionsGap?: Length;
}

/** One comment of a discussion: its avatar, and beside it who says what and what can be done about it. */
export function MvComment({
  avatar,
  header,
  content,
  actions,
  onTap,
  onLongPress,
  padding,
  avatarGap = mvSpace.space8,
  headerGap = mvSpace.space4,
  actionsGap = mvSpace.space8,
}: MvCommentProps) {
  return (
    <MvTapSurface
      // No button, since it holds some.
      role="article"
      className={styles.comment}
      style={{ padding, gap: avatarGap }}
      borderRadius={mvRadius.tiny}
      onTap={onTap}
      onLongPress={onLongPress}
    >
      {avatar}
      <div className={styles.body}>
        <div className={styles.header}>{header}</div>
        <div className={styles.content} style={{ marginTop: headerGap }}>
          {content}
        </div>
        {actions.length > 0 && (
          <div className={styles.actions} style={{ marginTop: actionsGap }}>
            {actions}
          </div>
        )}
      </div>
    </MvTapSurface>
  );
}
