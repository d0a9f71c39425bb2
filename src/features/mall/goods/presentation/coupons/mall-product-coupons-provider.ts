import { provideAsyncFamily } from '@/core/state/provider';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import { mallProductDetailProvider } from '../product/mall-product-detail-provider';

/** The coupons that a product can be bought with, and which of them the user has. None where they can't be had. */
export const mallProductCouponsProvider = provideAsyncFamily(
  'mallProductCouponsProvider',
  async (ref, prodId: string) => {
    const { shopId } = await ref.container.future(mallProductDetailProvider(prodId));
    return ref.handle(goodsRepositoryProvider).loadProductCouponsForProd(prodId, shopId);
  },
  { of: 'account' },
);
