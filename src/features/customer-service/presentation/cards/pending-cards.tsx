/*
 * Offers the product and the order that the chat was opened about until each is sent or closed.
 * PendingCards turns each into its JSON text, which is both the content of the message and the key
 * under which the card is marked as consumed. Close marks it at once, Send only after the chat has
 * taken the message. The mark changes the watched set, so PendingCards draws again without the
 * card.
 */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import {
  type CustomerServiceOrderCard,
  toPayloadJson,
} from '@/features/mall/orders/domain/order-card-payload';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvAccent, mvAccentGradient, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { consumedCardsProvider } from '../../domain/consumed-cards';
import { type CustomerServiceProductCard, productPayload } from '../../domain/message-cards';
import { customerServiceProvider } from '../chat/customer-service-notifier';
import { isTaken } from '../chat/is-taken';
import { CardPicture } from './card-picture';
import styles from './cards.module.css';
import own from './pending-cards.module.css';

/**
 * Null where there is nothing of that kind to offer; both may be given at once.
 */
export interface PendingCardsProps {
  readonly product: CustomerServiceProductCard | null;
  readonly order: CustomerServiceOrderCard | null;
}

/** What the chat was opened about: the user may show it to customer service, or put it away. */
export function PendingCards({ product, order }: PendingCardsProps) {
  const consumed = useWatch(consumedCardsProvider);
  // The text stands for the card's identity: the same product with another prodCount or price is
  // another text, and is offered again. Close and Send must get this very text, since a text built
  // in another way wouldn't be found in the set.
  const productJson = product && productPayload(product);
  const orderJson = order && toPayloadJson(order);
  const showsProduct = productJson !== null && !consumed.has(productJson);
  const showsOrder = orderJson !== null && !consumed.has(orderJson);
  // Without this an empty container would stay on the page after the last card is gone.
  if (!showsProduct && !showsOrder) return null;
  return (
    <div className={own.cards}>
      {showsProduct && product && <CustomerServicePendingProductCard card={product} payload={productJson} />}
      {showsOrder && order && <CustomerServicePendingOrderCard card={order} payload={orderJson} />}
    </div>
  );
}

/**
 * The price is that of one piece and isn't multiplied: 3 pieces at 12.5 read x3 and 12.5. The
 * variant isn't shown, though it is part of the payload and goes out with it. A price of 0 counts
 * as unknown and is left out.
 */
function CustomerServicePendingProductCard({
  card,
  payload,
}: {
  card: CustomerServiceProductCard;
  payload: string;
}) {
  const { prodName, pic, prodCount, price } = card;
  return (
    <div className={`${own.card} ${styles.row}`}>
      <CardPicture url={pic} />
      <div className={styles.words}>
        <span className={`${styles.name} ${styles.strong}`}>{prodName}</span>
        <div className={styles.line}>
          <span>x{prodCount}</span>
          {price > 0 && <MvPrice price={price} style={PRICE} />}
        </div>
      </div>
      <div className={own.foot}>
        <Close payload={payload} />
        <Send type="product" payload={payload} label={pick('发送商品', 'Send Product')} />
      </div>
    </div>
  );
}

/**
 * Close sits in the head here, beside the order number. The empty span in the foot takes the place
 * that Close has in the product's card, so that Send is the second child in both.
 */
function CustomerServicePendingOrderCard({
  card,
  payload,
}: {
  card: CustomerServiceOrderCard;
  payload: string;
}) {
  // The title may be missing, and then the order number stands in for it. Both prices are shown
  // only above 0, each by itself, so a card may have a total and no unit price.
  const { orderNumber, title, coverPic, totalCount, unitPrice, actualTotal } = card;
  return (
    <div className={own.card}>
      <div className={own.head}>
        <span className={styles.cut}>
          {pick('订单号：', 'Order No.: ')}
          {orderNumber}
        </span>
        <Close payload={payload} />
      </div>
      <div className={styles.row}>
        <CardPicture url={coverPic} />
        <div className={styles.words}>
          <span className={`${styles.name} ${styles.strong}`}>{title || orderNumber}</span>
          <div className={styles.line}>
            <span>x{totalCount}</span>
            {unitPrice > 0 && <MvPrice price={unitPrice} style={UNIT} />}
          </div>
          {actualTotal > 0 && (
            <Total>
              <MvPrice price={actualTotal} style={PRICE} />
            </Total>
          )}
        </div>
        <div className={own.foot}>
          <span />
          <Send type="order" payload={payload} label={pick('发送订单', 'Send Order')} />
        </div>
      </div>
    </div>
  );
}

const Total = ({ children }: { readonly children: ReactNode }) => (
  <div className={styles.line}>
    <span>{pick('订单金额：', 'Total: ')}</span>
    {children}
  </div>
);

/**
 * Puts a card away without sending anything. It takes only the handle, as it adds to the set and
 * shows nothing from it; PendingCards does the watching.
 */
function Close({ payload }: { readonly payload: string }) {
  const consumed = useHandle(consumedCardsProvider);
  return (
    <MvTapSurface
      className={own.close}
      role="button"
      aria-label={pick('关闭', 'Close')}
      onTap={() => consumed.add(payload)}
    >
      <span className={own.disc}>
        <MvSvg icon={MvSvgIcon.close} size={14} color="#666666" />
      </span>
    </MvTapSurface>
  );
}

/**
 * The type and the payload must belong together: the type decides which bubble, and so which
 * reader, the text is given to in the conversation.
 */
interface SendProps {
  readonly type: 'product' | 'order';
  readonly payload: string;
  readonly label: string;
}

function Send({ type, payload, label }: SendProps) {
  const screen = useScreen();
  const chat = useHandle(customerServiceProvider);
  const consumed = useHandle(consumedCardsProvider);
  // The order matters: the card is consumed only once sendCard has ended and isTaken accepts its
  // result, so a card that wasn't taken stays on offer for another try. Consuming it first would
  // remove this button, and its loading state, in the middle of the sending.
  const [isSending, send] = useOneAtATime(async () => {
    if (isTaken(screen, await chat.sendCard(type, payload))) consumed.add(payload);
  });
  return (
    <MvButton
      size="small"
      gradient={mvAccentGradient}
      loading={isSending}
      label={label}
      onPressed={() => void send()}
    />
  );
}

/**
 * UNIT is for the price of one piece in the order's card; PRICE, in the larger style, is for the
 * product's price and the order's total.
 */
const UNIT = { ...mvText.caption, color: mvAccent };
const PRICE = { ...mvText.bodyMedium, color: mvAccent };
