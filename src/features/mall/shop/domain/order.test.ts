/*
 * Pins down the fallbacks by which an order gets its count, line names, shop name and invoice
 * name, and the short form that lists use.
 */
import { expect, it } from 'vitest';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import {
  effectiveInvoiceHeaderName,
  resolveDisplayShopName,
  resolveOrderLineSkuName,
  toOrderListSummary,
  totalCountOf,
} from './order';

/**
 * Together four pieces, the count expected when the order itself gives none.
 */
const lines = [{ prodCount: 1 }, { prodCount: 3 }];

// `comboCount` goes before `productNums`, and a zero counts as not given: 0 and 5 make 5, while 0
// and 0 fall back to the lines, 1 + 3 = 4.
it.each([
  [{ comboCount: 2, productNums: 5 }, 2],
  [{ comboCount: 0, productNums: 5 }, 5],
  [{ comboCount: 0, productNums: 0 }, 4],
  [{}, 4],
])('an order with %j has %d pieces', (counts, pieces) => {
  expect(totalCountOf({ ...counts, orderItemDtos: lines })).toBe(pieces);
});

// A blank `skuName` gives way to the properties, whose semicolons become slashes.
it.each([
  [{ skuName: ' 红 L ', properties: '颜色:红' }, '红 L'],
  [{ skuName: ' ', properties: '颜色:红;尺码:L' }, '颜色:红 / 尺码:L'],
])('%j is called "%s"', (line, name) => {
  expect(resolveOrderLineSkuName(line)).toBe(name);
});

// Only way 3 takes the station's name, and a blank one falls back to the shop.
it.each([
  [3, '  ', '店'],
  [3, '站', '站'],
  [1, '站', '店'],
])('what is brought in way %d from "%s" comes from %s', (dvyType, stationName, name) => {
  expect(resolveDisplayShopName(MallOrderDetailDto.fromJson({ dvyType, stationName, shopName: '店' }))).toBe(
    name,
  );
});

// The invoice may stand in a list, in an object or on the order itself. A given name wins,
// trimmed; otherwise the header type picks the word.
it.each([
  [{ orderInvoiceList: [{ headerType: 1 }] }, '单位'],
  [{ headerType: 2 }, '个人'],
  [{ orderInvoice: { headerType: 1, headerName: ' 墨凡 ' } }, '墨凡'],
  [{}, ''],
])('an invoice in %j is for "%s"', (order, name) => {
  const names = { person: '个人', company: '单位' };
  expect(effectiveInvoiceHeaderName(MallOrderDetailDto.fromJson(order), names)).toBe(name);
});

// The amount arrives as text and leaves as a number, and `productNums` is filled from the line's
// count of 2.
it('an order as lists show it says what its lines are', () => {
  const orderItemDtos = [{ prodCount: 2, properties: '颜色:红', returnMoneySts: 1 }];
  const order = MallOrderDetailDto.fromJson({ orderNumber: '7', actualTotal: '12.50', orderItemDtos });
  expect(toOrderListSummary(order)).toMatchObject({
    orderNumber: '7',
    actualTotal: 12.5,
    productNums: 2,
    endTime: '',
    orderItemDtos: [{ skuName: '颜色:红', commSts: 0, returnMoneySts: 1 }],
  });
});
