// @vitest-environment happy-dom

import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { NetworkException } from '@/core/network/network-exception';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { EntryContext } from '@/router/use-screen';
import { anna } from '@/shared/account/open-test-account';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { authControllerProvider } from '@/shared/ports/auth';
import { MallCartRoute } from '@/shared/routes/mall-routes';
import { mountInTest } from '@/uikit/mount-in-test';
import { goodsRepositoryProvider } from '../../goods/data/goods-repository';
import { emptyCart } from '../../shop/domain/cart';
import { readCartAgain } from '../data/cart';
import { cartRepositoryProvider } from '../data/cart-repository';
import { MallCartPage } from './mall-cart-page';

const clock = testClock();

it('a cart that couldn’t be read has nobody seen', async () => {
  const noteSeen = vi.fn();
  // Read at each call of loadShoppingCart, so one repository can fail first and answer later.
  let isCut = true;
  const loadShoppingCart = async () => {
    if (isCut) throw new NetworkException('No line');
    return emptyCart;
  };
  // Holds just what this test needs of the repository; the cast below lets it pass as a whole one.
  const cart = { noteSeen, loadShoppingCart, loadExpiryCartLines: async () => [] };
  // Somebody has to be signed in: a guest gets the empty cart without the repository being asked,
  // and the first reading wouldn't fail.
  const { stack, screen } = openTestStack(MallCartRoute.at({}), [
    override(cartRepositoryProvider, () => cart as never),
    override(goodsRepositoryProvider, () => ({ loadGuessYouLike: async () => [] }) as never),
    override(authControllerProvider, () => AsyncValue.data(anna) as never),
  ]);
  // The page gets the stack's own container, so the later readCartAgain() reaches the providers it
  // watches.
  mountInTest(
    <ContainerScope container={screen.container}>
      <EntryContext value={stack.view.top}>
        <MallCartPage />
      </EntryContext>
    </ContainerScope>,
  );
  // Lets the failed reading settle; checked any earlier, the expectation below would prove
  // nothing.
  await act(() => clock.pass(100));
  expect(noteSeen).not.toHaveBeenCalled();
  isCut = false;
  // Invalidates the cart, which is then read with the line restored.
  await act(async () => readCartAgain(screen.container));
  await act(() => clock.pass(100));
  // An empty cart counts as seen, too, once it has been read.
  expect(noteSeen).toHaveBeenCalled();
});
