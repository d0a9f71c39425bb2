/*
 * Draws an album as a row that can be tapped, with its thumbnail, name and count, and a check mark
 * on the current one. The name is worked out from both the album and the access granted, by a
 * function that is exported so that the same wording can be used outside the row.
 */
import { pick } from '@/core/l10n/pick';
import type { Album, AlbumAccess } from '@/host/channels/album';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { localizedPathName } from './localized-path-name';
import styles from './path-entity-widget.module.css';

export interface PathEntityWidgetProps {
  readonly album: Album;
  readonly access: AlbumAccess;
  readonly isCurrent: boolean;
  readonly onTap: () => void;
}

/** One row of the list of albums. */
export function PathEntityWidget({ album, access, isCurrent, onTap }: PathEntityWidgetProps) {
  const name = pathName(album, access);
  const { count, thumbnail } = album;
  // Null means that the count isn't known, which differs from 0: an album with 0 shows "(0)", one
  // with null shows no number. The label follows suit, ending in "count: 0" or just "count".
  const counted = count === null ? '' : `: ${count}`;
  return (
    <MvTapSurface
      className={styles.row}
      aria-label={`${pick('切换路径', 'Switch album')}: ${name}, ${pick('数量', 'count')}${counted}`}
      aria-current={isCurrent}
      onTap={onTap}
    >
      <div className={styles.thumbnail}>
        {thumbnail && <MvLocalImage image={thumbnail} width="100%" height="100%" />}
      </div>
      <span className={styles.name}>
        {name}
        {count !== null && ` (${count})`}
      </span>
      {isCurrent && <MvSvg icon={AppSvgIcon.icCheckPink} size={20} />}
    </MvTapSurface>
  );
}

/** Whoever has let the app see a few pictures only has no album with all of them. */
export function pathName(album: Album, access: AlbumAccess): string {
  return access === 'limited' && album.isAll
    ? pick('可访问的资源', 'Accessible photos')
    : localizedPathName(album);
}
