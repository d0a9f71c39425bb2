import { provideAsyncFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { goodsRepositoryProvider } from '../../data/goods-repository';

/** Whether the user keeps the product as a favourite, as the service has it. Guests have none. */
export const mallProductCollectedProvider = provideAsyncFamily(
  'mallProductCollectedProvider',
  async (ref, prodId: string) => {
    if (ref.watch(currentUserIdProvider) === null) return false;
    return (await ref.handle(goodsRepositoryProvider).isProductCollected(prodId)) ?? false;
  },
);
