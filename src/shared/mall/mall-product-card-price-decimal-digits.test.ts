/*
 * Checks the decimals by table; 0.999 rounds to 100 cents and so needs none.
 */
import { expect, it } from 'vitest';
import { mallProductCardPriceDecimalDigits } from './mall-product-card-price-decimal-digits';

it.each([
  [12, 0],
  [12.5, 1],
  [12.05, 2],
  [-12.34, 2],
  [0.999, 0],
])('%d yuan need %d decimals', (price, digits) => {
  expect(mallProductCardPriceDecimalDigits(price)).toBe(digits);
});
