// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { goodsRepositoryProvider } from '../../../goods/data/goods-repository';
import { mallProductDetailProvider } from '../../../goods/presentation/product/mall-product-detail-provider';
import { openProductSheet } from './open-product-sheet';

it('reads a product anew that could not be read when its page wanted it', async () => {
  const answers = [
    () => Promise.reject(new Error('offline')),
    () => Promise.resolve({ shopId: '', skuChoices: [] }),
  ];
  const goods = { loadProductDetailPage: () => answers.shift()?.() };
  const { screen } = openTestStack('/mall', [override(goodsRepositoryProvider, () => goods as never)]);
  const product = mallProductDetailProvider('7');
  screen.container.listen(product, () => {});
  await expect(screen.container.future(product)).rejects.toThrow('offline');

  await openProductSheet(screen, { prodId: '7', offers: 'both' });
  expect(screen.container.read(product).status).toBe('data');
});
