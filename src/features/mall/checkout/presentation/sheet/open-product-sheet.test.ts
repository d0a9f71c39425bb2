// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { goodsRepositoryProvider } from '../../../goods/data/goods-repository';
import { mallProductDetailProvider } from '../../../goods/presentation/product/mall-product-detail-provider';
import { openProductSheet } from './open-product-sheet';

const clock = testClock();

// The failed read is still there when the sheet is asked for. Opening it has to read again instead
// of answering with the old error.
it('reads a product anew that could not be read when its page wanted it', async () => {
  // Taken from the front, one for each read: the first fails, the second succeeds.
  const answers = [
    () => Promise.reject(new Error('offline')),
    () => Promise.resolve({ shopId: '', skuChoices: [] }),
  ];
  const goods = { loadProductDetailPage: () => answers.shift()?.() };
  const { screen } = openTestStack('/mall', [override(goodsRepositoryProvider, () => goods as never)]);
  const product = mallProductDetailProvider('7');
  // Plays the part of the page that is watching the product.
  screen.container.listen(product, () => {});
  await expect(screen.container.future(product)).rejects.toThrow('offline');

  await openProductSheet(screen, { prodId: '7', offers: 'both' });
  expect(screen.container.read(product).status).toBe('data');
});

it('one product at a time is bought, though two were tapped before either could be read', async () => {
  // Slow enough that both reads are under way before either ends.
  const loadProductDetailPage = async () => {
    await sleep(100);
    return { shopId: '1', skuChoices: [{ skuId: '1', stock: 9 }] } as never;
  };
  const { stack, screen } = openTestStack('/mall_shop/cart', [
    override(currentUserIdProvider, () => 'anna'),
    override(goodsRepositoryProvider, () => ({ loadProductDetailPage }) as never),
  ]);
  // Not awaited, because a call whose sheet has opened ends only when that sheet is closed.
  for (const prodId of ['tea', 'cup']) void openProductSheet(screen, { prodId, offers: 'buy' });
  // Twice the 100 ms of a read, so both calls have got as far as deciding whether to open. The
  // later one finds its screen covered and gives up.
  await clock.pass(200);
  expect(stack.view.entries.filter(({ kind }) => kind === 'overlay')).toHaveLength(1);
});
