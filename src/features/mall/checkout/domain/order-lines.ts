/** A confirmation as its page shows it: a card for each line. */
import type {
  MallOrderConfirmation,
  MallOrderConfirmLine,
  MallOrderConfirmShopGroup,
} from '../../shop/domain/confirmation';
import type { PlacedOrders } from '../../shop/domain/open-checkout';
import type { MallOrderSummary } from '../../shop/domain/order';

export interface OrderLineCard {
  readonly shop: MallOrderConfirmShopGroup;
  readonly line: MallOrderConfirmLine;
  /** What its parcel costs; null where another card of the shop says it. */
  readonly shipping: number | null;
}

export const orderLineCards = ({ shopGroups }: MallOrderConfirmation): readonly OrderLineCard[] =>
  shopGroups.flatMap((shop) => {
    const isByLine = shop.lines.some(({ deliveryAmount }) => deliveryAmount !== null);
    return shop.lines.map((line, at) => ({
      shop,
      line,
      shipping: isByLine
        ? line.deliveryAmount && line.deliveryAmount * line.quantity
        : at === 0
          ? shop.transFee
          : null,
    }));
  });

/** What can't be invoiced costs nothing, or is nothing that is sold. */
export const canHaveInvoice = ({ mold, shopGroups }: MallOrderConfirmation) =>
  mold !== NOTHING_SOLD && shopGroups.some(({ actualTotal }) => actualTotal > 0.009);

const NOTHING_SOLD = 3;

/** For the page of an order that was made just now. */
export function pendingOrderOf(confirmation: MallOrderConfirmation, orders: PlacedOrders): MallOrderSummary {
  const lines = confirmation.shopGroups.flatMap(({ lines }) => lines);
  return {
    orderNumber: orders.numbers,
    shopId: confirmation.shopGroups[0]?.shopId ?? '',
    status: 1,
    orderType: 0,
    refundStatus: 0,
    returnMoneySts: 0,
    deliveryCount: 0,
    productNums: lines.reduce((sum, { quantity }) => sum + quantity, 0),
    comboCount: 0,
    actualTotal: orders.amount,
    orderInvoiceId: '',
    endTime: orders.payBefore === null ? '' : new Date(orders.payBefore).toISOString(),
    orderItemDtos: lines.map((line) => ({
      prodId: line.prodId,
      prodName: line.prodName,
      pic: line.pic,
      properties: line.specText,
      skuName: '',
      prodCount: line.quantity,
      price: line.unitPrice,
      commSts: 0,
      returnMoneySts: 0,
    })),
  };
}
