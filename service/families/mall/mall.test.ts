/*
 * Plays one customer's way through the mall against a running service, one row for each call of
 * the app: looking at products, filling the cart, ordering, refunding, receiving, reviewing and
 * asking for an invoice. The rows form one story and must run in the order they stand, since later
 * ones use what earlier ones left in the service, in said, or in orderNumber and refundSn. Where
 * the story needs the shop or a payment to act, a row changes the service's world directly before
 * it calls the app. Each row pairs its call with the answer expected.
 */
import { afterAll, beforeAll, expect } from 'vitest';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { bigId, type Rows, some, testRows, text } from '../../test-rows';
import { addresses } from '../../world/mall/addresses';
import { orders } from '../../world/mall/orders';
import { type Product, products } from '../../world/mall/products';
import { refunds } from '../../world/mall/refunds';
import { reviews } from '../../world/mall/reviews';
import { people } from '../../world/people/people';

/**
 * These four are set in beforeAll, so code that runs while the module loads must not read them.
 * That is why the helpers below are functions.
 */
let service: RunningService;
let app: TestApp;
let product: Product;
let me = '';

/** Somebody with parcels that wait for a review. */
const isBuyer = (id: string) => {
  // An order line can be reviewed only once, so a customer whose received orders already have
  // reviews would make prods.submitProdComm fail.
  const reviewed = service.world.get(reviews).map(({ orderLineId }) => orderLineId);
  const bought = service.world.get(orders).of(id);
  // One received order with no line reviewed is enough. A single reviewed line rules out that
  // order, but not the customer's others.
  return bought.some(
    ({ status, lines }) => status === 'received' && lines.every((line) => !reviewed.includes(line.id)),
  );
};

// The order matters: the world comes from the started service, and testApp needs the customer's
// id.
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const { world } = service;
  me = [...world.get(people).keys()].find(isBuyer) ?? '';
  // The rows put 2 of the first sku in the cart and later order 1 more directly, so a stock above
  // 20 leaves plenty. The cast hides that find may come back with undefined.
  product = [...world.get(products).values()].find((one) => one.onSale && one.skus[0].stock > 20) as Product;
  app = testApp(service, me);
});
afterAll(() => service.stop());

/** What one row answered, for those that come after it. */
const said: Record<string, unknown> = {};
/**
 * Joins order.confirm to the order.submit that follows it. The order that gets cancelled near the
 * end has a uuid of its own.
 */
const uuid = 'a1b2';
/**
 * Names the product by its first sku, the one whose stock beforeAll checked. Both the cart row and
 * the direct order spread it into their requests.
 */
const line = () => ({
  prodId: product.id,
  skuId: product.skus[0].id,
  shopId: product.shopId,
  stationId: '0',
});
const address = () => {
  // The customer's first address serves as a template, and the fields after the spread win over
  // its own. The street is what address.list looks for afterwards.
  const [first] = service.world.get(addresses).of(me);
  return { ...first, addr: '望江路8号', userType: 0, commonAddr: 0, lat: '', lng: '' };
};
/**
 * Filled by order.submit and order.applyRefund. The rows after those two can't run alone, because
 * they would ask for an empty number.
 */
let orderNumber = '';
let refundSn = '';
/**
 * Looks the order up anew at each call, so a row gets it as the rows before have left it.
 */
const lastOrder = () => service.world.get(orders).find(me, orderNumber);

/**
 * Calls are wrapped in functions because this object is built while the module loads, before
 * beforeAll has made the app or chosen the product.
 */
