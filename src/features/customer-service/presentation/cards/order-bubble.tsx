/*
 * Draws an order message as a card that opens the order's page. The content is read once per text,
 * and a record with gaps still gives a card, which leaves out the lines it has no data for. The
 * prices are those in the message; nothing is looked up.
 */
import { useMemo } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvAccent, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { readOrderCard } from '../../domain/message-cards';
import { CardPicture } from './card-picture';
import styles from './cards.module.css';

/** An order in the conversation, which leads to its own page. */
export function CustomerServiceOrderBubble({ content }: { readonly content: string }) {
  const screen = useScreen();
  const card = useMemo(() => readOrderCard(content), [content]);
  // Goes through useOneAtATime so that quick taps don't stack the same page several times.
  const [, open] = useOneAtATime((orderNumber: string) =>
    AppRouteFacade.pushMallOrderDetail(screen, orderNumber),
  );
  // Null means only that the text is no JSON object; the message is then shown as it came. The
  // return stands below the hooks, which must run in the same order on every render.
  if (!card) return <div className={`${styles.card} ${styles.name}`}>{content}</div>;
  // A record of orderNumber '77' and price 9.9 gives totalCount 1 and actualTotal 0: the card
  // shows x1 and 9.9, uses '77' for the missing title and has no total. Without an orderNumber
  // there is no number line and no tap.
  const { orderNumber, title, coverPic, totalCount, unitPrice, actualTotal } = card;
  return (
    <MvTapSurface
      className={`${styles.card} ${styles.order}`}
      onTap={orderNumber ? () => void open(orderNumber) : undefined}
    >
      {orderNumber && (
        <span className={`${styles.cut} ${styles.number}`}>
          {pick('订单号：', 'Order No.: ')}
          {orderNumber}
        </span>
      )}
      <div className={styles.row}>
        <CardPicture url={coverPic} />
        <div className={styles.words}>
          <span className={styles.name}>{title || orderNumber}</span>
          <div className={styles.line}>
            <span>x{totalCount}</span>
            {unitPrice > 0 && <MvPrice price={unitPrice} style={UNIT} />}
          </div>
        </div>
      </div>
      {actualTotal > 0 && (
        <div className={styles.sum}>
          <span>{pick('订单金额：', 'Total: ')}</span>
          <MvPrice price={actualTotal} style={TOTAL} />
        </div>
      )}
    </MvTapSurface>
  );
}

/**
 * Read only when a bubble renders, by which time the whole module has run, so they may stand below
 * the component.
 */
const UNIT = { ...mvText.bodySmall, color: mvAccent };
const TOTAL = { ...mvText.h4, color: mvAccent };
