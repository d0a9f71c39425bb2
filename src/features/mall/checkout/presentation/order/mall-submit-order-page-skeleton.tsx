/*
 * Holds the place of the order page's cards until there is a price to show: one card with a
 * picture and bars of text, then one of five rows and one of two. It takes no data, so it looks
 * the same for any order.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import styles from './mall-submit-order-page-skeleton.module.css';

const ALL = Number.POSITIVE_INFINITY;

/** A thing that is bought, what it costs, and how it is paid. */
export function MallSubmitOrderPageSkeleton() {
  return (
    <>
      <div className={styles.card}>
        <div className={styles.product}>
          <MvSkeleton width={84} height={84} borderRadius={8} />
          <div className={styles.words}>
            <MvSkeleton width={ALL} height={16} />
            <MvSkeleton width="70%" height={14} />
            <MvSkeleton width={74} height={24} />
          </div>
        </div>
        <MvSkeleton width={ALL} height={42} />
      </div>
      <Rows count={5} />
      <Rows count={2} />
    </>
  );
}

/**
 * The right-hand bars grow by 7 a row so that they look like differing values: five rows give 55,
 * 62, 69, 76 and 83. The rows never move, so their index will do as key.
 */
function Rows({ count }: { count: number }) {
  return (
    <div className={styles.card}>
      {Array.from({ length: count }, (_, at) => at).map((at) => (
        <div key={at} className={styles.row}>
          <MvSkeleton width={86} height={14} />
          <MvSkeleton width={55 + 7 * at} height={14} />
        </div>
      ))}
    </div>
  );
}
