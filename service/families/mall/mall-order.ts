/*
 * Takes a purchase from checkout to order and shows the order from then on. Confirming prices the
 * wanted lines shop by shop and stores the result under the user's id and the uuid from the body;
 * submitting must send the same uuid, finds that checkout, verifies that it still holds, and
 * places one order for each shop. The order numbers are then written onto the checkout, which
 * makes a second submit harmless. The remaining handlers find orders under the caller's id and
 * render them, joined with refunds, invoices and reviews, or move them on.
 */
import { clock } from '@/core/async/clock';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { jsonAsMapList } from '@/core/json/json-readers';
import { hasSameContent } from '@/core/state/same-content';
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, del, type Family, get, post, put } from '../../endpoint';
import { pageOf } from '../../page-of';
import { addresses } from '../../world/mall/addresses';
import { carts, offerIn } from '../../world/mall/carts';
import { checkouts, priced, type ShopCheckout, type Wanted } from '../../world/mall/checkouts';
import { coupons, reductionBy } from '../../world/mall/coupons';
import { checkHeader, type InvoiceHeader, invoices } from '../../world/mall/invoices';
import { type Order, type OrderLine, orderStatus, orders } from '../../world/mall/orders';
import { type Refund, refundStatus, refunds } from '../../world/mall/refunds';
import { reviews } from '../../world/mall/reviews';
import { shops } from '../../world/mall/shops';
import { yuan } from '../../world/money/money';
import type { Person } from '../../world/people/people';
import type { World } from '../../world/world';
import { couponRecord } from './mall-coupon';

type FromUser = Call<Person>;

/**
 * An empty list gives 0. Money is summed as stored and goes through yuan afterwards, so the
 * conversion is made once per total.
 */
const sumOf = <T>(list: readonly T[], amount: (item: T) => number) =>
  list.reduce((sum, item) => sum + amount(item), 0);

/** What the body asks for: one thing from its page, or lines of the cart. */
function wantedIn({ world, user, body }: FromUser): Wanted[] {
  const single = body.value('orderItem');
  // A single item takes precedence: when orderItem is present, basketIds is not looked at.
  if (single) {
    const item = new JsonObjectReader(Object(single));
    const offer = offerIn(world, { productId: item.string('prodId'), skuId: item.string('skuId') });
    if (!offer) throw new BusinessError('404', '商品不存在');
    const [product, sku] = offer;
    // The null id marks a line that came from no cart, so expectUnchanged skips the cart
    // comparison for it.
    return [{ cartLineId: null, product, sku, count: item.intValue('prodCount') }];
  }
  const ids = body.value('basketIds');
  // Ids may arrive as numbers or strings and are compared as strings. Those not in the user's cart
  // are passed over silently, and without an array nothing is chosen.
  const chosen = new Set(Array.isArray(ids) ? ids.map(String) : []);
  return world
    .get(carts)
    .of(user.id)
    .filter(({ id }) => chosen.has(id))
    .map(({ id, product, sku, count }) => ({ cartLineId: id, product, sku, count }));
}

function confirmationOf({ world, user }: FromUser, parts: readonly ShopCheckout[]) {
  // Asked shop by shop, because a coupon has to be usable against the goods total of its own shop,
  // not against the whole checkout.
  const usable = parts.flatMap(({ shop, goods }) => world.get(coupons).usable(user.id, shop.id, goods));
  // Sums over shops stand at the top and the figures of each shop under shopCartOrders. If one
  // shop charges freight 600 and another bears 800 itself, totalTransFee is made from 1400 and
  // shopFreeTransFee from 800.
  return {
    actualTotal: yuan(sumOf(parts, ({ total }) => total)),
    total: yuan(sumOf(parts, ({ goods }) => goods)),
    totalCount: sumOf(parts, ({ lines }) => sumOf(lines, ({ count }) => count)),
    // What the parcels cost, and what of that the shops pay; nobody has a membership that pays the rest.
    totalTransFee: yuan(sumOf(parts, ({ freight, freeFreight }) => freight + freeFreight)),
    shopFreeTransFee: yuan(sumOf(parts, ({ freeFreight }) => freeFreight)),
    freeTransFee: 0,
    orderShopReduce: yuan(sumOf(parts, ({ reduction }) => reduction)),
    mold: 0,
    platformCoupons: {
      canUseLength: usable.length,
      canUseCoupons: usable.map((own) => ({
        ...couponRecord(own.coupon, own),
        shopName: world.get(shops).get(own.coupon.shopId)?.name,
      })),
    },
    shopCartOrders: parts.map((part) => ({
      shopId: part.shop.id,
      shopName: part.shop.name,
      stationId: 0,
      actualTotal: yuan(part.total),
      transFee: yuan(part.freight),
      freeTransFee: yuan(part.freeFreight),
      remarks: '',
      shopCartItemDiscounts: [
        {
          shopCartItems: part.lines.map((line) => ({
            ...lineFields(line),
            basketId: line.cartLineId ?? 0,
          })),
        },
      ],
    })),
  };
}

