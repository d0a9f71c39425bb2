/*
 * Fills the shared result shell with a product's name, its price and a secondary text on the same
 * line. The price goes as a number to MvPrice, which does the formatting.
 */
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { SearchResultCardShell } from './search-result-card-shell';
import styles from './search-result-cards.module.css';

export interface SearchProductResultCardProps {
  readonly imageUrl: string;
  readonly name: string;
  /** In yuan. */
  readonly price: number;
  /** Beside the price, such as how many were sold. */
  readonly secondaryText: string;
  readonly onTap: () => void;
}

const PRICE = { fontSize: 16, fontWeight: 300, color: '#ff3232' };
/**
 * Used for both the currency symbol and the decimals, at 12 against the 16 of PRICE, so that the
 * whole yuan stand out.
 */
const SMALL = { fontSize: 12, fontWeight: 300 };

export function SearchProductResultCard({
  imageUrl,
  name,
  price,
  secondaryText,
  onTap,
}: SearchProductResultCardProps) {
  return (
    <SearchResultCardShell imageUrl={imageUrl} onTap={onTap}>
      <div className={`${styles.title} ${styles.twoLines}`}>{name}</div>
      <div className={styles.priceLine}>
        <MvPrice price={price} style={PRICE} symbolStyle={SMALL} decimalStyle={SMALL} exactStyles />
        <span className={styles.secondary}>{secondaryText}</span>
      </div>
    </SearchResultCardShell>
  );
}
