/** The pages of an order that has been paid: waiting for the shop, on its way, there. */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { GuessYouLikeSliver } from '../../../goods/presentation/guess-you-like/guess-you-like-sliver';
import type { MallOrderDetail } from '../../../shop/domain/order';
import { mallOrderDeliveryPackagesProvider } from '../../data/mall-order-detail-provider';
import { buyAgain } from '../acts/buy-again';
import { MallOrderActionButton } from '../acts/mall-order-action-button';
import { nothingYet } from '../acts/nothing-yet';
import { confirmReceiptAndGoReview, deleteOrder, openLogistics } from '../acts/order-acts';
import { MallOrderDeliveryCard } from './mall-order-delivery-card';
import { MallOrderPaymentPriceDetailCard } from './mall-order-payment-price-detail-card';
import { OrderFrame } from './order-frame';
import { leaveOrder, OrderLines, shownAddress, WholeOrderRefund } from './order-parts';

export interface OrderPageProps {
  readonly orderNumber: string;
}

/**
 * For an order that is paid but not sent. The refund of the whole order draws nothing where it
 * can't be had, so the bar may hold just the one button. The delivery card gets no tap here,
 * unlike on the page for parcels on their way.
 */
export function MallOrderPendingShipmentPage({ orderNumber }: OrderPageProps) {
  const screen = useScreen();
  return (
    <OrderFrame
      orderNumber={orderNumber}
      title={pick('待发货', 'Pending Shipment')}
      acts={(order) => (
        <>
          <WholeOrderRefund order={order} />
          <MallOrderActionButton
            wide
            label={pick('再买一单', 'Buy Again')}
            act={() => buyAgain(screen, orderNumber)}
          />
        </>
      )}
    >
      {(order) => (
        <>
          <Delivery order={order} />
          <OrderLines order={order} detailed refundable />
          <MallOrderPaymentPriceDetailCard order={order} />
          <GuessYouLikeSliver />
        </>
      )}
    </OrderFrame>
  );
}

/**
 * Serves both status 3 and status 4 of `OrderPage`. Logistics can be reached in two ways, by the
 * button and by a tap on the delivery card, and both go through `openLogistics`.
 */
export function MallOrderPendingReceiptPage({ orderNumber }: OrderPageProps) {
  const screen = useScreen();
  const confirm = async () => {
    // The page is left only when the receipt was confirmed; otherwise the buyer stays on it and
    // can try again.
    const isConfirmed = await confirmReceiptAndGoReview(screen, orderNumber);
    if (isConfirmed) leaveOrder(screen);
  };
  return (
    <OrderFrame
      orderNumber={orderNumber}
      title={pick('待收货', 'Pending Receipt')}
      acts={(order) => (
        <>
          <WholeOrderRefund order={order} />
          <MallOrderActionButton
            wide
            label={pick('查看物流', 'View Logistics')}
            act={() => openLogistics(screen, orderNumber)}
          />
          <MallOrderActionButton
            wide
            look="primary"
            label={pick('确认收货', 'Confirm Receipt')}
            act={confirm}
          />
        </>
      )}
    >
      {(order) => (
        <>
          <Delivery order={order} onTap={() => void openLogistics(screen, orderNumber)} />
          <OrderLines order={order} detailed refundable />
          <MallOrderPaymentPriceDetailCard order={order} />
          <GuessYouLikeSliver />
        </>
      )}
    </OrderFrame>
  );
}

/**
 * For an order that is done. It has no delivery card, and its lines aren't `detailed`, so they
 * come without freight and remark but keep the way to their refund.
 */
export function MallOrderTransactionCompleted({ orderNumber }: OrderPageProps) {
  const screen = useScreen();
  const remove = async () => {
    // Closes only after `deleteOrder` says that it went through; until then the order stays in
    // view.
    if (await deleteOrder(screen, orderNumber)) screen.close();
  };
  // Buying again leads to the product of the first line here, whereas the page before shipment
  // calls `buyAgain` with the order number. Of an order with three lines only the first product is
  // opened.
  const openProduct = async ({ orderItemDtos: [first] }: MallOrderDetail) => {
    // An order may come without lines; then there is no product to open and `nothingYet` answers
    // the tap instead.
    if (first) await AppRouteFacade.pushMallProductDetail(screen, first.prodId);
    else nothingYet(screen);
  };
  return (
    <OrderFrame
      orderNumber={orderNumber}
      title={pick('交易完成', 'Transaction Completed')}
      acts={(order) => (
        <>
          <MallOrderActionButton wide label={pick('删除', 'Delete')} act={remove} />
          <WholeOrderRefund order={order} />
          <MallOrderActionButton
            wide
            look="highlighted"
            label={pick('再买一单', 'Buy Again')}
            act={() => openProduct(order)}
          />
        </>
      )}
    >
      {(order) => (
        <>
          <OrderLines order={order} refundable />
          <MallOrderPaymentPriceDetailCard order={order} />
          <GuessYouLikeSliver />
        </>
      )}
    </OrderFrame>
  );
}

/**
 * Puts the delivery card together from the order and its parcels. `onTap` is left out altogether
 * when none is given, rather than passed along as undefined.
 */
function Delivery({ order, onTap }: { order: MallOrderDetail; onTap?: () => void }) {
  // The parcels are read apart from the order, so the card is drawn with a null parcel until they
  // arrive, and also when the list is empty. Of several parcels it shows the first.
  const parcels = useWatch(mallOrderDeliveryPackagesProvider(order.orderNumber), ({ data }) => data);
  return (
    <MallOrderDeliveryCard
      order={order}
      parcel={parcels?.[0] ?? null}
      address={shownAddress(order)}
      {...(onTap && { onTap })}
    />
  );
}
