/*
 * Checks how the lines of an order get into the cart when an answer is lost or the account changes
 * halfway. `shop` replaces the cart service and the product lookup, so a test decides what happens
 * at each of the two steps that a line goes through.
 */
import { expect, it } from 'vitest';
import { type MallApi, mallApiProvider } from '@/core/network/api/mall/mall-api';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { goodsRepositoryProvider } from '../../goods/data/goods-repository';
import type { MallOrderDetail } from '../../shop/domain/order';
import { mallOrderActionsProvider } from './mall-order-actions';

/** `add` puts a tea and a cup into the cart. */
function shop(changeItem: MallApi['shopCart']['changeItem'], onLook = (_prodId: string) => {}) {
  // The variant is in stock and selected, which `addOrderItemsToCart` demands before it adds a
  // line.
  const goods = {
    async loadProductDetailPage(prodId: string) {
      onLook(prodId);
      return { shopId: '1', selectedSkuId: prodId, skuChoices: [{ skuId: prodId, stock: 9 }] };
    },
  };
  const { container, signIn } = openTestAccount(anna, [
    override(mallApiProvider, () => ({ shopCart: { changeItem } }) as MallApi),
    override(goodsRepositoryProvider, () => goods as never),
  ]);
  const lines = ['tea', 'cup'].map((prodId) => ({ prodId, prodCount: 1 }));
  const order = { orderItemDtos: lines } as never as MallOrderDetail;
  const add = () => container.read(mallOrderActionsProvider).addOrderItemsToCart(order);
  return { add, signIn };
}

it('what an order puts into the cart is there once, though the first answer was lost', async () => {
  const calls: [prodId: string, callNumber: string][] = [];
  const { add } = shop(async ({ prodId, callNumber = '' }) => {
    calls.push([prodId, callNumber]);
    if (calls.length === 1) throw new NetworkException('The answer was lost');
    return null;
  });
  // In the first run the tea fails and isn't counted, but the cup still goes in: 1. The second run
  // adds both: 2.
  expect([await add(), await add()]).toEqual([1, 2]);
  const numbersOf = (prodId: string) =>
    new Set(calls.filter(([id]) => id === prodId).map(([, number]) => number));
  // The tea's call had no answer, so it is repeated under the same number. The cup's was answered,
  // so adding it again is a new call with a number of its own.
  expect(numbersOf('tea').size).toBe(1);
  expect(numbersOf('cup').size).toBe(2);
});

it('an order puts nothing into the cart of who has signed in meanwhile', async () => {
  const added: string[] = [];
  const { add, signIn } = shop(
    async ({ prodId }) => added.push(prodId),
    (prodId) => prodId === 'cup' && signIn({ ...anna, id: 'ben' }),
  );
  // The account changes while the cup is being looked up, when the tea is already in the cart.
  expect(await add()).toBe(1);
  expect(added).toEqual(['tea']);
});
