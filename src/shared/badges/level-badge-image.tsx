import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import styles from './level-badge.module.css';

/** As wide as the picture is. It is loaded at once: in a chat, a badge that comes late would push the words aside. */
export function LevelBadgeImage({ url }: { readonly url: string }) {
  return (
    <span className={styles.badge}>
      <img className={styles.image} src={resolveImageUrl(url)} alt="" />
    </span>
  );
}

/** Keeps a line at its height until the badge is known. */
export function LevelBadgePlaceholder() {
  return <span className={styles.badge} />;
}
