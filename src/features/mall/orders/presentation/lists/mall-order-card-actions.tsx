/*
 * Turns the state of an order into the buttons on its card. `orderActs` names the buttons in the
 * row and `moreActs` the entries of the menu beside them; the names are then looked up in tables
 * that hold the label, the look and the handler. Handlers take the screen and the whole order, and
 * `byNumber` fits in those acts that need just the order number. A new act therefore needs a table
 * entry and no change to the component.
 */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import {
  MallOrderInvoiceApplyRoute,
  MallOrderInvoiceDetailRoute,
  MallProductReviewsRoute,
} from '@/shared/routes/mall-routes';
import { MvPopupMenuButton } from '@/uikit/common/popup-menu-button/mv-popup-menu-button';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import type { MallOrderSummary } from '../../../shop/domain/order';
import { isReviewedOrder, type MoreAct, moreActs, type OrderAct, orderActs } from '../../domain/order-state';
import { buyAgain } from '../acts/buy-again';
import { MallOrderActionButton, type MallOrderActionButtonProps } from '../acts/mall-order-action-button';
import {
  addToCart,
  cancelOrder,
  confirmReceiptAndGoReview,
  deleteOrder,
  openLogistics,
  openRefund,
  openReview,
} from '../acts/order-acts';
import styles from './mall-order-card.module.css';
import { openOrder } from './open-order';

/** What can be done with an order straight from its card. */
export function MallOrderCardActions({ order }: { order: MallOrderSummary }) {
  const screen = useScreen();
  const acts = orderActs(order);
  const more = moreActs(order);
  // Stands above the early return because React needs the same hooks in the same order on every
  // render.
  const [, runMore] = useOneAtATime((act: MoreAct) => moreHandlers[act](screen, order));
  // No buttons means no menu either, even if `more` has entries.
  if (acts.length === 0) return null;
  return (
    <div className={styles.acts}>
      {more.length > 0 && (
        <MvPopupMenuButton
          items={more.map((value) => ({ value, child: moreLabels[value](order) }))}
          onSelected={(act) => void runMore(act)}
        >
          {pick('更多', 'More')}
        </MvPopupMenuButton>
      )}
      {acts.map((name) => {
        const { label, look, act } = buttons[name];
        return (
          <MallOrderActionButton
            key={name}
            label={label()}
            look={look?.(order)}
            act={() => act(screen, order)}
          />
        );
      })}
    </div>
  );
}

/**
 * The one shape that both tables share, which lets a handler such as `openLogistics` serve the row
 * and the menu alike.
 */
type Act = (screen: ScreenContext, order: MallOrderSummary) => Promise<unknown>;

interface Button {
  readonly label: () => string;
  /**
   * Left out, the button gets `undefined` and `MallOrderActionButton` falls back on its own look.
   */
  readonly look?: (order: MallOrderSummary) => MallOrderActionButtonProps['look'];
  readonly act: Act;
}

/**
 * For an order numbered 'A1', `byNumber(cancelOrder)` calls `cancelOrder(screen, 'A1')`. It has to
 * stand above the tables, which call it while the module loads.
 */
const byNumber =
  (act: (screen: ScreenContext, orderNumber: string) => Promise<unknown>): Act =>
  (screen, { orderNumber }) =>
    act(screen, orderNumber);

/**
 * Being a `Record` over `OrderAct`, the table does not compile if an act has no entry. Labels are
 * functions so that the language is picked when the card is drawn, not when the module loads.
 */
const buttons: Readonly<Record<OrderAct, Button>> = {
  cancel: { label: () => pick('取消订单', 'Cancel'), act: byNumber(cancelOrder) },
  pay: {
    label: () => pick('立即付款', 'Pay Now'),
    look: () => 'primary',
    // The `void` lets the act settle at once. Awaited, it would last as long as `openOrder`, which
    // waits for its push and then reads the order again.
    act: async (screen, order) => void openOrder(screen, order),
  },
  refund: { label: () => pick('申请退款', 'Apply Refund'), act: byNumber(openRefund) },
  buyAgain: {
    label: () => pick('再买一单', 'Buy Again'),
    look: ({ status }) => (status === 2 ? 'highlighted' : 'plain'),
    act: byNumber(buyAgain),
  },
  track: { label: () => pick('查看物流', 'View Logistics'), act: byNumber(openLogistics) },
  confirmReceipt: {
    label: () => pick('确认收货', 'Confirm Receipt'),
    look: () => 'primary',
    act: byNumber(confirmReceiptAndGoReview),
  },
  delete: { label: () => pick('删除', 'Delete'), act: byNumber(deleteOrder) },
  review: { label: () => pick('评价', 'Review'), look: () => 'highlighted', act: byNumber(openReview) },
};

/**
 * An id of blanks counts as none. The menu label and its handler both ask here, so an order with '
 * ' reads "Apply for Invoice" and also leads to the application.
 */
const hasInvoice = ({ orderInvoiceId }: MallOrderSummary) => orderInvoiceId.trim() !== '';

const moreLabels: Readonly<Record<MoreAct, (order: MallOrderSummary) => ReactNode>> = {
  addCart: () => pick('加入购物车', 'Add to Cart'),
  viewLogistics: () => pick('查看物流', 'View Logistics'),
  viewReview: () => pick('查看评价', 'View Review'),
  invoiceDetail: (order) =>
    hasInvoice(order) ? pick('发票详情', 'Invoice Details') : pick('申请开票', 'Apply for Invoice'),
};

const moreHandlers: Readonly<Record<MoreAct, Act>> = {
  addCart: byNumber(addToCart),
  viewLogistics: byNumber(openLogistics),
  async viewReview(screen, order) {
    // The first line speaks for the whole order. An order without lines gives `undefined`, and
    // that, like a blank id, ends in the message below.
    const productId = order.orderItemDtos[0]?.prodId.trim();
    if (isReviewedOrder(order) && productId) await screen.push(MallProductReviewsRoute.to({ productId }));
    else MvToast.show(screen, pick('暂无可查看的评价', 'No review available yet'));
  },
  async invoiceDetail(screen, order) {
    const route = hasInvoice(order) ? MallOrderInvoiceDetailRoute : MallOrderInvoiceApplyRoute;
    // The route's `orderId` is filled with the order number.
    await screen.push(route.to({ orderId: order.orderNumber }));
  },
};
