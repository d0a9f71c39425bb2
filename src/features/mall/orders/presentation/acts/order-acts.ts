/** What the buttons of an order do. Each ends when it is done. */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MallOrderDetailRoute, MallOrderLogisticsRoute } from '@/shared/routes/mall-routes';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { toOrderListSummary } from '../../../shop/domain/order';
import { readForAct } from '../../../shop/presentation/read-for-act';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';
import {
  mallOrderDeliveryPackagesProvider,
  mallOrderDetailProvider,
} from '../../data/mall-order-detail-provider';
import { shouldOpenOrderDetailForRefundChoices } from '../../domain/refund-entry';
import { MallOrderReviewPage } from '../review/mall-order-review-page';
import { confirmReceiptSheet } from './confirm-receipt-sheet';
import { MallRefundEntryFlow } from './mall-refund-entry-flow';
import { nothingYet } from './nothing-yet';

/**
 * The acts that need the whole order read it here, so a caller has to know no more than its
 * number.
 */
const readOrder = (screen: ScreenContext, orderNumber: string) =>
  readForAct(screen, mallOrderDetailProvider(orderNumber));

/** Answers whether the order was cancelled. */
export async function cancelOrder(screen: ScreenContext, orderNumber: string): Promise<boolean> {
  const isMeant = await MvDialog.show(screen, pick('确认', 'Confirm'), {
    variant: 'mallGradient',
    message: pick('确认取消订单?', 'Cancel this order?'),
    confirmText: pick('取消订单', 'Cancel order'),
    cancelText: pick('取消', 'Keep it'),
  });
  // The screen may have gone while the dialog was up. Then nothing is sent, and the answer is
  // false even if the user said yes.
  if (!isMeant || !screen.isShown) return false;
  // A failure here rejects the whole act, so true means that the call went through.
  await screen.container.read(mallOrderActionsProvider).cancelOrder(orderNumber);
  return true;
}

/** Answers whether the order was deleted. */
export async function deleteOrder(screen: ScreenContext, orderNumber: string): Promise<boolean> {
  const isMeant = await MvDialog.show(screen, pick('确认', 'Confirm'), {
    variant: 'mallGradient',
    message: pick('确认删除?', 'Confirm Delete?'),
    confirmText: pick('删除', 'Delete'),
    cancelText: pick('取消', 'Cancel'),
  });
  if (!isMeant || !screen.isShown) return false;
  const words = await screen.container.read(mallOrderActionsProvider).deleteOrder(orderNumber);
  // The order is deleted by now. A screen that has gone costs only the toast, and the answer stays
  // true.
  if (screen.isShown) MvToast.show(screen, words, { type: 'success' });
  return true;
}

/** To the order's own page, where there is something to choose from. */
export async function openRefund(screen: ScreenContext, orderNumber: string): Promise<void> {
  const order = await readOrder(screen, orderNumber);
  // Being shown isn't enough here: if the user opened another page during the read, a push now
  // would cover it.
  if (!screen.isOnTop) return;
  if (shouldOpenOrderDetailForRefundChoices(order))
    await screen.push(MallOrderDetailRoute.to({ orderId: order.orderNumber }, toOrderListSummary(order)));
  else await MallRefundEntryFlow.openFromOrderDetail(screen, order);
  // Both branches wait for the page they open, so this comes after whatever was done there. It
  // isn't awaited, and the act ends without it.
  if (screen.isShown) void screen.container.read(mallOrderActionsProvider).lookAgain(orderNumber);
}

/**
 * Opens the page of an order's parcels, or says that there are none. Parcels and order are read
 * side by side. Parcels that fail to load count as an empty list, while an order that fails to
 * load rejects the act, because the page needs it.
 */
export async function openLogistics(screen: ScreenContext, orderNumber: string): Promise<void> {
  const parcels = mallOrderDeliveryPackagesProvider(orderNumber);
  const [known, order] = await Promise.all([
    screen.container.future(parcels).catch(() => []),
    readOrder(screen, orderNumber),
  ]);
  // The shop may have sent them since, or they couldn't be had.
  const packages = known.length > 0 ? known : await screen.container.refresh(parcels).catch(() => []);
  // Checked after the second read, not between the two, since the user can leave during either.
  // With an empty first answer there are two waits before this line.
  if (!screen.isOnTop) return;
  if (packages.length === 0) nothingYet(screen);
  else await screen.push(MallOrderLogisticsRoute.to({}, { packages, order }));
}

/** Whoever has got their things is asked how they are. Answers whether they have. */
export async function confirmReceiptAndGoReview(
  screen: ScreenContext,
  orderNumber: string,
): Promise<boolean> {
  // Read before the sheet opens, because the sheet shows the picture of the first line. An order
  // without lines gives it ''.
  const order = await readOrder(screen, orderNumber);
  if (!screen.isOnTop) return false;
  const isHere = await confirmReceiptSheet(screen, order.orderItemDtos[0]?.pic ?? '');
  if (!isHere || !screen.isShown) return false;
  // Nothing is confirmed before this line: leaving the sheet, or a screen that has gone, ends the
  // act with false.
  await screen.container.read(mallOrderActionsProvider).confirmReceipt(orderNumber);
  // The receipt is confirmed whether or not the review page can open, so the answer is true either
  // way. The order handed on is the one read before the confirmation.
  if (screen.isOnTop) await MallOrderReviewPage.show(screen, order);
  return true;
}

/**
 * Goes to the review without touching the receipt, and opens nothing if another page came on top
 * during the read.
 */
export async function openReview(screen: ScreenContext, orderNumber: string): Promise<void> {
  const order = await readOrder(screen, orderNumber);
  if (screen.isOnTop) await MallOrderReviewPage.show(screen, order);
}

/**
 * Puts the lines of an order into the cart and tells how it went. It opens no page, so the screen
 * only has to be shown, not on top, for the closing toast.
 */
export async function addToCart(screen: ScreenContext, orderNumber: string): Promise<void> {
  const order = await readOrder(screen, orderNumber);
  // Without lines the cart isn't called at all.
  if (order.orderItemDtos.length === 0) return nothingYet(screen);
  const count = await screen.container.read(mallOrderActionsProvider).addOrderItemsToCart(order);
  if (!screen.isShown) return;
  // The count decides the toast: 0 is told as a failure, and 2 reads "Added to cart x2".
  if (count === 0)
    MvToast.show(screen, pick('商品详情加载失败', 'Failed to load product'), { type: 'error' });
  else MvToast.show(screen, `${pick('成功加入购物车', 'Added to cart')} x${count}`, { type: 'success' });
}
