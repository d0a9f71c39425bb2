import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { goodsRepositoryProvider } from '../../goods/data/goods-repository';
import type { MallOrderDetail } from '../../shop/domain/order';
import { mallOrderActionsProvider } from './mall-order-actions';

it('what an order puts into the cart is there once, though the first answer was lost', async () => {
  const calls: [prodId: string, callNumber: string][] = [];
  const shopCart: Partial<MallApi['shopCart']> = {
    async changeItem({ prodId, callNumber = '' }) {
      calls.push([prodId, callNumber]);
      if (calls.length === 1) throw new NetworkException('The answer was lost');
      return null;
    },
  };
  const goods = {
    loadProductDetailPage: async (prodId: string) => ({
      shopId: '1',
      selectedSkuId: prodId,
      skuChoices: [{ skuId: prodId, stock: 9 }],
    }),
  };
  const container = new Container({
    overrides: [
      override(mallApiProvider, () => ({ shopCart }) as MallApi),
      override(goodsRepositoryProvider, () => goods as never),
    ],
  });
  const lines = ['tea', 'cup'].map((prodId) => ({ prodId, prodCount: 1 }));
  const order = { orderItemDtos: lines } as never as MallOrderDetail;
  const add = () => container.read(mallOrderActionsProvider).addOrderItemsToCart(order);
  expect([await add(), await add()]).toEqual([1, 2]);
  const numbersOf = (prodId: string) =>
    new Set(calls.filter(([id]) => id === prodId).map(([, number]) => number));
  expect(numbersOf('tea').size).toBe(1);
  expect(numbersOf('cup').size).toBe(2);
});