const rows: Rows = {
  'prods.getProdInfo': [
    () => app.prods.getProdInfo({ prodId: product.id }),
    {
      prodId: bigId,
      skuList: some({ skuId: bigId, price: expect.any(Number) }),
      deliveryMode: { hasShopDelivery: true },
    },
  ],
  'prods.getProdCommData': [
    () => app.prods.getProdCommData({ prodId: service.world.get(reviews)[0]?.productId ?? '' }),
    { number: expect.any(Number), prodCommDtoPage: { records: some({ prodCommId: bigId, content: text }) } },
  ],
  'prods.getProdCommPageByProd': [
    () =>
      app.prods.getProdCommPageByProd({
        prodId: service.world.get(reviews)[0]?.productId ?? '',
        current: 1,
        evaluate: -1,
      }),
    { records: some({ score: expect.any(Number) }) },
  ],
  'prods.getGuessYouLikePage': [() => app.prods.getGuessYouLikePage(), { products: some({ prodId: bigId }) }],
  'prods.getHotSalesPage': [
    () => app.prods.getHotSalesPage({ current: 2, size: 5 }),
    { current: 2, products: some({ prodId: bigId }) },
  ],
  'prods.searchProductPage': [
    // The dearest first, and no bag that a cup fits into.
    async () =>
      (await app.prods.searchProductPage({ current: 1, keyword: '杯', maxPrice: ' 9999 ', sort: 4 }))
        .products[0],
    { prodName: expect.stringContaining('杯') },
  ],
  'prods.getRenovationPage': [
    () => app.prods.getRenovationPage({ current: 1, primaryCategoryId: product.categoryId }),
    { products: some({ prodId: bigId }) },
  ],
  'prods.getHotSearch': [() => app.prods.getHotSearch(), some({ title: text })],
  'category.getCategoryInfo': [
    () => app.category.getCategoryInfo(),
    some({ categoryId: bigId, categoryName: text }),
  ],
  'coupon.listByProdId': [
    async () => {
      const list = (await app.coupon.listByProdId({ prodId: product.id, shopId: product.shopId })) ?? [];
      // Keeps the first coupon that can still be received. If there is none, coupon.receive fails
      // when it reads couponId from undefined.
      said.coupon = list.find((coupon) => (coupon as { canReceive: boolean }).canReceive);
      return list;
    },
    some({ couponId: bigId, shopId: bigId }),
  ],
  'coupon.receive': [
    () => app.coupon.receive({ couponId: (said.coupon as { couponId: string }).couponId }),
    '领取成功',
  ],
  'collection.addOrCancel': [() => app.collection.addOrCancel({ prodId: product.id }), true],
  'collection.collectionProds': [
    () => app.collection.collectionProds({ current: 1 }),
    { prodIds: expect.arrayContaining([expect.stringMatching(/^\d{19}$/)]) },
  ],
  'browseLog.save': [() => app.browseLog.save({ prodId: product.id }), null],
  'browseLog.getPage': [
    async () => {
      const page = await app.browseLog.getPage({ current: 1 });
      // The id of the first visit listed is what browseLog.deleteBrowseLogs removes in the next
      // row.
      said.visit = page.records[0]?.prodBrowseLogId;
      return page;
    },
    { records: some({ prodBrowseLogId: bigId, price: expect.any(Number) }) },
  ],
  'browseLog.deleteBrowseLogs': [() => app.browseLog.deleteBrowseLogs({ ids: [said.visit as string] }), null],
  'area.listByPid': [() => app.area.listByPid({ pid: 0 }), some({ areaName: '广东省' })],
  'address.addAddr': [() => app.address.addAddr(address()), '保存成功'],
  'address.list': [
    async () => {
      const list = (await app.address.list({ isDefaultFirst: true })) ?? [];
      // The address at the end of the list is the one that later rows change, order to and finally
      // delete. Its street becomes 桂花巷3号 before the order is made, and order.orderDetail expects
      // that one.
      said.address = (list.at(-1) as { addrId: string }).addrId;
      return list;
    },
    some({ addrId: bigId, addr: '望江路8号' }),
  ],
  'address.addrInfo': [
    () => app.address.addrInfo({ addrId: said.address as string }),
    { addrId: bigId, commonAddr: 0 },
  ],
  'address.updateAddr': [
    () => app.address.updateAddr({ ...address(), addrId: said.address, addr: '桂花巷3号' }),
    '保存成功',
  ],
  'address.setDefault': [() => app.address.setDefault({ addrId: said.address as string }), null],
  'shopCart.changeItem': [() => app.shopCart.changeItem({ ...line(), basketId: '0', count: 2 }), 2],
  'shopCart.getInfo': [
    async () => {
      const cart = await app.shopCart.getInfo();
      // The service puts a shop's lines into a single discount group, so taking the first group of
      // each shop finds them all.
      const lines = cart?.shopCarts.flatMap(
        ({ shopCartItemDiscounts: [group] }) => group?.shopCartItems ?? [],
      );
      // Found by sku rather than by position, since the cart may hold other lines too. Its
      // basketId is needed for checking, ordering and deleting.
      said.line = lines?.find(({ skuId }) => skuId === product.skus[0].id);
      return cart;
    },
    { shopCarts: some({ shopId: bigId, shopName: text }) },
  ],
  'shopCart.checkItems': [
    () => {
      const { basketId, skuId } = said.line as { basketId: string; skuId: string };
      return app.shopCart.checkItems({ items: [{ basketId, skuId, isChecked: true }] });
    },
    null,
  ],
  'shopCart.getExpiryProdList': [() => app.shopCart.getExpiryProdList(), expect.any(Array)],
  'shopCart.cleanExpiryProdList': [() => app.shopCart.cleanExpiryProdList(), null],
  'order.confirm': [
    () =>
      app.order.confirm({
        uuid,
        addrId: said.address,
        basketIds: [(said.line as { basketId: string }).basketId],
        dvyTypes: [{ shopId: product.shopId, stationId: 0, dvyType: 1 }],
        userChangeCoupon: 0,
        couponParams: [],
      }),
    { totalCount: 2, shopCartOrders: some({ shopId: bigId }) },
  ],
  'order.submit': [
    async () => {
      // The uuid and address are those of order.confirm. The remarks have spaces around them on
      // purpose: order.orderDetail expects them trimmed.
      const answer = await app.order.submit({
        uuid,
        addrId: said.address,
        orderShopParams: [{ shopId: product.shopId, stationId: 0, remarks: ' 请发顺路的快递 ' }],
        orderInvoiceList: null,
        roomId: null,
      });
      // Nearly all order, refund and invoice rows below depend on this number.
      orderNumber = answer?.orderNumbers ?? '';
      return answer;
    },
    { orderNumbers: bigId, duplicateError: 0 },
  ],
  'shopCart.deleteItems': [
    () => app.shopCart.deleteItems({ basketIds: [(said.line as { basketId: string }).basketId] }),
    null,
  ],
  'order.getOrderPayInfoByOrderNumber': [
    () => app.order.getOrderPayInfoByOrderNumber({ orderNumbers: orderNumber }),
    { orderNumbers: bigId, endTime: text },
  ],
  'order.myOrders': [
    () => app.order.myOrders({ current: 1, status: 1 }),
    { records: some({ status: 1, orderItemDtos: some({ prodId: bigId, prodCount: 2 }) }) },
  ],
  'order.refundOrders': [
    async () => {
      // Pays through the world, as no row of the app does it. The list of refunds must still be
      // empty, and order.orderDetail then expects status 2.
      service.world.get(orders).pay(lastOrder());
      return app.order.refundOrders({ current: 1 });
    },
    { current: 1, total: 0 },
  ],
  'order.orderDetail': [
    () => app.order.orderDetail({ orderNumber }),
    {
      orderId: bigId,
      status: 2,
      remarks: '请发顺路的快递',
      canRefund: true,
      userAddrDto: { addr: '桂花巷3号' },
      orderItemDtos: some({ orderItemId: bigId }),
    },
  ],
  'order.applyRefund': [
    async () => {
      // The refund needs the order's id and the id of its first line, neither of which
      // order.submit answered, so they come from the world.
      const order = lastOrder();
      await app.order.applyRefund({
        refundId: 0,
        orderId: order.id,
        orderNumber,
        applyType: 2,
        refundType: 2,
        orderItemId: order.lines[0]?.id,
        buyerReason: 1,
        refundAmount: 1,
        photoFiles: '/storage/a.jpg,/storage/b.jpg',
      });
      // The serial number is read from the world after the call. The amount of 1 asked for here
      // becomes 2.5 in the next row, which is what order.refundDetail expects.
      refundSn = service.world.get(refunds).of(me)[0]?.sn ?? '';
      return null;
    },
    null,
  ],
  'order.updateRefundAmount': [() => app.order.updateRefundAmount({ refundSn, refundAmount: 2.5 }), null],
  'delivery.listDeliveryCompanies': [
    () => app.delivery.listDeliveryCompanies({ dvyName: ' 速运 ' }),
    [{ id: '1', name: '云雀速运' }],
  ],
  'order.submitRefundExpress': [
    () => {
      // Grants the refund on the shop's behalf before the customer names the courier that takes
      // the goods back.
      service.world.get(refunds).grant(service.world.get(refunds).find(me, refundSn));
      return app.order.submitRefundExpress({
        refundSn,
        expressId: 1,
        expressName: '云雀速运',
        expressNo: 'YQ1',
      });
    },
    null,
  ],
  'order.refundDetail': [
    () => app.order.refundDetail({ refundSn }),
    {
      refundAmount: 2.5,
      orderItemId: bigId,
      photoFiles: ['/storage/a.jpg', '/storage/b.jpg'],
      returnAddress: { addr: text },
      items: some({ prodId: bigId }),
    },
  ],
  'order.resubmitRefundExpress': [
    () =>
      app.order.resubmitRefundExpress({ refundSn, expressId: 2, expressName: '晨光快递', expressNo: 'CG2' }),
    null,
  ],
  'order.cancelRefund': [
    async () => {
      // The shop refuses the refund first, and then the customer withdraws it. The order goes on
      // from here as a normal one, to be sent and received.
      service.world.get(refunds).refuse(service.world.get(refunds).find(me, refundSn));
      return app.order.cancelRefund({ refundSn });
    },
    null,
  ],
  'order.receipt': [
    () => {
      // Sending comes before the receipt, and the courier named here is the one delivery.orderInfo
      // looks for.
      service.world.get(orders).send(lastOrder(), '云雀速运');
      return app.order.receipt({ orderNumber });
    },
    null,
  ],
  'delivery.orderInfo': [
    () => app.delivery.orderInfo({ orderNumber }),
    some({ deliveryDto: expect.objectContaining({ flowId: text, companyName: '云雀速运', status: 4 }) }),
  ],
  'prods.submitProdComm': [
    () => {
      // Works only after order.receipt, because the service accepts reviews just for lines of
      // received orders. It finds the line by orderItemId and takes the product from that line.
      const [bought] = lastOrder().lines;
      const review = { content: '很喜欢', score: 5, isAnonymous: 0, pics: '', prodId: product.id };
      return app.prods.submitProdComm({ reviews: [{ ...review, orderItemId: bought?.id }] });
    },
    null,
  ],
  'orderInvoice.apply': [
    () => app.orderInvoice.apply({ orderNumber, headerType: 2, headerName: '林女士', email: 'a@b.c' }),
    true,
  ],
  'orderInvoice.reissue': [
    () =>
      app.orderInvoice.reissue({
        orderNumber,
        headerType: 1,
        headerName: '小满手作',
        invoiceTaxNumber: '99',
      }),
    true,
  ],
  'orderInvoice.info': [
    async () => {
      // Applying and reissuing answer only true, so the invoice's id has to come from the order's
      // detail. The name expected below is the reissued one.
      said.invoice = (await app.order.orderDetail({ orderNumber }))?.orderInvoiceId;
      return app.orderInvoice.info({ orderInvoiceId: said.invoice as string });
    },
    { orderInvoiceId: bigId, headerName: '小满手作', invoiceState: 1, userId: bigId },
  ],
  'orderInvoice.cancel': [() => app.orderInvoice.cancel({ orderInvoiceId: said.invoice as string }), true],
  'order.deleteOrder': [() => app.order.deleteOrder({ orderNumber }), '删除成功'],
  'order.cancel': [
    async () => {
      // The first order has been received and deleted by now, so cancelling takes a fresh one. It
      // passes the product as orderItem instead of basketIds, and so needs no cart line.
      const orderItem = { ...line(), prodCount: 1, distributionCardNo: '' };
      await app.order.confirm({ uuid: 'c3d4', addrId: said.address, orderItem });
      const submitted = await app.order.submit({ uuid: 'c3d4', addrId: said.address });
      return app.order.cancel({ orderNumber: submitted?.orderNumbers ?? '' });
    },
    null,
  ],
  'address.deleteAddr': [() => app.address.deleteAddr({ addrId: said.address as string }), null],
};

// The app is passed as a function because it doesn't exist yet when this line runs.
testRows(rows, () => app);
