import type { ScreenContext } from '@/router/screen-context';
import { readForAct } from '../../../shop/presentation/read-for-act';
import { collectProducts, mallCollectListProvider } from '../../data/favourites';

/**
 * Makes products favourites where some may be so already. Those are left alone: the service can only turn a favourite round,
 * and one that has to be turned back would be lost if the line fails between.
 */
export async function addFavourites(screen: ScreenContext, prodIds: readonly string[]): Promise<void> {
  const others = new Set(prodIds);
  for (const { prodId } of await readForAct(screen, mallCollectListProvider)) others.delete(prodId);
  await collectProducts(screen.container, [...others], true);
}
