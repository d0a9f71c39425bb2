/** What stands in the place of the home page's lists until there is something to show. */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { h, r, w } from '@/uikit/foundation/design-units';
import styles from './home-skeletons.module.css';

/**
 * For blocks without a measure of their own in design units, unlike the `w(72)` ones.
 */
const FULL = Number.POSITIVE_INFINITY;

export function HomeBannerSectionSkeleton() {
  return (
    <div className={styles.banner}>
      <MvSkeleton width={FULL} height={h(100)} borderRadius={r(8)} />
    </div>
  );
}

/**
 * The cards ask for a height of 100%, which comes to something only while the `live` class gives
 * their boxes one.
 */
export function HomeHotLivePreviewSectionSkeleton() {
  return (
    <div className={styles.preview}>
      <Header />
      <div className={styles.cards}>
        {[0, 1, 2, 3].map((card) => (
          <div key={card} className={styles.live}>
            <MvSkeleton width={FULL} height="100%" borderRadius={r(8)} />
          </div>
        ))}
      </div>
    </div>
  );
}

/**
 * Differs from the mall feed's skeleton by the header row and the outer class; the products are
 * the same.
 */
export function HomeMallPreviewSectionSkeleton() {
  return (
    <div className={styles.preview}>
      <Header />
      <Products />
    </div>
  );
}

/**
 * Six cards of the same kind as in the preview, which has four. The `grid` class is added to
 * `cards`, not put in its place.
 */
export function HomeLiveGridSkeleton() {
  return (
    <div className={`${styles.cards} ${styles.grid}`}>
      {[0, 1, 2, 3, 4, 5].map((card) => (
        <div key={card} className={styles.live}>
          <MvSkeleton width={FULL} height="100%" borderRadius={r(8)} />
        </div>
      ))}
    </div>
  );
}

export function HomeMallProductFeedSkeleton() {
  return (
    <div className={styles.feed}>
      <Products />
    </div>
  );
}

function Header() {
  return (
    <div className={styles.header}>
      <MvSkeleton width={w(72)} height={h(18)} borderRadius={r(8)} />
      <MvSkeleton width={w(40)} height={h(16)} borderRadius={r(8)} />
    </div>
  );
}

/**
 * Shared by the mall preview and the product feed, so another count or height here changes both.
 * The places serve as keys because the list is constant.
 */
function Products() {
  return (
    <div className={styles.cards}>
      {[0, 1, 2, 3].map((card) => (
        <div key={card} className={styles.product}>
          <MvSkeleton width={FULL} height={h(168)} borderRadius={r(8)} />
          <MvSkeleton width={FULL} height={h(14)} borderRadius={r(7)} />
          <MvSkeleton width={w(72)} height={h(14)} borderRadius={r(7)} />
        </div>
      ))}
    </div>
  );
}