/** What one of the body's lists says of a shop. */
function paramOf(body: JsonObjectReader, list: string, shopId: string): JsonObjectReader {
  const params = jsonAsMapList(body.value(list));
  // The shopId is turned into a string since the body may hold a number. A shop without an entry
  // gets a reader over an empty object, so callers need no null check.
  return new JsonObjectReader(params.find((param) => String(param.shopId) === shopId) ?? {});
}

/** Null for a buyer who wants no invoice. */
function invoiceHeaderIn(body: JsonObjectReader, shopId: string): InvoiceHeader | null {
  const invoice = paramOf(body, 'orderInvoiceList', shopId);
  if (invoice.intValue('invoiceType') !== 1) return null;
  return {
    headerType: invoice.intValue('headerType'),
    headerName: invoice.string('headerName'),
    taxNumber: invoice.string('invoiceTaxNumber'),
    email: '',
  };
}

/** Fails when a coupon, the cart or the shelves are no longer as they were when the buyer was told the price. */
function expectUnchanged({ world, user }: FromUser, parts: readonly ShopCheckout[]): void {
  const cart = world.get(carts).of(user.id);
  // Counts by cart line id; a line that has since been removed gives undefined, which differs from
  // its count and fails like a changed one.
  const inCart = new Map(cart.map(({ id, count }) => [id, count]));
  for (const { lines, coupon } of parts) {
    if (coupon?.isUsed) throw new BusinessError('409', '优惠券已使用');
    for (const line of lines) {
      // It may have been bought or changed on another phone since.
      if (line.cartLineId && inCart.get(line.cartLineId) !== line.count)
        throw new BusinessError('409', '购物车有变化，请重新确认订单');
      // Looks the offer up anew instead of relying on what confirming saw. A vanished one leaves
      // both undefined and fails below; a stock of exactly the count still passes.
      const [product, sku] = offerIn(world, line) ?? [];
      if (!product?.onSale || !sku || sku.stock < line.count)
        throw new BusinessError('409', `「${line.name}」库存不足`);
    }
  }
}

