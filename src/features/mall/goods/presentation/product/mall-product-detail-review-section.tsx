/*
 * Draws a tappable card with the number of a product's reviews and a short tile for each preview
 * handed in. Nothing is loaded or sorted here: the total and the previews come as props, and the
 * previews keep their order. The whole card is one tap target, so the tiles have no handlers of
 * their own.
 */
import { pick } from '@/core/l10n/pick';
import type { MallProdCommRecordDto } from '@/core/network/api/mall/mall-prod-comm-dto';
import { formatAbsoluteDateLabel } from '@/core/time/date-formats';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { reviewerName } from '../reviews/reviewer-name';
import styles from './mall-product-detail-review-section.module.css';

/**
 * Both fields are picked from the page's own data type, so a change of their type there reaches
 * this card without an edit here.
 */
interface MallProductDetailReviewSectionProps
  extends Pick<MallProductDetailPageData, 'reviewTotal' | 'reviewPreviews'> {
  readonly onTap: () => void;
}

/** How many have reviewed the product, and what the last of them say. A tap leads to all. */
export function MallProductDetailReviewSection({
  reviewTotal,
  reviewPreviews,
  onTap,
}: MallProductDetailReviewSectionProps) {
  // A review without an id is keyed by its place in the list.
  return (
    <MvTapSurface className={styles.card} role="button" onTap={onTap}>
      <div className={styles.header}>
        {pick(`商品评价（${reviewTotal}）`, `Reviews (${reviewTotal})`)}
        <MvSvg icon={MvSvgIcon.rightArrow} size={14} color={mvColor.textTertiary} />
      </div>
      {reviewPreviews.map((review, at) => (
        <Tile key={review.prodCommId ?? at} review={review} />
      ))}
    </MvTapSurface>
  );
}

function Tile({ review }: { readonly review: MallProdCommRecordDto }) {
  // Only the first picture is drawn, and an empty list leaves the picture block out. Of 3 pictures
  // the first is shown with a 3 on it; a single one gets no number.
  const [picture] = review.pics;
  return (
    <div className={styles.tile}>
      <MvAvatar url={review.pic} size={w(32)} />
      <div className={styles.words}>
        <div className={styles.name}>{reviewerName(review)}</div>
        {review.recTime && <div className={styles.time}>{formatAbsoluteDateLabel(review.recTime)}</div>}
        <div className={styles.content}>{review.content}</div>
      </div>
      {picture && (
        <div className={styles.picture}>
          <MvNetImage url={cardCover(picture)} width={w(56)} height={w(56)} borderRadius={8} />
          {review.pics.length > 1 && <span className={styles.count}>{review.pics.length}</span>}
        </div>
      )}
    </div>
  );
}
