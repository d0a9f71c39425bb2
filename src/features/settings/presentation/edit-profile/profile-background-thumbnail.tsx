/*
 * Draws the image at the given URL in a small box, or an album icon when there is no URL.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import styles from './profile-background-thumbnail.module.css';

/** The profile's background, small; a grey box where there is none. */
export function ProfileBackgroundThumbnail({ url }: { readonly url: string }) {
  // A URL of spaces alone counts as none. With errorView null, nothing is drawn in place of an
  // image that fails to load.
  return (
    <div className={styles.box}>
      {url.trim() ? (
        <MvNetImage url={url.trim()} width={60} height={44} errorView={null} />
      ) : (
        <MvSvg icon={AppSvgIcon.photoAlbum} size={20} color={mvColor.textDisabled} />
      )}
    </div>
  );
}
