/*
 * Shows a user as an avatar with a shortened nickname, both in one tap surface.
 */
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { middleEllipsizeNickname } from './middle-ellipsize-nickname';
import styles from './search-result-cards.module.css';

export interface SearchMatchedUserItemProps {
  readonly avatarUrl: string;
  readonly nickname: string;
  readonly onTap: () => void;
}

/** One of the users in the row above the other results. */
export function SearchMatchedUserItem({ avatarUrl, nickname, onTap }: SearchMatchedUserItemProps) {
  // The label carries the full nickname, since the visible text may have lost its middle: 'abcdef'
  // is shown as 'ab...ef'.
  return (
    <MvTapSurface className={styles.user} aria-label={nickname} onTap={onTap}>
      <MvAvatar url={avatarUrl} size={w(44)} />
      <span>{middleEllipsizeNickname(nickname)}</span>
    </MvTapSurface>
  );
}
