/*
 * Wraps the avatar with the colours shared by the room's sheets and gives it a letter to show when
 * the picture cannot be loaded.
 */
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import type { Length } from '@/uikit/foundation/length';
import styles from './person-picture.module.css';

export interface PersonPictureProps {
  readonly url: string | null | undefined;
  readonly name: string | null | undefined;
  readonly size: Length;
  readonly borderWidth?: number;
  readonly onTap: () => void;
}

/** Somebody's picture, or the first letter of their name. */
export function PersonPicture({ url, name, size, borderWidth = 0, onTap }: PersonPictureProps) {
  // Spreading splits by code point, so an emoji at the start is not cut in half. " Anna" gives
  // "A"; a missing or blank name gives "?".
  const initial = [...(name?.trim() ?? '')][0] ?? '?';
  return (
    <MvAvatar
      url={url ?? ''}
      size={size}
      borderWidth={borderWidth}
      borderColor="#fff"
      backgroundColor="#c4c4cc"
      placeholder={null}
      errorView={
        <span className={styles.initial} style={{ fontSize: `calc(${size} * 0.4)` }}>
          {initial}
        </span>
      }
      onTap={onTap}
    />
  );
}
