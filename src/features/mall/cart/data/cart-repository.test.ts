/*
 * Checks two promises of the cart repository against a fake service: adding again after a lost
 * answer doesn't add a second piece, and a quantity never reaches the cart of a user who signed in
 * meanwhile. The first goes by the call number sent along with each change, the second by
 * switching the user in the middle of a call.
 */
import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { MallShopCartWithAmountDto } from '@/core/network/api/mall/mall-shop-cart-dto';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { cartRepositoryProvider } from './cart-repository';

it('whoever adds something again after a lost answer wants one piece, or one more once they have seen the cart', async () => {
  // Stands for a service that counts a call number once: the size of the set is the number of
  // pieces in the cart.
  const pieces = new Set<string>();
  let isCut = false;
  const shopCart: Partial<MallApi['shopCart']> = {
    async changeItem({ callNumber = '' }) {
      pieces.add(callNumber);
      // The number is noted before this throws, as the service has acted and only its answer is
      // lost.
      if (isCut) throw new NetworkException('The answer was lost');
      return null;
    },
  };
  const container = new Container({
    overrides: [override(mallApiProvider, () => ({ shopCart }) as MallApi)],
  });
  const cart = container.read(cartRepositoryProvider);
  const add = (isLost: boolean) => {
    isCut = isLost;
    return cart.addProductToCart({ prodId: '1', shopId: '2', skuId: '3', quantity: 1 }).catch(() => {});
  };
  await add(true);
  await add(false);
  // The second try carried the number of the lost one, so there is still one piece.
  expect(pieces.size).toBe(1);
  await add(true);
  cart.noteSeen();
  await add(false);
  // The next lost add has a new number, since the one before it had succeeded: two pieces. Seeing
  // the cart ends the retry, so the add after it gets a number of its own: three.
  expect(pieces.size).toBe(3);
});

it('a quantity goes into no other user’s cart, though it was looked up for it before', async () => {
  const changed: unknown[] = [];
  const line = { basketId: '1', prodCount: 1 };
  const shopCart: Partial<MallApi['shopCart']> = {
    async getInfo() {
      // Switches the user while the cart is being looked up, which is after the quantity was asked
      // for and before it could be sent.
      signIn({ ...anna, id: 'ben' });
      return MallShopCartWithAmountDto.fromJson({
        shopCarts: [{ shopCartItemDiscounts: [{ shopCartItems: [line] }] }],
      });
    },
    changeItem: async (change) => changed.push(change),
  };
  const { container, signIn } = openTestAccount(anna, [
    override(mallApiProvider, () => ({ shopCart }) as MallApi),
  ]);
  const setting = container.read(cartRepositoryProvider).setCartItemQuantity(line as never, 5);
  await expect(setting).rejects.toThrow(NetworkException);
  // The rejection alone wouldn't do: the change must not have gone out either.
  expect(changed).toEqual([]);
});
