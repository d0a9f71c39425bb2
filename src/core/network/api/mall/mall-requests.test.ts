/*
 * Checks which requests the mall API sends: each pair holds a call and the line expected for it,
 * made of the method, the path with its query and the body, if there is one. The container is
 * shared by all cases, and so is the list of requests that the last test looks into.
 */
import { expect, it } from 'vitest';
import { container, ID, requests, testRequests } from '../test-requests';
import { mallApiProvider } from './mall-api';

const mall = container.read(mallApiProvider);
const search = { current: 1, keyword: '裙' };
/**
 * The part that both searches have in common. What the second one adds comes after it, so the
 * order of the parameters in searchProductPage matters here.
 */
const searched =
  '/search/page?current=1&size=20&keyword=裙&orderBy=0&isAllProdType=true&isActive=1&needActivity=1';

// What is undefined is left out, but false and 0 are sent: hasStock=false appears, whereas '1e5'
// is no price and maxPrice is missing. Identifiers are texts in the code and bare numbers in the
// body: ' 12 ' goes out as 12, while 's1' can't and stays a quoted text.
testRequests([
  [() => mall.prods.searchProductPage(search), `GET ${searched}`],
  [
    () => mall.prods.searchProductPage({ ...search, hasStock: false, minPrice: ' 12.50 ', maxPrice: '1e5' }),
    `GET ${searched}&hasStock=false&minPrice=12.50`,
  ],
  [
    () => mall.prods.getHotSalesPage({ current: 1, size: 20, userId: '' }),
    'GET /search/page?current=1&size=20&sort=2&orderBy=1&isActive=1&needActivity=1',
  ],
  [
    () => mall.order.refundOrders({ current: 2, refundSn: '' }),
    'GET /p/orderRefund/list?current=2&size=10&startTime=&endTime=',
  ],
  [
    () => mall.order.myOrders({ current: 1, status: 3 }),
    'GET /p/myOrder/myOrder?current=1&size=10&status=3&prodName=',
  ],
  [() => mall.order.cancelRefund({ refundSn: 'R20240101' }), 'PUT /p/orderRefund/cancel R20240101'],
  [
    () =>
      mall.order.confirm({
        uuid: 'u',
        addrId: ID,
        basketIds: [ID],
        dvyTypes: [{ shopId: ' 12 ' }, { shopId: ' s1 ' }],
      }),
    `POST /p/order/confirm {"uuid":"u","addrId":${ID},"basketIds":[${ID}],"dvyTypes":[{"shopId":12},{"shopId":"s1"}]}`,
  ],
  [
    () => mall.order.submit({ uuid: 'u', orderShopParams: [{ remarks: '1', shopId: ID }], roomId: ID }),
    `POST /p/order/submit {"uuid":"u","orderShopParams":[{"remarks":"1","shopId":${ID}}],"roomId":${ID}}`,
  ],
  [() => mall.shopCart.deleteItems({ basketIds: [ID, '7'] }), `PUT /p/shopCart/deleteItem [${ID},7]`],
  [
    () =>
      mall.shopCart.changeItem({
        basketId: '0',
        prodId: ID,
        skuId: ID,
        shopId: '3',
        count: -1,
        discountId: '7',
        stationId: '0',
      }),
    `POST /p/shopCart/changeItem {"basketId":0,"prodId":${ID},"skuId":${ID},"shopId":3,"count":-1,"discountId":7,"stationId":0,"type":0}`,
  ],
  [() => mall.area.listByPid({ pid: 0 }), 'GET /p/area/listByPid?level=1'],
  [() => mall.area.listByPid({ pid: 110000, level: 2 }), 'GET /p/area/listByPid?pid=110000'],
  [
    () => mall.delivery.listDeliveryCompanies({ dvyName: '  ' }),
    'GET /p/delivery/list?current=1&size=20&status=1',
  ],
]);

it('sends nothing where an identifier is none or there is nothing to do', async () => {
  // Emptied in place, since the list is imported and may still hold requests of earlier cases.
  requests.length = 0;
  await mall.browseLog.deleteBrowseLogs({ ids: [] });
  expect(requests).toEqual([]);
});
