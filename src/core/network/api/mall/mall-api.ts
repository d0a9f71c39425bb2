import { provide } from '../../../state/provider';
import { apiOf } from '../endpoint';
import { type MallAddressApi, mallAddressRows } from './mall-address-api';
import { type MallAreaApi, mallAreaRows } from './mall-area-api';
import { type MallBrowseLogApi, mallBrowseLogRows } from './mall-browse-log-api';
import { type MallCategoryApi, mallCategoryRows } from './mall-category-api';
import { type MallCollectionApi, mallCollectionRows } from './mall-collection-api';
import { type MallCouponApi, mallCouponRows } from './mall-coupon-api';
import { type MallDeliveryApi, mallDeliveryRows } from './mall-delivery-api';
import { type MallOrderApi, mallOrderRows } from './mall-order-api';
import { type MallOrderInvoiceApi, mallOrderInvoiceRows } from './mall-order-invoice-api';
import { type MallShopCartApi, mallShopCartRows } from './mall-shop-cart-api';
import { type ProdsApi, prodsRows } from './prods-api';

/** The whole shop, one client for each of its resources. */
export interface MallApi {
  readonly address: MallAddressApi;
  readonly area: MallAreaApi;
  readonly browseLog: MallBrowseLogApi;
  readonly category: MallCategoryApi;
  readonly collection: MallCollectionApi;
  readonly coupon: MallCouponApi;
  readonly delivery: MallDeliveryApi;
  readonly order: MallOrderApi;
  readonly orderInvoice: MallOrderInvoiceApi;
  readonly shopCart: MallShopCartApi;
  readonly prods: ProdsApi;
}

export const mallApiProvider = provide(
  'mallApiProvider',
  (ref): MallApi => ({
    address: apiOf(ref, mallAddressRows),
    area: apiOf(ref, mallAreaRows),
    browseLog: apiOf(ref, mallBrowseLogRows),
    category: apiOf(ref, mallCategoryRows),
    collection: apiOf(ref, mallCollectionRows),
    coupon: apiOf(ref, mallCouponRows),
    delivery: apiOf(ref, mallDeliveryRows),
    order: apiOf(ref, mallOrderRows),
    orderInvoice: apiOf(ref, mallOrderInvoiceRows),
    shopCart: apiOf(ref, mallShopCartRows),
    prods: apiOf(ref, prodsRows),
  }),
  { keep: 'app' },
);
