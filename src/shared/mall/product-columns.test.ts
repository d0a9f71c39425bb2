/*
 * Checks which column each product lands in, by the ids left and right.
 */
import { expect, it } from 'vitest';
import { productColumns } from './product-columns';

const product = (id: number, title: string, soldCount = 0) => ({ id, title, soldCount });
const SHORT = 'x'.repeat(18);
/**
 * One character too long for a single line: the card counts 1.42 instead of 1.34, so both later
 * products go right.
 */
const LONG = 'x'.repeat(19);

it.each([
  ['ties go left', [product(1, SHORT), product(2, SHORT), product(3, SHORT)], [1, 3], [2]],
  ['a second line counts', [product(1, LONG), product(2, SHORT), product(3, SHORT)], [1], [2, 3]],
  ['so does what was sold', [product(1, SHORT, 5), product(2, SHORT), product(3, SHORT)], [1], [2, 3]],
])('%s', (_, products, left, right) => {
  const columns = productColumns(products, (card) => card);
  expect(columns.map((column) => column.map(({ id }) => id))).toEqual([left, right]);
});
