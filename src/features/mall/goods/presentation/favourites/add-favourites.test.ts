/*
 * Runs addFavourites on a test screen signed in as anna, with a repository that already lists
 * product 7 as a favourite, and checks which ids get as far as the repository's collectProducts.
 */
import { expect, it, vi } from 'vitest';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { anna } from '@/shared/account/open-test-account';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { authControllerProvider } from '@/shared/ports/auth';
import { MallFootprintsRoute } from '@/shared/routes/mall-routes';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import { addFavourites } from './add-favourites';

it('leaves alone what is a favourite already', async () => {
  const collectProducts = vi.fn(async () => {});
  const goods = { loadCollectedProducts: async () => [{ prodId: '7' }], collectProducts };
  const { screen } = openTestStack(MallFootprintsRoute.at({}), [
    override(goodsRepositoryProvider, () => goods as never),
    override(authControllerProvider, () => AsyncValue.data(anna) as never),
  ]);
  // 7 drops out because the loaded list has it, and the second 8 folds into the first, so a single
  // call with ['8'] is left.
  await addFavourites(screen, ['7', '8', '8']);
  expect(collectProducts).toHaveBeenCalledExactlyOnceWith(['8'], true);
});