/** Orders are made once of each confirmation; whoever sends the same again is told so, and which they are. */
function submit(call: FromUser) {
  const { world, user, body } = call;
  // The user's id is part of the key, so a uuid confirmed by somebody else finds nothing.
  const checkout = world.get(checkouts).get(`${user.id}/${body.string('uuid')}`);
  if (!checkout) throw new BusinessError('409', '结算信息已过期，请重新确认订单');
  const { parts, orderNumbers } = checkout;
  // Answered before any check, because the first submit has itself used the coupon, emptied the
  // cart lines and lowered the stock, and checking again would fail on that.
  if (orderNumbers) return { orderNumbers, duplicateError: 1 };
  const address = world.get(addresses).find(user.id, body.string('addrId'));
  if (!address) throw new BusinessError('400', '请选择收货地址');
  // It may have been changed on another phone since.
  const priced = checkout.address && { ...checkout.address, isDefault: address.isDefault };
  // Compared only when the address is the one confirmed; choosing a different one at submit is
  // accepted.
  if (priced?.id === address.id && !hasSameContent(priced, address))
    throw new BusinessError('409', '收货地址有变化，请重新确认订单');
  // Whatever may be wrong is found before anything is taken.
  const headers = parts.map(({ shop }) => invoiceHeaderIn(body, shop.id));
  // Checked for all shops up front: a header refused inside the loop below would leave stock taken
  // and earlier orders placed.
  for (const header of headers) if (header) checkHeader(header);
  expectUnchanged(call, parts);

  // One order per shop. The index ties each part to its header, since headers was mapped from the
  // same parts in the same order.
  const placed = parts.map(({ shop, lines, reduction, freight, coupon }, at) => {
    for (const line of lines) {
      const [, sku] = offerIn(world, line) ?? [];
      if (sku) sku.stock -= line.count;
    }
    if (coupon) coupon.isUsed = true;
    // The order gets a copy of the address, so later edits in the address book do not reach it,
    // and its lines lose the cart id, which has no meaning once they are bought. Remarks are cut
    // to 200 characters.
    const order = world.get(orders).place({
      buyerId: user.id,
      shopId: shop.id,
      address: { ...address },
      lines: lines.map(({ cartLineId, ...line }) => line),
      reduction,
      freight,
      coupon,
      remarks: paramOf(body, 'orderShopParams', shop.id).string('remarks').trim().slice(0, 200),
    });
    const header = headers[at];
    if (header) world.get(invoices).apply(user.id, order.number, header);
    return order;
  });
  // Lines bought straight from a product page contribute null, which matches no cart line.
  const bought = new Set(parts.flatMap(({ lines }) => lines.map(({ cartLineId }) => cartLineId)));
  world.get(carts).remove(user.id, ({ id }) => bought.has(id));
  // Written last, so a submit that failed on a check can be sent again. The commas are what the
  // payment lookup splits on.
  checkout.orderNumbers = placed.map(({ number }) => number).join();
  return { orderNumbers: checkout.orderNumbers, duplicateError: 0 };
}

export function lineFields(line: Omit<OrderLine, 'id'>) {
  return {
    prodId: line.productId,
    skuId: line.skuId,
    prodName: line.name,
    pic: line.picture,
    properties: line.properties,
    skuName: line.skuName,
    prodCount: line.count,
    price: yuan(line.price),
    actualTotal: yuan(line.paid),
  };
}

/** How far the refunds of an order are: the newest one's status, and 1 under way, 2 all paid back, 3 some. */
function refundFields(world: World, order: Order) {
  const all = world.get(refunds).ofOrder(order);
  // Relies on ofOrder listing the refunds from oldest to newest.
  const newest = all.at(-1);
  if (!newest) return { returnMoneySts: 0, refundStatus: 0 };
  // One open refund outweighs everything else. With two lines, one paid back and the other just
  // asked for gives 1; both paid back gives 2; one paid back and the other never refunded gives 3.
  const isUnderWay = all.some(({ status }) => ['asked', 'granted', 'returned', 'arrived'].includes(status));
  const isPaidBack = (line: OrderLine) => world.get(refunds).ofLine(order, line)?.status === 'paid';
  return {
    returnMoneySts: refundStatus[newest.status],
    refundStatus: isUnderWay ? 1 : order.lines.every(isPaidBack) ? 2 : 3,
  };
}

/**
 * A line without a refund still gets both fields, with the same 0 that refundFields uses for none.
 */
const refundOfLine = (refund: Refund | null) => ({
  refundSn: refund?.sn ?? '',
  returnMoneySts: refund ? refundStatus[refund.status] : 0,
});

/**
 * The part that the list and the detail page share, so a field changed here changes in both.
 */
function orderFields(world: World, order: Order) {
  return {
    orderNumber: order.number,
    shopId: order.shopId,
    shopName: world.get(shops).get(order.shopId)?.name,
    stationId: 0,
    stationName: '',
    dvyType: 1,
    orderMold: 0,
    orderType: 0,
    status: orderStatus[order.status],
    actualTotal: yuan(order.total),
    orderInvoiceId: world.get(invoices).ofOrder(order.number)?.id ?? '',
    ...refundFields(world, order),
  };
}

