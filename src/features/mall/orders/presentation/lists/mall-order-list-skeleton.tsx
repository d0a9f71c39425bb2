/*
 * Draws four placeholder cards, each with a picture, three bars for the words and two buttons,
 * until the first orders arrive. The stylesheet is that of the real card, so a change to its
 * classes changes both. Screen readers pass over it, as there is nothing in it to read.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { w } from '@/uikit/foundation/design-units';
import styles from './mall-order-card.module.css';

/** Stands where the first cards will. */
export function MallOrderListSkeleton() {
  return (
    <div aria-hidden="true">
      {[0, 1, 2, 3].map((card) => (
        <div key={card} className={styles.card}>
          <div className={styles.body}>
            <div className={styles.line}>
              <MvSkeleton width={w(80)} height={w(80)} borderRadius={8} />
              <div className={styles.words}>
                <MvSkeleton width={Number.POSITIVE_INFINITY} height={16} />
                <MvSkeleton width="60%" height={12} />
                <MvSkeleton width="35%" height={16} />
              </div>
            </div>
          </div>
          <div className={styles.acts}>
            <MvSkeleton width={72} height={28} borderRadius={14} />
            <MvSkeleton width={72} height={28} borderRadius={14} />
          </div>
        </div>
      ))}
    </div>
  );
}
