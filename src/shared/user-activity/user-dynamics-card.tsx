/*
 * Puts one post together from a head with its author, a text, pictures and the caller's footer.
 * Text and pictures are left out when the post has none. The avatar and the names share one tap
 * surface, while `trailing` stands beside it, so a tap there does not call `onAvatarTap`.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvUserLevelBadge } from '@/shared/badges/mv-user-level-badge';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { ExpandableDynamicText } from './expandable-dynamic-text';
import { UserDynamicImages } from './user-dynamic-images';
import type { UserDynamicModel } from './user-dynamic-model';
import styles from './user-dynamics-card.module.css';

export interface UserDynamicsCardProps {
  readonly post: UserDynamicModel;
  /** At the end of the first line. */
  readonly trailing?: ReactNode;
  /** As a rule a `UserDynamicActionFooter`. */
  readonly footer: ReactNode;
  readonly onAvatarTap: () => void;
}

/** One post of somebody's activity: who, what, and the pictures. */
export function UserDynamicsCard({ post, trailing, footer, onAvatarTap }: UserDynamicsCardProps) {
  // A text of nothing but blanks counts as none; any other is passed on untrimmed. The pictures
  // are tested with `> 0` because React would render a bare length of 0 as a digit.
  return (
    <article className={styles.card}>
      <header className={styles.header}>
        <MvTapSurface
          className={styles.author}
          aria-label={pick(`${post.nickname}的主页`, `${post.nickname}'s profile`)}
          onTap={onAvatarTap}
        >
          <MvAvatar url={post.avatarUrl} size={38} />
          <div className={styles.names}>
            <div className={styles.nickname}>{post.nickname}</div>
            <MvUserLevelBadge level={post.level} />
          </div>
        </MvTapSurface>
        {trailing}
      </header>
      {post.textContent.trim() && <ExpandableDynamicText text={post.textContent} />}
      {post.imageUrls.length > 0 && <UserDynamicImages images={post.imageUrls} />}
      {footer}
    </article>
  );
}
