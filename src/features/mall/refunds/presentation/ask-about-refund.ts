/*
 * Turns a refund into the order card that customer service is opened with, the first line standing
 * for all the goods.
 */
import type { ScreenContext } from '@/router/screen-context';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { toPayloadJson } from '../../orders/domain/order-card-payload';
import type { MallRefundSummary } from '../../shop/domain/refund';
import { refundDisplayGoodsCount } from '../domain/refund-texts';

/** Opens the mall's customer service with the refund's order, where it has one. */
export async function askAboutRefund(screen: ScreenContext, refund: MallRefundSummary): Promise<void> {
  const orderNumber = refund.orderNumber.trim();
  // Undefined for a refund without lines; the price then becomes 0 and the picture and title stay
  // empty.
  const [first] = refund.items;
  const order =
    orderNumber &&
    toPayloadJson({
      orderNumber,
      actualTotal: refund.orderAmount,
      totalCount: refundDisplayGoodsCount(refund),
      unitPrice: first?.price ?? 0,
      coverPic: first?.pic ?? '',
      title: first?.prodName ?? '',
    });
  // A blank order number makes order an empty string, and the chat opens without a card.
  await AppRouteFacade.pushMallCustomerService(screen, order ? { order } : {});
}
