import { type PageRoute, pageRoute } from '@/router/page-route';
import { AuthRequiredMixin } from '@/shared/navigation/auth-required-mixin';
import { placeholder } from '@/shared/placeholder/placeholder';
import {
  MallAddressesRoute,
  MallAfterSalesRoute,
  MallApplyRefundRoute,
  MallCartRoute,
  MallChooseRefundWayRoute,
  MallEditAddressRoute,
  MallFootprintsRoute,
  MallInvoiceEditRoute,
  MallOrderDetailRoute,
  MallOrderInvoiceApplyRoute,
  MallOrderInvoiceConfirmRoute,
  MallOrderInvoiceDetailRoute,
  MallOrderLogisticsRoute,
  MallOrdersRoute,
  MallProductCollectionRoute,
  MallProductDetailRoute,
  MallProductReviewsRoute,
  MallRefundDetailRoute,
  MallRefundReturnLogisticsRoute,
  MallRefundShippingDetailRoute,
  MallSelectRefundProductRoute,
  MallShopHomeRoute,
  MallSubmitOrderRoute,
} from '@/shared/routes/mall-routes';

const orders = placeholder('我的订单', 'My orders');

export const routes: readonly PageRoute[] = [
  pageRoute(MallShopHomeRoute, orders, { redirect: () => MallOrdersRoute.at() }),
  pageRoute(MallProductDetailRoute, placeholder('商品详情', 'Product')),
  pageRoute(MallProductReviewsRoute, placeholder('商品评价', 'Reviews')),
  pageRoute(MallProductCollectionRoute, placeholder('我的收藏', 'Favourites')),
  pageRoute(MallFootprintsRoute, placeholder('我的足迹', 'Footprints')),

  pageRoute(MallCartRoute, placeholder('购物车', 'Cart')),
  pageRoute(MallSubmitOrderRoute, placeholder('确认订单', 'Confirm order')),
  pageRoute(MallAddressesRoute, placeholder('收货地址', 'Addresses')),
  pageRoute(MallEditAddressRoute, placeholder('编辑地址', 'Edit address')),
  pageRoute(MallInvoiceEditRoute, placeholder('发票信息', 'Invoice details')),

  pageRoute(MallOrdersRoute, orders),
  pageRoute(MallOrderDetailRoute, placeholder('订单详情', 'Order')),
  pageRoute(MallOrderLogisticsRoute, placeholder('物流信息', 'Delivery'), {
    redirect: (at) => AuthRequiredMixin.defaultRedirect(at) ?? (at.extra ? null : MallOrdersRoute.at()),
  }),
  pageRoute(MallOrderInvoiceApplyRoute, placeholder('申请开票', 'Ask for an invoice')),
  pageRoute(MallOrderInvoiceConfirmRoute, placeholder('确认开票', 'Confirm the invoice')),
  pageRoute(MallOrderInvoiceDetailRoute, placeholder('发票详情', 'Invoice')),

  pageRoute(MallAfterSalesRoute, placeholder('退款/售后', 'Refunds and returns')),
  pageRoute(MallApplyRefundRoute, placeholder('申请退款', 'Ask for a refund'), { needsExtra: true }),
  pageRoute(MallSelectRefundProductRoute, placeholder('选择退款商品', 'Choose products'), {
    needsExtra: true,
  }),
  pageRoute(MallChooseRefundWayRoute, placeholder('选择售后类型', 'Choose a way'), { needsExtra: true }),
  pageRoute(MallRefundDetailRoute, placeholder('退款详情', 'Refund')),
  pageRoute(MallRefundReturnLogisticsRoute, placeholder('填写退货物流', 'Return delivery')),
  pageRoute(MallRefundShippingDetailRoute, placeholder('退货物流', 'Return shipping'), {
    redirect: (at) => AuthRequiredMixin.defaultRedirect(at) ?? (at.extra ? null : MallAfterSalesRoute.at()),
  }),
];
