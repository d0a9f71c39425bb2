/*
 * Draws one product of a feed as a tappable card with its picture, title, price and the number
 * sold. The picture's frame begins as a square and then takes the ratio handed to the builder,
 * with `TALLEST` as the lower limit. The decimals are worked out from the price, so 12.5 gets one
 * and 12 gets none. A tap opens the detail page by the product's id.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { AdaptiveNetworkImageAspectRatio } from '@/shared/pictures/adaptive-network-image-aspect-ratio';
import { cardCover } from '@/shared/pictures/card-cover';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { sp } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { mallProductCardPriceDecimalDigits } from './mall-product-card-price-decimal-digits';
import styles from './shared-mall-product-card.module.css';

export interface MallProductCardData {
  readonly id: string;
  readonly imageUrl: string;
  readonly title: string;
  /** Stands in for an empty title. */
  readonly fallbackTitle?: string | null;
  /** In yuan. */
  readonly price: number;
  /**
   * Missing, null and zero all leave the sold text out, as `Number` makes NaN or 0 of them.
   */
  readonly soldCount?: number | null;
}

const PRICE = { fontSize: sp(18), fontWeight: 500, color: '#ff2741' };
/**
 * For the currency symbol and the decimals alike, so that the whole yuan stand out.
 */
const SMALL = { fontSize: sp(12), fontWeight: 500 };
/** The tallest picture that is shown whole. */
const TALLEST = 180 / 260;

/** A product in a feed. A tap opens it. */
export function SharedMallProductCard({ product }: { readonly product: MallProductCardData }) {
  const screen = useScreen();
  const { id, title, fallbackTitle, price, soldCount } = product;
  // Measured and drawn from the same address, so the ratio belongs to the picture that is shown.
  const cover = cardCover(product.imageUrl);
  return (
    <MvTapSurface className={styles.card} onTap={() => AppRouteFacade.pushMallProductDetail(screen, id)}>
      <AdaptiveNetworkImageAspectRatio
        imageUrl={cover}
        initialAspectRatio={1}
        minAspectRatio={TALLEST}
        builder={(aspectRatio) => (
          <div className={styles.picture} style={{ aspectRatio }}>
            {cover && <MvNetImage url={cover} width="100%" height="100%" ahead />}
          </div>
        )}
      />
      <div className={styles.body}>
        <div className={styles.title}>{title || fallbackTitle}</div>
        <div className={styles.line}>
          <MvPrice
            price={price}
            decimals={mallProductCardPriceDecimalDigits(price)}
            style={PRICE}
            symbolStyle={SMALL}
            decimalStyle={SMALL}
            exactStyles
          />
          {Number(soldCount) > 0 && (
            <span className={styles.sold}>{pick(`已售${soldCount}`, `Sold ${soldCount}`)}</span>
          )}
        </div>
      </div>
    </MvTapSurface>
  );
}
