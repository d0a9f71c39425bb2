import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import styles from './live-cover-backdrop.module.css';

/** A room's cover, where there is no picture of it yet. A card has loaded it already: then it is there in the first frame. */
export function LiveCoverBackdrop({ url }: { readonly url: string | null | undefined }) {
  const cover = url?.trim();
  return (
    <div className={styles.backdrop}>
      {cover && (
        <img className={styles.cover} src={resolveImageUrl(cover) ?? undefined} alt="" decoding="sync" />
      )}
    </div>
  );
}
