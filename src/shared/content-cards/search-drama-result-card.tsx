/*
 * Fills the shared result shell with a drama's title and subtitle. The shell draws the cover and
 * takes the tap; the title gets the two-line style and the subtitle the secondary one.
 */
import { SearchResultCardShell } from './search-result-card-shell';
import styles from './search-result-cards.module.css';

export interface SearchDramaResultCardProps {
  readonly coverUrl: string;
  readonly title: string;
  readonly subtitle: string;
  readonly onTap: () => void;
}

export function SearchDramaResultCard({ coverUrl, title, subtitle, onTap }: SearchDramaResultCardProps) {
  return (
    <SearchResultCardShell imageUrl={coverUrl} onTap={onTap}>
      <div className={`${styles.title} ${styles.twoLines}`}>{title}</div>
      <div className={styles.secondary}>{subtitle}</div>
    </SearchResultCardShell>
  );
}