function orderSummary(world: World, order: Order) {
  // Pieces, not lines: counts of 2 and 3 make 5.
  const pieces = sumOf(order.lines, ({ count }) => count);
  // Gathered once for the order, so each line needs only a set lookup instead of a search through
  // all reviews.
  const reviewed = new Set(world.get(reviews).map(({ orderLineId }) => orderLineId));
  return {
    ...orderFields(world, order),
    productNums: pieces,
    deliveryCount: sumOf(order.parcels, ({ lines }) => sumOf(lines, ({ count }) => count)),
    comboCount: 0,
    endTime: order.status === 'unpaid' ? beijingTime(order.payBefore) : null,
    orderItemDtos: order.lines.map((line) => ({
      ...lineFields(line),
      ...refundOfLine(world.get(refunds).ofLine(order, line)),
      commSts: reviewed.has(line.id) ? 1 : 0,
    })),
  };
}

function orderDetail(world: World, order: Order) {
  const { address } = order;
  // What can still be refunded drives three fields below: above 0 there is something to refund,
  // while refunding the whole order also requires that no refund exists yet, whatever its status.
  const refundable = world.get(refunds).refundable(order, null);
  const invoice = world.get(invoices).ofOrder(order.number);
  // Here total is price times count over the lines, before reductions and freight, whereas
  // actualTotal from orderFields comes from the order's own total. Two pieces at 1500 and one at
  // 1000 make 4000.
  return {
    ...orderFields(world, order),
    orderId: order.id,
    total: yuan(sumOf(order.lines, ({ price, count }) => price * count)),
    transfee: yuan(order.freight),
    freeTransfee: 0,
    remarks: order.remarks,
    createTime: beijingTime(order.createdAt),
    payTime: beijingTime(order.paidAt),
    dvyTime: beijingTime(order.sentAt),
    finallyTime: beijingTime(order.endedAt),
    canRefund: refundable > 0,
    canAllRefund: refundable > 0 && world.get(refunds).ofOrder(order).length === 0,
    canRefundAmount: yuan(refundable),
    orderInvoice: invoice && {
      headerType: invoice.headerType,
      headerName: invoice.headerName,
      invoiceContext: 1,
    },
    userAddrDto: {
      receiver: address.receiver,
      mobile: address.mobile,
      province: address.province,
      city: address.city,
      area: address.area,
      addr: address.street,
    },
    orderItemDtos: order.lines.map((line) => ({
      ...lineFields(line),
      ...refundOfLine(world.get(refunds).ofLine(order, line)),
      orderItemId: line.id,
      useScore: 0,
    })),
  };
}

/**
 * Follows the codes 1 to 3, which are the number of stations passed.
 */
const SIGNED = 4;

/** The road of each parcel, the newest station first. The code of a station is its place on the way. */
function parcelRecords({ address, parcels, endedAt }: Order) {
  return parcels.map(({ id, carrier, number, stops }) => {
    const stations = [
      `【${carrier}】已揽收`,
      `快件已发往${address.city}转运中心`,
      `【${address.area}】快递员正在派件，请保持电话畅通`,
    ];
    // Pairs each station with its stop time and keeps those already reached. With stops at 100,
    // 200 and 300 and the clock at 250, two remain and the status is 2. Once the order has ended,
    // its end replaces the clock, so later stops never appear.
    const traces = stations
      .map((station, at) => ({ at: stops[at] ?? 0, station }))
      .filter(({ at }) => at <= (endedAt ?? clock.now()));
    const status = endedAt ? SIGNED : traces.length;
    // Added after the filter and before the reversal below, which puts the signature at the top.
    if (endedAt) traces.push({ at: endedAt, station: '已签收，签收人：本人。感谢使用，期待再次为您服务' });
    return {
      orderDeliveryId: id,
      deliveryType: 1,
      createTime: beijingTime(stops[0] ?? null),
      dvyFlowId: number,
      deliveryDto: {
        companyName: carrier,
        state: 0,
        status,
        traces: traces
          .reverse()
          .map(({ at, station }) => ({ acceptTime: beijingTime(at), acceptStation: station })),
      },
    };
  });
}

