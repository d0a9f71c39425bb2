/*
 * Draws one product of an order as a card, with picture, name, price and quantity. What follows
 * beneath depends on the caller: an `action` adds a button, and an `order` adds the freight and
 * the remark. The button stands outside the tap surface, so pressing it does not also open the
 * product.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { pictureInWidth } from '@/shared/pictures/card-cover';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallOrderDetail, MallOrderDetailLine } from '../../../shop/domain/order';
import cards from '../../../shop/presentation/mall-card.module.css';
import { MallTextInfoRow } from '../../../shop/presentation/mall-price-rows';
import { MallOrderActionButton } from '../acts/mall-order-action-button';
import { MallOrderRemarkDisplayRow } from './mall-order-remark-display-row';
import styles from './order-cards.module.css';

export interface MallOrderPaymentCommodityCardProps {
  /**
   * Just the fields that are drawn, so a caller can pass a smaller object than a full order line.
   */
  readonly line: Pick<
    MallOrderDetailLine,
    'prodId' | 'pic' | 'prodName' | 'price' | 'properties' | 'prodCount' | 'deliveryAmount'
  >;
  /** Whose remark and freight stand beneath it. */
  readonly order?: MallOrderDetail | undefined;
  /** Stands in the place of the variant and the number. */
  readonly quantity?: string;
  /**
   * Null or left out, there is no button. Otherwise it is spread into `MallOrderActionButton`, so
   * its fields must keep the names of that button's props.
   */
  readonly action?: { readonly label: string; readonly act: () => Promise<unknown> } | null;
}

/** 红色 / XL; nothing stays nothing. */
export const formatPropertiesForDisplay = (properties: string) => properties.replaceAll(';', ' / ');

/** One thing that was bought. A tap opens the product. */
export function MallOrderPaymentCommodityCard({
  line,
  order,
  quantity = `${formatPropertiesForDisplay(line.properties)} ×${line.prodCount}`.trim(),
  action = null,
}: MallOrderPaymentCommodityCardProps) {
  // By here `quantity` has its text: 'Red;XL' and a count of 2 give 'Red / XL ×2', and without
  // properties the trim leaves '×2'.
  const screen = useScreen();
  // A blank id gives no tap handler, as there would be no product to open.
  const productId = line.prodId.trim();
  // The amount is for one piece: 2.5 for each of 3 pieces makes 7.5. Null means unknown and leaves
  // out the row, whereas 0 is an answer and reads "Free shipping", as does any sum up to 0.009.
  const freight = line.deliveryAmount === null ? null : line.deliveryAmount * line.prodCount;
  return (
    <section className={cards.card}>
      <MvTapSurface
        className={styles.line}
        onTap={productId ? () => void AppRouteFacade.pushMallProductDetail(screen, productId) : undefined}
      >
        <div className={styles.picture}>
          {line.pic && <MvNetImage url={pictureInWidth(line.pic, PICTURE_PX)} width="100%" height="100%" />}
        </div>
        <div className={styles.column}>
          <div className={styles.spread}>
            <span className={styles.name}>{line.prodName}</span>
            <MvPrice price={line.price} style={PRICE} />
          </div>
          <span className={styles.quantity}>{quantity}</span>
        </div>
      </MvTapSurface>
      {action && (
        <div className={styles.act}>
          <MallOrderActionButton {...action} />
        </div>
      )}
      {order && freight !== null && (
        <MallTextInfoRow
          label={pick('运费', 'Shipping')}
          value={freight > 0.009 ? <MvPrice price={freight} style={PRICE} /> : pick('包邮', 'Free shipping')}
        />
      )}
      {order && <MallOrderRemarkDisplayRow remark={order.remarks} />}
    </section>
  );
}

/**
 * Goes into the address of the picture and not into its size on the screen, where the image fills
 * its box.
 */
const PICTURE_PX = 88;
const PRICE = { ...mvText.bodyMedium, color: 'inherit' };
