/*
 * Draws three placeholder cards with a round portrait, lines of text and a row of pictures. They
 * are hidden from screen readers, and `isLate` merely adds a style class, so the cards are in the
 * page from the start either way.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { r, w } from '@/uikit/foundation/design-units';
import styles from './review-skeletons.module.css';

/** The shape of some reviews, until they have come. `isLate`: only if that takes longer than one notices. */
export function ReviewSkeletons({ isLate = false }: { readonly isLate?: boolean }) {
  // The numbers 1, 3, 1 say how many pictures a card has. A single picture is drawn 200 wide and
  // 111 high, three are squares of 111.
  return (
    <div className={isLate ? `${styles.cards} ${styles.late}` : styles.cards} aria-hidden="true">
      {[1, 3, 1].map((pictures, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: They never change.
        <div key={at} className={styles.card}>
          <div className={styles.head}>
            <MvSkeleton width={w(36)} height={w(36)} shape="circle" />
            <div className={styles.lines}>
              <MvSkeleton width="36%" height={14} />
              <MvSkeleton width="24%" height={11} />
            </div>
          </div>
          <MvSkeleton width="30%" height={14} />
          <MvSkeleton width="42%" height={14} />
          <div className={styles.pictures}>
            {[1, 2, 3].slice(0, pictures).map((picture) => (
              <MvSkeleton
                key={picture}
                width={w(pictures === 1 ? 200 : 111)}
                height={w(111)}
                borderRadius={r(8)}
              />
            ))}
          </div>
        </div>
      ))}
    </div>
  );
}