/** From the checkout to the parcel at the door. Paying belongs to the payment family. */
export const mallOrder: Family = {
  digits: ['orderId', 'orderItemId', 'prodId', 'skuId', 'shopId', 'basketId', 'couponId', 'couponUserId'],
  endpoints: [
    post('/p/order/confirm', 'user', (call) => {
      const { world, user, body } = call;
      const wanted = wantedIn(call);
      // Holds ids of the users' own coupons, not of the coupons themselves, for all shops in one
      // list.
      const chosen = jsonAsMapList(body.value('couponParams')).map((param) => String(param.couponUserId));
      // Runs for each shop while pricing. A chosen coupon wins if it is usable there; otherwise
      // the largest reduction does, so of 500 and 800 the 800 is taken, and null means the shop
      // has none.
      const parts = priced(world, wanted, (shopId, goods) => {
        const usable = world.get(coupons).usable(user.id, shopId, goods);
        // Where none was chosen, the best one counts.
        const worth = ({ coupon }: (typeof usable)[number]) => reductionBy(coupon, goods);
        return (
          usable.find(({ id }) => chosen.includes(id)) ??
          usable.toSorted((a, b) => worth(b) - worth(a))[0] ??
          null
        );
      });
      const key = `${user.id}/${body.string('uuid')}`;
      const address = world.get(addresses).find(user.id, body.string('addrId'));
      // Confirming again replaces parts and address but carries the order numbers over; without
      // them, the same uuid could be submitted a second time.
      const orderNumbers = world.get(checkouts).get(key)?.orderNumbers ?? '';
      // The address is copied so that submit can compare what was confirmed with what the address
      // book holds by then.
      world.get(checkouts).set(key, { parts, address: address && { ...address }, orderNumbers });
      return confirmationOf(call, parts);
    }),
    post('/p/order/submit', 'user', submit),
    get('/p/order/getOrderPayInfoByOrderNumber', 'user', ({ world, user, query }) => {
      const numbers = query.string('orderNumbers').split(',');
      const unpaid = numbers.map((number) => world.get(orders).find(user.id, number.trim()));
      // One order that is no longer unpaid fails the whole request, since the orders are paid
      // together.
      if (unpaid.some(({ status }) => status !== 'unpaid'))
        throw new BusinessError('409', '订单已支付或已取消');
      // The earliest deadline counts for all: with limits at 500 and 700, the answer is made from
      // 500.
      return {
        orderNumbers: unpaid.map(({ number }) => number).join(),
        endTime: beijingTime(Math.min(...unpaid.map(({ payBefore }) => payBefore))),
      };
    }),

    get('/p/myOrder/myOrder', 'user', ({ world, user, query }) => {
      const status = query.intValue('status');
      const name = query.string('prodName').trim();
      // Status 0 lets all orders through. The search text must equal an order number entirely but
      // may be a part of a product name, and an empty text is part of every name.
      const found = world
        .get(orders)
        .of(user.id)
        .filter(
          (order) =>
            (status === 0 || orderStatus[order.status] === status) &&
            (order.number === name || order.lines.some((line) => line.name.includes(name))),
        );
      return pageOf(found, query, (order) => orderSummary(world, order));
    }),
    get('/p/myOrder/orderDetail', 'user', ({ world, user, query }) =>
      orderDetail(world, world.get(orders).find(user.id, query.string('orderNumber'))),
    ),
    del('/p/myOrder/:orderNumber', 'user', ({ world, user, path }) => {
      const order = world.get(orders).find(user.id, path.orderNumber);
      // Received and cancelled are the two ends of an order; in any other status it could still
      // change after the buyer had lost sight of it.
      if (order.status !== 'received' && order.status !== 'cancelled')
        throw new BusinessError('409', '订单还没有结束，不能删除');
      // Sets a mark on the order and removes nothing here.
      order.isDeleted = true;
      return '删除成功';
    }),
    put('/p/myOrder/receipt/:orderNumber', 'user', ({ world, user, path }) => {
      // The lookup under the user's id comes first, so only an order found for that buyer is
      // passed on; the handler itself does not look at the status.
      world.get(orders).receive(world.get(orders).find(user.id, path.orderNumber));
    }),
    put('/p/myOrder/cancel/:orderNumber', 'user', ({ world, user, path }) => {
      world.get(orders).cancel(world.get(orders).find(user.id, path.orderNumber));
    }),
    get('/p/myDelivery/orderInfo/:orderNumber', 'user', ({ world, user, path }) =>
      parcelRecords(world.get(orders).find(user.id, path.orderNumber)),
    ),
  ],
};
