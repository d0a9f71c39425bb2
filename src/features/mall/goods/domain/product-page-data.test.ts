/*
 * Runs raw product and review JSON through the DTOs and the page mapper, then checks the page data
 * that comes out. The cases cover the default variant, group prices, the list price, the gallery,
 * specs and review previews. Some go on into the product-choice functions, since those work on the
 * mapped data.
 */
import { expect, it } from 'vitest';
import { MallProdCommDataDto } from '@/core/network/api/mall/mall-prod-comm-dto';
import { MallProductDetailDto } from '@/core/network/api/mall/mall-product-detail-dto';
import { canPurchase, hasSpecMatrix, withSkuSelection } from './product-choice';
import { mapProductDetailPageData } from './product-page-data';

/**
 * Without reviews the mapper gets null instead of an empty DTO, which is how the last test comes
 * to a total of 0.
 */
const productOf = (detail: object, reviews: object | null = null) =>
  mapProductDetailPageData(
    reviews && MallProdCommDataDto.fromJson(reviews),
    MallProductDetailDto.fromJson({ prodId: '1', ...detail }),
  );
const sku = (skuId: string, price: number | null, stocks?: number, more = {}) => ({
  skuId,
  price,
  stocks,
  ...more,
});

// In the row with points both variants cost 9, and b, whose missing skuScore counts as 0, beats
// the 5 of a. The last row has the same variants without prodType 3, so the tie stays with the
// first.
it.each([
  ['the cheapest that is there', {}, [sku('a', 10, 0), sku('b', 12, 5), sku('c', 11, 0)], 'b'],
  ['the cheapest of all where none is there', {}, [sku('a', 10, 0), sku('b', 9, 0)], 'b'],
  ['of equal ones the first', {}, [sku('a', 10, 3), sku('b', 10, 3)], 'a'],
  ['one with a price', {}, [sku('a', null, 3), sku('b', 10, 3)], 'b'],
  [
    'with points, the one that takes fewer',
    { prodType: 3 },
    [sku('a', 9, 1, { skuScore: 5 }), sku('b', 9, 1)],
    'b',
  ],
  ['points don’t count elsewhere', {}, [sku('a', 9, 1, { skuScore: 5 }), sku('b', 9, 1)], 'a'],
])('chooses at first %s', (_, detail, skuList, chosen) =>
  expect(productOf({ ...detail, skuList }).selectedSkuId).toBe(chosen),
);

it('sells a group its own variants at their own price, and shows the plain one first', () => {
  const groupSkuList = [sku('g', 30, 2, { actPrice: 19, skuName: ' 红 ' })];
  const product = productOf({ prodType: 1, productActivity: { groupActivity: { groupSkuList } } });
  expect(product).toMatchObject({
    price: 30,
    selectedSkuLabel: '红',
    skuChoices: [{ price: 19, label: '红' }],
  });
  expect(withSkuSelection(product, 'g').price).toBe(19);
  // toBe asks for the very same object: an unknown variant must not even lead to a copy.
  expect(withSkuSelection(product, 'x')).toBe(product);
});

it.each([
  [20, 25, 25],
  [20, 20, null],
  [20, null, null],
])('for %i with a list price of %s strikes %s through', (price, oriPrice, listPrice) =>
  expect(productOf({ price, oriPrice }).listPrice).toBe(listPrice),
);

// In the second row imgs holds nothing but the film, so the main picture is added after it. In the
// first row there are pictures already and m.png stays out.
it.each([
  [{ imgs: 'a.jpg, v.mp4,, b.png', video: 'v.mp4', pic: 'm.png' }, ['v.mp4', 'a.jpg', 'b.png']],
  [{ imgs: 'v.mp4', video: 'v.mp4', pic: 'm.png' }, ['v.mp4', 'm.png']],
  [{ pic: 'm.png' }, ['m.png']],
  [{ video: ' v.mp4 ' }, ['v.mp4']],
  [{}, []],
])('shows of %j the gallery %j', (detail, gallery) => expect(productOf(detail).galleryUrls).toEqual(gallery));

it('reads variants from their properties where nothing else tells them', () => {
  // The piece without a name and the one without a colon stay in the label but give no spec value.
  const properties = ' 颜色:红;尺码:XL;:oops;gift ';
  const product = productOf({
    propertyMap: { 颜色: ['红'], 尺码: ['XL'] },
    skuList: [sku('a', 1, 1, { properties })],
  });
  expect(product.selectedSkuLabel).toBe('红/XL/:oops/gift');
  expect(product.skuChoices[0]?.specValues).toEqual({ 颜色: '红', 尺码: 'XL' });
  expect(hasSpecMatrix(product)).toBe(true);
});

// Once there are variants, totalStocks no longer counts: 9 in total with the single variant at 0
// can't be bought, 0 in total with b at 2 can.
it.each([
  [{ totalStocks: 1 }, true],
  [{ totalStocks: 0 }, false],
  [{ totalStocks: 1, status: 0 }, false],
  [{ totalStocks: 9, skuList: [sku('a', 1, 0)] }, false],
  [{ totalStocks: 0, skuList: [sku('a', 1, 0), sku('b', 1, 2)] }, true],
])('%j can be bought: %s', (detail, isFor) => expect(canPurchase(productOf(detail))).toBe(isFor));

it('previews the two newest reviews, however their times are written', () => {
  const times = [
    '2026/1/5 10:00',
    '1767571200',
    '2026-01-06 09:00:00',
    null,
    '1767830400000000',
    '2026-02-30x',
  ];
  // The position serves as the id, so '4' is the time in microseconds, which falls on 8 January
  // 2026, and '2' is the one of 6 January. The last text must count as unreadable, or it would
  // come first.
  const records = times.map((recTime, at) => ({ recTime, prodCommId: String(at) }));
  const { reviewPreviews, reviewTotal } = productOf({}, { number: 6, prodCommDtoPage: { records } });
  expect(reviewPreviews.map(({ prodCommId }) => prodCommId)).toEqual(['4', '2']);
  expect(reviewTotal).toBe(6);
  expect(productOf({}).reviewTotal).toBe(0);
});
