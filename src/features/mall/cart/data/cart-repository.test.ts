import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { cartRepositoryProvider } from './cart-repository';

it('whoever adds something again after a lost answer wants one piece, or one more once they have seen the cart', async () => {
  const pieces = new Set<string>();
  let isCut = false;
  const shopCart: Partial<MallApi['shopCart']> = {
    async changeItem({ callNumber = '' }) {
      pieces.add(callNumber);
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
  expect(pieces.size).toBe(1);
  await add(true);
  cart.noteSeen();
  await add(false);
  expect(pieces.size).toBe(3);
});
