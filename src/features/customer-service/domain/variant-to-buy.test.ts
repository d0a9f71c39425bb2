/*
 * Checks the order in which variantToBuy tries the card's id, its words and the page's own choice,
 * and how sold out variants give way.
 */
import { expect, test } from 'vitest';
import { variantToBuy } from './variant-to-buy';

const sku = (skuId: string, label: string, stock: number) => ({
  skuId,
  label,
  stock,
  price: 1,
  specValues: {},
  pic: '',
});
const red = sku('1', '红色/L', 2);
const blue = sku('2', '蓝色/L', 1);
const gone = sku('3', '绿色/L', 0);
/**
 * The sold out variant stands first, so an answer of '1' can't come from its place in the list
 * alone.
 */
const all = { skuChoices: [gone, red, blue], selectedSkuId: '2' };

// In the first row the id wins over words that mean '2'. In the fourth, '3' gives way to the first
// in stock, not to the selected '2'.
test.each([
  ['by its id', all, { skuId: '1', properties: '蓝色/L' }, '1'],
  ['in words, however they are parted', all, { skuId: '99', properties: '红色 ； L' }, '1'],
  ['neither, so that the page chooses', all, { skuId: null, properties: '' }, '2'],
  ['what is sold out', all, { skuId: '3', properties: '' }, '1'],
  [
    'anything, when all is sold out',
    { ...all, skuChoices: [gone] },
    { skuId: '3', properties: '' },
    undefined,
  ],
])('a card that names its variant %s', (_, product, card, expected) => {
  expect(variantToBuy(product, card)?.skuId).toBe(expected);
});
