/*
 * Draws an order as a card: a row for each line, the count and the sum, and beneath them the
 * actions. A tap on the body opens the order, while the actions stand outside the tap surface, so
 * pressing one does not open the order as well. The card is memoized and skips drawing as long as
 * it gets the same order object. It also hands the payment deadline of an unpaid order to
 * `useExpiry`.
 */
import { memo } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { pictureInWidth } from '@/shared/pictures/card-cover';
import { ListPicture } from '@/shared/pictures/list-picture';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  type MallOrderLine,
  type MallOrderSummary,
  payDeadlineOf,
  resolveOrderLineSkuName,
  totalCountOf,
} from '../../../shop/domain/order';
import { orderCardStatusText } from '../../domain/order-state';
import { useExpiry } from '../order/use-expiry';
import styles from './mall-order-card.module.css';
import { MallOrderCardActions } from './mall-order-card-actions';
import { openOrder } from './open-order';

/** One order in a list: what was bought, where it is, and what can be done next. */
export const MallOrderCard = memo(function MallOrderCard({ order }: { order: MallOrderSummary }) {
  const screen = useScreen();
  // Called before the early return, as hooks must be. A status other than 1 passes null, so there
  // is no deadline to watch.
  useExpiry(order.orderNumber, order.status === UNPAID ? payDeadlineOf(order) : null);
  // An order without lines draws nothing at all, not even its actions.
  if (order.orderItemDtos.length === 0) return null;
  const status = orderCardStatusText(order);
  const count = totalCountOf(order);
  return (
    <article className={styles.card}>
      <MvTapSurface className={styles.body} onTap={() => void openOrder(screen, order)}>
        {order.orderItemDtos.map((line, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: An order's lines stay as they are.
          <Line key={at} line={line} status={status} />
        ))}
        <div className={styles.total}>
          <span>{pick(`共${count}件`, `Total ${count} ${count === 1 ? 'item' : 'items'}`)}</span>
          <span>
            {pick('实付：', 'Total: ')}
            <MvPrice price={order.actualTotal} style={SUM} />
          </span>
        </div>
      </MvTapSurface>
      <MallOrderCardActions order={order} />
    </article>
  );
});

/**
 * The status is repeated on each line of the order. The split looks ahead and so keeps the
 * bracket: 'Shipped (1/2)' becomes 'Shipped ' and '(1/2)'. Without a bracket `more` is undefined
 * and the break is left out.
 */
function Line({ line, status }: { line: MallOrderLine; status: string }) {
  // What stands in brackets takes a line of its own before its words are broken.
  const [main, more] = status.split(/(?=\()/);
  return (
    <div className={styles.line}>
      <ListPicture
        className={styles.picture}
        url={line.pic && pictureInWidth(line.pic, PICTURE_PX)}
        instead={null}
      />
      <span className={styles.name}>{line.prodName}</span>
      <span className={styles.status}>
        {main}
        {more && (
          <>
            <wbr />
            <span>{more}</span>
          </>
        )}
      </span>
      <span className={styles.variant}>{resolveOrderLineSkuName(line)}</span>
      <div className={styles.price}>
        <MvPrice price={line.price} style={PRICE} />
        <span className={styles.variant}>x{line.prodCount}</span>
      </div>
    </div>
  );
}

/**
 * These constants are read while drawing, when the module has long been run, so they may stand
 * below the components.
 */
const UNPAID = 1;
const PICTURE_PX = 88;
/**
 * The colour comes after the spread to replace the one from the theme, which lets the stylesheet
 * decide. Built once, the object also stays the same between renders.
 */
const PRICE = { ...mvText.bodyMedium, color: 'inherit' };
const SUM = { ...mvText.h4, color: 'inherit' };
