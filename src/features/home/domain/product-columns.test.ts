/*
 * Checks into which column each product goes, by comparing ids.
 */
import { expect, it } from 'vitest';
import { productColumns } from './product-columns';

const product = (id: number, name: string, soldNum = 0) => ({ id, name, soldNum });
const SHORT = 'x'.repeat(18);
const LONG = 'x'.repeat(19);

// A short name counts 1.26 + 0.08 = 1.34. A second line or a sale makes it 1.42, so the third
// product goes right instead of left.
it.each([
  ['ties go left', [product(1, SHORT), product(2, SHORT), product(3, SHORT)], [1, 3], [2]],
  ['a second line counts', [product(1, LONG), product(2, SHORT), product(3, SHORT)], [1], [2, 3]],
  ['so does what was sold', [product(1, SHORT, 5), product(2, SHORT), product(3, SHORT)], [1], [2, 3]],
])('%s', (_, products, left, right) => {
  expect(productColumns(products).map((column) => column.map(({ id }) => id))).toEqual([left, right]);
});
