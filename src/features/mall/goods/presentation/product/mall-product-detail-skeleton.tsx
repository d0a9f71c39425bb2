/*
 * Stands in for a product's page while it loads, with a block for the gallery and four cards of
 * placeholder bars, and takes no props and keeps no state.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { w } from '@/uikit/foundation/design-units';
import styles from './mall-product-detail-skeleton.module.css';

/**
 * Infinity is no CSS length, so this relies on MvSkeleton to make a width of it and can't be put
 * into a style directly.
 */
const FULL = Number.POSITIVE_INFINITY;

/** The shape of a product's page, until the product has come. */
export function MallProductDetailSkeleton() {
  // The bars say nothing, so aria-hidden keeps the whole tree from screen readers. The numbers 1
  // to 5 further down serve only as keys for five equal bars.
  return (
    <div className={styles.page} aria-hidden="true">
      <div className={styles.gallery} />
      <div className={styles.card}>
        <MvSkeleton width="36%" height={28} />
        <MvSkeleton width="88%" height={18} />
        <MvSkeleton width="62%" height={18} />
      </div>
      <div className={styles.card}>
        <MvSkeleton width="70%" height={16} />
        <MvSkeleton width="54%" height={16} />
      </div>
      <div className={styles.card}>
        <MvSkeleton width="40%" height={18} />
        <div className={styles.review}>
          <MvSkeleton width={w(56)} height={w(56)} borderRadius={8} />
          <div className={styles.lines}>
            <MvSkeleton width={FULL} height={14} />
            <MvSkeleton width="72%" height={14} />
          </div>
        </div>
      </div>
      <div className={styles.card}>
        <MvSkeleton width="30%" height={18} />
        {[1, 2, 3, 4, 5].map((line) => (
          <MvSkeleton key={line} width={FULL} height={14} />
        ))}
        <MvSkeleton width="42%" height={14} />
      </div>
    </div>
  );
}
