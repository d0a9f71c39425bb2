import type { Container } from '@/core/state/container';
import { provideAsync, provideAsyncFamily } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { goodsRepositoryProvider } from './goods-repository';

const isGuest = (container: Container) => container.read(currentUserIdProvider) === null;

/** The products that the user keeps. */
export const mallCollectListProvider = provideAsync(
  'mallCollectListProvider',
  async ({ container }) =>
    isGuest(container) ? [] : container.read(goodsRepositoryProvider).loadCollectedProducts(),
  { of: 'account' },
);

/** Whether the user keeps the product as a favourite, as the service has it. Guests have none. */
export const mallProductCollectedProvider = provideAsyncFamily(
  'mallProductCollectedProvider',
  async ({ container }, prodId: string) =>
    !isGuest(container) &&
    ((await container.read(goodsRepositoryProvider).isProductCollected(prodId)) ?? false),
  { of: 'account' },
);

/** Makes products favourites, or none, for all who show that. */
export async function collectProducts(
  container: Container,
  prodIds: readonly string[],
  wanted: boolean,
): Promise<void> {
  try {
    await container.read(goodsRepositoryProvider).collectProducts(prodIds, wanted);
  } finally {
    for (const prodId of prodIds) container.invalidate(mallProductCollectedProvider(prodId));
    container.invalidate(mallCollectListProvider);
  }
}
