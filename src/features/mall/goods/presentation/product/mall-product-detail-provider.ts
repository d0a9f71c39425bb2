import { AsyncValue } from '@/core/state/async-value';
import { provideAsyncFamily } from '@/core/state/provider';
import { goodsRepositoryProvider } from '../../data/goods-repository';

/** A product, for its page and whatever opens over it: all of them share one reading. */
export const mallProductDetailProvider = provideAsyncFamily(
  'mallProductDetailProvider',
  (ref, prodId: string) =>
    ref.container
      .read(goodsRepositoryProvider)
      .loadProductDetailPage(prodId, (product) => ref.set(AsyncValue.data(product))),
);
