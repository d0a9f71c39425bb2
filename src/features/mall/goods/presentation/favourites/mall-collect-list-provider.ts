import { provideAsync } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { goodsRepositoryProvider } from '../../data/goods-repository';

/** The products that the user keeps. */
export const mallCollectListProvider = provideAsync('mallCollectListProvider', async (ref) =>
  ref.watch(currentUserIdProvider) === null
    ? []
    : ref.handle(goodsRepositoryProvider).loadCollectedProducts(),
);
