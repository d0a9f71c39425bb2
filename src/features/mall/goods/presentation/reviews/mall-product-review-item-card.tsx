/*
 * Draws one review as a card: the buyer and a like button, then the verdict, the words, the
 * pictures and the seller's reply, each of these four left out when it has nothing to show. The
 * review belongs to the parent; a like goes up through onLike, and its result shows once a changed
 * review comes in. The only state kept here is whether the variant and the words are opened, and
 * useOverflowing tells whether there is more to open.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { formatAbsoluteDateLabel } from '@/core/time/date-formats';
import { cardCover } from '@/shared/pictures/card-cover';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { useGallery } from '@/uikit/common/image-preview/use-gallery';
import { r, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './mall-product-review-item-card.module.css';
import type { ShownReview } from './product-reviews';
import { reviewerName } from './reviewer-name';
import { useOverflowing } from './use-overflowing';

interface MallProductReviewItemCardProps {
  readonly review: ShownReview;
  readonly onLike: (review: ShownReview) => void;
}

/** What one buyer says, and what the shop answers. */
export function MallProductReviewItemCard({ review, onLike }: MallProductReviewItemCardProps) {
  const { recTime, content, replyContent, replyTime } = review;
  // Blank addresses go before anything is counted, because the count decides whether the row is
  // drawn and how large its pictures are.
  const pictures = review.pics.filter((url) => url.trim());
  // Takes out every space, not just the outer ones: "Red / 500 ml" becomes "Red/500ml".
  const variant = (review.skuName ?? '').replaceAll(' ', '');
  // The verdict needs a variant or a score of 5, so a score of 3 without a variant shows none. The
  // words are keyed by their own text, so a changed text is mounted anew and starts closed.
  return (
    <article className={styles.card}>
      <header className={styles.header}>
        <MvAvatar url={review.pic} size={w(36)} />
        <div className={styles.who}>
          <div className={styles.name}>{reviewerName(review)}</div>
          {recTime && <div className={styles.time}>{formatAbsoluteDateLabel(recTime)}</div>}
        </div>
        <Like review={review} onLike={onLike} />
      </header>
      {(variant || review.score === 5) && <Verdict score={review.score} variant={variant} />}
      {content && <Words key={content} text={content} />}
      {pictures.length > 0 && <Pictures urls={pictures} />}
      {replyContent?.trim() && (
        <div className={styles.reply}>
          <div className={styles.replyHead}>
            <b>{pick('商家回复', 'Seller reply')}</b>
            {replyTime && <span>{replyTime}</span>}
          </div>
          {replyContent.trim()}
        </div>
      )}
    </article>
  );
}

function Like({ review, onLike }: MallProductReviewItemCardProps) {
  const { liked, likeCount, likePending = false } = review;
  // A review without an id can't be liked, and one whose like is under way can't be tapped again
  // until that is settled.
  const canLike = Boolean(review.prodCommId?.trim()) && !likePending;
  return (
    <MvTapSurface
      className={likePending ? `${styles.like} ${styles.pending}` : styles.like}
      role="button"
      aria-label={`${pick('点赞', 'Like')} ${likeCount}`}
      aria-pressed={liked}
      disabled={!canLike}
      onTap={() => onLike(review)}
    >
      <MvSvg
        icon={liked ? AppSvgIcon.dramaLike : AppSvgIcon.commentLikeDefault}
        size={sp(20)}
        color={liked ? mvAccent : '#757575'}
      />
      {likeCount}
    </MvTapSurface>
  );
}

/**
 * The words are functions so that pick runs on each render and not just once when the module
 * loads.
 */
const verdicts: Readonly<Record<number, { readonly words: () => string; readonly image: string }>> = {
  5: { words: () => pick('超赞', 'Excellent'), image: AppLocalImageEnum.mallReviewAwesome },
  4: { words: () => pick('满意', 'Satisfied'), image: AppLocalImageEnum.mallReviewSatisfied },
  3: { words: () => pick('一般', 'Average'), image: AppLocalImageEnum.mallReviewGeneral },
  2: { words: () => pick('不满意', 'Dissatisfied'), image: AppLocalImageEnum.mallReviewDissatisfied },
  1: {
    words: () => pick('很不满意', 'Very Dissatisfied'),
    image: AppLocalImageEnum.mallReviewVeryDissatisfied,
  },
};

/** What the buyer thinks in a word, and of which variant. */
function Verdict({ score, variant }: { readonly score: number; readonly variant: string }) {
  const [isOpen, setOpen] = useState(false);
  // The hook is told whether the line is closed, since only a text held to its limit can show that
  // it overflows. Without more to show, the row gets neither a tap handler nor an arrow.
  const [text, hasMore] = useOverflowing(!isOpen);
  // Undefined for a score without an entry, such as 0; the variant then stands alone.
  const verdict = verdicts[score];
  return (
    <MvTapSurface
      className={styles.verdict}
      aria-expanded={hasMore ? isOpen : undefined}
      onTap={hasMore ? () => setOpen(!isOpen) : undefined}
    >
      {verdict && (
        <span className={styles.score}>
          <MvLocalImage image={verdict.image} width={sp(18)} height={sp(18)} />
          {verdict.words()}
        </span>
      )}
      <div ref={text} className={isOpen ? styles.variant : `${styles.variant} ${styles.oneLine}`}>
        {variant}
      </div>
      {hasMore && (
        <span className={isOpen ? `${styles.arrow} ${styles.up}` : styles.arrow}>
          <MvSvg icon={AppSvgIcon.down} size={sp(20)} color="#757575" />
        </span>
      )}
    </MvTapSurface>
  );
}

function Words({ text }: { readonly text: string }) {
  const [isOpen, setOpen] = useState(false);
  // Works as in Verdict, but the closed text carries the class for three lines instead of one.
  const [box, hasMore] = useOverflowing(!isOpen);
  return (
    <MvTapSurface
      aria-expanded={hasMore ? isOpen : undefined}
      onTap={hasMore ? () => setOpen(!isOpen) : undefined}
    >
      <div ref={box} className={isOpen ? styles.words : `${styles.words} ${styles.threeLines}`}>
        {text}
      </div>
    </MvTapSurface>
  );
}

/**
 * Goes into the calc expressions below, so it must be a CSS length. In a container 316 px wide
 * with a gap of 8 px, two pictures are (316 - 8) / 2 = 154 wide each, and three are (316 - 16) / 3
 * = 100.
 */
const GAP = w(8);
/** As large as as many as there are find room beside each other. */
const sides = [
  `min(100cqw, ${w(200)}, calc(200 * var(--mv-h)))`,
  `calc((100cqw - ${GAP}) / 2)`,
  `calc((100cqw - 2 * ${GAP}) / 3)`,
];

function Pictures({ urls }: { readonly urls: readonly string[] }) {
  // The gallery gets the addresses as they are, while the small tiles draw what cardCover makes of
  // them.
  const gallery = useGallery(urls, r(8));
  // One picture takes entry 0, three take entry 2, and seven also take entry 2, so larger sets
  // keep the size for three. An empty list would find no entry; the card draws this only with at
  // least one picture.
  const side = sides[Math.min(urls.length, sides.length) - 1];
  return (
    <div className={styles.pictures}>
      {gallery.map(({ url, key, opener }) => (
        <div key={key} {...opener}>
          <MvNetImage url={cardCover(url)} width={side} height={side} borderRadius={r(8)} />
        </div>
      ))}
    </div>
  );
}
