/*
 * Picks the picture behind a profile's header from its address. A blank address gives the app's
 * picture at once; otherwise the user's is loaded over a plain ground, and the app's picture steps
 * in if that fails.
 */
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import styles from './mine-profile-header-background.module.css';

/** What lies behind a profile's header: the user's own picture, or the app's. */
export function MineProfileHeaderBackground({ url }: { readonly url: string }) {
  const ground = <div className={styles.ground} />;
  const own = (
    <div className={styles.ground}>
      <img className={styles.picture} src={AppLocalImageEnum.mineHeader} alt="" />
    </div>
  );
  return url.trim() ? (
    <MvNetImage url={url} width="100%" height="100%" alignment="top" placeholder={ground} errorView={own} />
  ) : (
    own
  );
}
