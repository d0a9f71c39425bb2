/*
 * Checks the order of products under each sort, and which suggestions a typed word brings.
 */
import { expect, test } from 'vitest';
import { inOrder, suggestionsFor } from './mall-search';

const products = [
  { id: 'a', price: 5 },
  { id: 'b', price: 2 },
  { id: 'c', price: 5 },
  { id: 'd', price: 1 },
];

// a and c both cost 5 and must keep their order both ways, so turning the cheap order round would
// not do for dear.
test.each([
  ['all', 'abcd'],
  ['sales', 'abcd'],
  ['cheap', 'dbac'],
  ['dear', 'acbd'],
] as const)('sorted by %s', (sort, order) => {
  expect(
    inOrder(products, sort)
      .map(({ id }) => id)
      .join(''),
  ).toBe(order);
});

test('suggests what many search for, each once, as it is written there', () => {
  const words = [
    { title: 'Tea', content: 'Green Tea' },
    { title: 'green', content: 'Green Tea' },
    { title: 'Tea cup', content: '' },
    { title: 'Socks', content: 'Socks' },
  ];
  expect(suggestionsFor(' TEA ', words)).toEqual(['Green Tea', 'Tea cup']);
  expect(suggestionsFor(' ', words)).toEqual([]);
});
