import styles from './page-wait.module.css';

/**
 * Turns where a page will be. Only a slow line lets anybody see it. It looks like MvLoadingIndicator,
 * in CSS alone: it belongs to the start, which carries nothing that the first page can do without.
 */
export function PageWait() {
  return <div className={styles.wait} />;
}
