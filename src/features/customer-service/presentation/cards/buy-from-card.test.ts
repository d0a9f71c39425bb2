// @vitest-environment happy-dom

import { expect, it } from 'vitest';
import { override } from '@/core/state/container';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { readProductProvider } from '@/shared/ports/mall';
import { CustomerServiceProductCard } from '../../domain/message-cards';
import { buyFromCard } from './buy-from-card';

/**
 * The card below names no variant and the product selects none, so variantToBuy falls back to the
 * first choice, '9', which has one in stock.
 */
const product = { prodId: '7', shopId: '1', status: 1, skuChoices: [{ skuId: '9', stock: 1 }] };
const card = CustomerServiceProductCard.fromJson({ prodId: '7', prodName: 'cup' });

it('leads to the checkout, unless the user has gone on meanwhile', async () => {
  const read = async () => product as never;
  const { stack, screen } = openTestStack('/customer_service', [override(readProductProvider, () => read)]);
  // Not awaited yet: the push below happens while the product is still being read, so the screen
  // is no longer on top when buyFromCard looks.
  const gone = buyFromCard(screen, card);
  void stack.push('/mall_shop/product/7');
  await gone;
  expect(stack.location.text).toBe('/mall_shop/product/7');

  stack.pop();
  // Its promise lasts as long as the checkout is open, so the test polls the location instead of
  // awaiting it.
  void buyFromCard(screen, card);
  await expect.poll(() => stack.location.text).toBe('/mall_shop/submit-order');
});
