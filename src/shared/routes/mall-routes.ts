/*
 * Declares the shop's locations, from browsing through cart, order and invoice to refunds.
 * Identifiers go in the path or the query, while whole records travel beside the location as
 * `extra`. Those records are typed through `Passed`, which gives `unknown` until a feature
 * declares the name.
 */
import { query, queryFlag, segment } from '@/router/route-fields';
import { beside, typedRoute } from '@/router/typed-route';
import type { Passed } from './passed-records';
import { queryId } from './route-fields';

export const MallShopHomeRoute = typedRoute('/mall_shop');
export const MallProductDetailRoute = typedRoute('/mall_shop/product/:productId', { productId: segment() });
/**
 * The product is a part of the path, the station an optional query of 1 to 19 digits:
 * `station-id=42` gives the text "42", `station-id=4a` gives null.
 */
export const MallProductReviewsRoute = typedRoute('/mall_shop/product/:productId/reviews', {
  productId: segment(),
  stationId: queryId('station-id'),
});
export const MallProductCollectionRoute = typedRoute('/mall_shop/product-collection');
export const MallFootprintsRoute = typedRoute('/mall_shop/footprints');

export const MallCartRoute = typedRoute('/mall_shop/cart');
/** Beside it goes what `openCheckout` answers. */
export const MallSubmitOrderRoute = typedRoute('/mall_shop/submit-order', {}, { extra: beside<string>() });
/**
 * Two separate flags, so the types also let a caller set both or neither.
 */
export const MallAddressesRoute = typedRoute('/mall_shop/addresses', {
  selectForCheckout: queryFlag('select-for-checkout'),
  selectForBuyNowSheet: queryFlag('select-for-buy-now-sheet'),
});
/** Without `addrId` it makes a new address. */
export const MallEditAddressRoute = typedRoute('/mall_shop/edit-address', { addrId: queryId('addr-id') });
/** Closes with the edited draft. */
export const MallInvoiceEditRoute = typedRoute(
  '/mall_shop/invoice-edit',
  { shopId: query('shop-id'), stationId: { ...queryId('station-id'), strict: true } },
  {
    extra: beside<Passed<'MallOrderInvoiceDraft'>>(),
    result: beside<Passed<'MallOrderInvoiceDraft'>>(),
  },
);

export const MallOrdersRoute = typedRoute('/mall_shop/orders');
/**
 * The id in the path names the order; the summary only travels beside it and is no part of the
 * path.
 */
export const MallOrderDetailRoute = typedRoute(
  '/mall_shop/orders/:orderId',
  { orderId: segment() },
  { extra: beside<Passed<'MallOrderSummary'>>() },
);
export const MallOrderLogisticsRoute = typedRoute(
  '/mall_shop/order-logistics',
  {},
  { extra: beside<Passed<'MallOrderLogisticsRouteExtra'>>() },
);

/**
 * Shared by the three invoice pages, whose paths must therefore all contain `:orderId`.
 */
const ofOrder = { orderId: segment() };
export const MallOrderInvoiceApplyRoute = typedRoute('/mall_shop/invoice-apply/:orderId', ofOrder);
export const MallOrderInvoiceConfirmRoute = typedRoute('/mall_shop/invoice-confirm/:orderId', ofOrder, {
  extra: beside<Passed<'MallOrderInvoiceRouteExtra'>>(),
});
export const MallOrderInvoiceDetailRoute = typedRoute('/mall_shop/invoice-detail/:orderId', ofOrder);

/**
 * One options object for the three pages of a refund application, so that the same record type can
 * be handed from one to the next.
 */
const refund = { extra: beside<Passed<'MallRefundApplyRouteExtra'>>() };
export const MallApplyRefundRoute = typedRoute('/mall_shop/apply-refund', {}, refund);
export const MallSelectRefundProductRoute = typedRoute('/mall_shop/select-refund-product', {}, refund);
export const MallChooseRefundWayRoute = typedRoute('/mall_shop/choose-refund-way', {}, refund);
export const MallAfterSalesRoute = typedRoute('/mall_shop/after-sales');
export const MallRefundDetailRoute = typedRoute('/mall_shop/details-of-refund/:refundId', {
  refundId: segment(),
});
/**
 * Keyed by `refundSn`, not by the `refundId` of the detail page; both are texts, so the compiler
 * does not notice when their values are swapped.
 */
export const MallRefundReturnLogisticsRoute = typedRoute('/mall_shop/refund-return-logistics/:refundSn', {
  refundSn: segment(),
});
export const MallRefundShippingDetailRoute = typedRoute(
  '/mall_shop/refund-shipping-detail',
  {},
  { extra: beside<Passed<'MallRefundSummary'>>() },
);
