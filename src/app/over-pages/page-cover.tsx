import { PageWait } from '@/shared/scaffold/page-wait';
import styles from './page-cover.module.css';

/** What a page shows for the moment until its content is there: its ground and the strip of its title bar. */
export function PageCover() {
  return (
    <div className={styles.cover} aria-busy="true">
      <div className={styles.bar} />
      <PageWait />
    </div>
  );
}
