import { expect, it } from 'vitest';
import type { MallProductDetailPageData } from '../../shop/domain/product';
import { isSpecInStock, skuOfSpecs } from './product-choice';

/** 红 M and 蓝 S are there; each of the others isn't, unless `more` says so. */
function shirt(...more: string[]) {
  const skuChoices = ['红 M', '蓝 S', '红 S', '蓝 M'].map((skuId, at) => {
    const [colour = '', size = ''] = skuId.split(' ');
    return { skuId, stock: at < 2 || more.includes(skuId) ? 3 : 0, specValues: { 颜色: colour, 尺码: size } };
  });
  const specDimensions = [
    { name: '颜色', values: ['红', '蓝'] },
    { name: '尺码', values: ['S', 'M'] },
  ];
  return { skuChoices, specDimensions } as unknown as MallProductDetailPageData;
}

it.each([
  [shirt(), { 颜色: '红', 尺码: 'M' }, true, '红 M'],
  [shirt(), { 颜色: '蓝', 尺码: 'M' }, false, null],
  [shirt(), { 颜色: '红', 尺码: 'S' }, false, null],
  [shirt('红 S'), { 颜色: '红', 尺码: 'S' }, true, '红 S'],
  // With nothing chosen yet a value may be there, but tells no variant.
  [shirt(), { 颜色: '蓝' }, true, null],
])('case %#', (product, chosen, isThere, skuId) => {
  expect(isSpecInStock(product, chosen)).toBe(isThere);
  expect(skuOfSpecs(product, chosen)?.skuId ?? null).toBe(skuId);
});
