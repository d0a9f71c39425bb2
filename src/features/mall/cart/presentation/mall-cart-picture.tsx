/*
 * Draws a cart picture from its resolved url, or from an empty string when resolving gives
 * nothing.
 */
import { ListPicture } from '@/shared/pictures/list-picture';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import styles from './mall-cart-picture.module.css';

export function MallCartPicture({ url }: { url: string }) {
  return <ListPicture className={styles.picture} url={resolveImageUrl(url) ?? ''} instead={null} />;
}
