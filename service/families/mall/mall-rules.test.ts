/*
 * Checks the rules of the mall and of diamonds that must hold whatever the order of requests: sums
 * add up, stock and coupons come back, nothing is paid, refunded or booked twice. Most tests talk
 * to one running service as two people, Anna and Ben, and reach into its world to set up a state
 * or read the result. They share that world, so what one test buys or changes is still there for
 * the next. Tests that need many random rounds or a clock of their own build a fresh World
 * instead.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Random } from '../../random';
import { type RunningService, startService } from '../../start-service';
import { type TestApp, testApp } from '../../test-app';
import { type Address, addresses } from '../../world/mall/addresses';
import { carts } from '../../world/mall/carts';
import { priced } from '../../world/mall/checkouts';
import { coupons } from '../../world/mall/coupons';
import { type Order, orderLineOf, orders } from '../../world/mall/orders';
import { type Product, products } from '../../world/mall/products';
import { refunds } from '../../world/mall/refunds';
import { type Account, ledger } from '../../world/money/ledger';
import { mallPayable } from '../../world/money/payables';
import { accounts } from '../../world/people/accounts';
import { people } from '../../world/people/people';
import { type Package, type PrettyNumber, prettyNumbers } from '../../world/people/pretty-numbers';
import { World } from '../../world/world';

let service: RunningService;
/**
 * The cast only quiets the compiler: both are undefined until beforeAll has run, so they can be
 * used inside tests but not while the describe blocks are being read.
 */
let [anna, ben] = [] as unknown as [TestApp, TestApp];
let [annaId, benId] = ['', ''];
beforeAll(async () => {
  // Port 0 lets the system choose a free port, so runs side by side don't collide.
  service = await startService({ port: 0, app: null });
  [annaId = '', benId = ''] = service.world.get(people).keys();
  [anna, ben] = [testApp(service, annaId), testApp(service, benId)];
});
afterAll(() => service.stop());

const offers = (world: World) => [...world.get(products).values()].filter(({ onSale }) => onSale);

/** Confirms and submits one piece of a product, as its page does; answers the new order's number. */
async function buy(app: TestApp, buyerId: string, { id, shopId, skus: [sku] }: Product, uuid: string) {
  // submit() sends no goods, just the uuid and an address. What is bought is known from the
  // confirmation under the same uuid, so confirming has to come first.
  await app.order.confirm({ uuid, orderItem: { prodId: id, skuId: sku.id, shopId, prodCount: 1 } });
  const addrId = service.world.get(addresses).of(buyerId)[0]?.id;
  return app.order.submit({ uuid, addrId });
}

describe('An order', () => {
  it('adds up, whatever is bought with whatever coupons', () => {
    const world = new World();
    const random = new Random('carts');
    const [buyerId = ''] = world.get(people).keys();
    // The buyer takes one of each coupon that is still to be had, so that the pricing below has
    // something to choose from.
    for (const { shopId } of offers(world))
      for (const coupon of world.get(coupons).of(shopId))
        if (coupon.left > 0 && !world.get(coupons).takenBy(buyerId, coupon))
          world.get(coupons).take(buyerId, coupon.id);

    let reductions = 0;
    for (let round = 0; round < 500; round++) {
      const wanted = Array.from({ length: random.int(1, 7) }, () => {
        const product = random.pick(offers(world));
        const sku = random.pick(product.skus);
        // A round asks for at most seven times five pieces, 35 even if all fall on one sku, so 99
        // keeps stock from ever being the reason for a failure.
        sku.stock = 99;
        return { cartLineId: null, product, sku, count: random.int(1, 5) };
      });
      // The callback picks any usable coupon for a shop, not the best one, since the sums have to
      // hold for each choice.
      const parts = priced(world, wanted, (shopId, goods) => {
        const usable = world.get(coupons).usable(buyerId, shopId, goods);
        return usable.length > 0 ? random.pick(usable) : null;
      });
      for (const { lines, goods, reduction, freight, total } of parts) {
        const paid = lines.reduce((sum, line) => sum + line.paid, 0);
        // The total is reached in two ways. With goods of 10000, a reduction of 500 and freight of
        // 1000, the lines must have 9500 paid between them, and both ways give 10500.
        expect([paid + freight, goods - reduction + freight]).toEqual([total, total]);
        // Sharing a reduction among lines must leave whole fen and may not push a line below zero;
        // a fraction here would later turn up in refunds.
        expect(lines.every((line) => Number.isSafeInteger(line.paid) && line.paid >= 0)).toBe(true);
        if (reduction > 0) reductions++;
      }
    }
    // Guards the test itself: if hardly any coupon applied, the sums above would hold without
    // proving anything about reductions.
    expect(reductions).toBeGreaterThan(100);
  });

  it('is explained by what stands above its amount, with and without a parcel that costs', async () => {
    const parcels = new Set<string>();
    for (const { id: prodId, shopId, skus } of offers(service.world).slice(0, 60)) {
      const orderItem = { prodId, skuId: skus[0].id, shopId, prodCount: 1 };
      if (skus[0].stock === 0) continue;
      const asked = await anna.order.confirm({ uuid: 'x', orderItem });
      if (!asked) throw new Error('Nothing to pay');
      const taken = asked.shopFreeTransFee + asked.freeTransFee + asked.orderShopReduce;
      // These amounts are yuan with decimals, where 0.1 + 0.2 isn't exactly 0.3, hence toBeCloseTo
      // instead of toBe.
      expect(asked.total + asked.totalTransFee - taken).toBeCloseTo(asked.actualTotal);
      if (asked.totalTransFee > 0) parcels.add(asked.shopFreeTransFee > 0 ? 'free' : 'paid');
    }
    // Both kinds must have turned up among the offers tried, a parcel whose freight the shop
    // waives and one that is paid for; otherwise one case went untested.
    expect(parcels.size).toBe(2);
  });

  it('takes the last piece once, and gives it back when it is cancelled', async () => {
    const product = offers(service.world)[0] as Product;
    const [sku] = product.skus;
    sku.stock = 1;
    // Ben confirms while the piece is still there. His submission further down therefore fails
    // because stock is checked again at that point, not because he never got a price.
    await ben.order.confirm({
      uuid: 'b',
      orderItem: { prodId: product.id, skuId: sku.id, shopId: product.shopId, prodCount: 1 },
    });
    const order = await buy(anna, annaId, product, 'a');
    expect(sku.stock).toBe(0);
    const addrId = service.world.get(addresses).of(benId)[0]?.id;
    await expect(ben.order.submit({ uuid: 'b', addrId })).rejects.toThrow('库存不足');
    await expect(
      ben.shopCart.changeItem({
        basketId: '0',
        prodId: product.id,
        skuId: sku.id,
        shopId: product.shopId,
        count: 1,
        stationId: '0',
      }),
    ).rejects.toThrow('库存不足');
    // The same submission again is no second order.
    expect(await anna.order.submit({ uuid: 'a', addrId })).toEqual({ ...order, duplicateError: 1 });

    // Somebody else's order is reported as not existing, so the answer doesn't reveal that the
    // number is real.
    await expect(ben.order.cancel({ orderNumber: order?.orderNumbers ?? '' })).rejects.toThrow('订单不存在');
    await anna.order.cancel({ orderNumber: order?.orderNumbers ?? '' });
    expect(sku.stock).toBe(1);
    // A new uuid makes a new order even for the same product; it is the uuid, not the goods, that
    // marks a repetition.
    const next = await buy(anna, annaId, product, 'c');
    expect(next).toMatchObject({ duplicateError: 0 });
    expect(next?.orderNumbers).not.toBe(order?.orderNumbers);
    // Copied before paying, because pay() changes the product itself. The order is already placed
    // here, so the one piece more is counted at payment and not at submission.
    const { sold } = product;
    mallPayable(service.world, service.world.get(orders).find(annaId, next?.orderNumbers ?? '')).pay(null);
    expect(product.sold).toBe(sold + 1);
  });

  it('is made once, on whichever phone and however often it is sent', async () => {
    const { world } = service;
    const [product, other] = offers(world).filter(({ skus }) => skus[0].stock > 5) as [Product, Product];
    const addrId = world.get(addresses).of(annaId)[0]?.id;
    world.get(carts).change(annaId, { productId: product.id, skuId: product.skus[0].id }, 2);
    // Cart lines are named by their own ids, not by product. Returning an empty array from flatMap
    // drops the lines of other products.
    const basketIds = world
      .get(carts)
      .of(annaId)
      .flatMap(({ id, productId }) => (productId === product.id ? id : []));
    // Both phones confirm the same cart lines under different uuids. The first submission uses
    // them up, so the second must be refused rather than become another order for the same goods.
    for (const uuid of ['phone a', 'phone b']) await anna.order.confirm({ uuid, basketIds });
    await anna.order.submit({ uuid: 'phone a', addrId });
    await expect(anna.order.submit({ uuid: 'phone b', addrId })).rejects.toThrow('购物车有变化');

    // Its answer was lost, and the app begins anew under the same identifier.
    const first = await buy(anna, annaId, other, 'lost');
    // buy() confirms again before it submits, as a restarted app would. The new confirmation must
    // not wipe out the memory that this uuid already has an order.
    expect(await buy(anna, annaId, other, 'lost')).toEqual({ ...first, duplicateError: 1 });
  });

  it('goes where it was to go when its buyer saw the price', async () => {
    const [product] = offers(service.world).filter(({ skus }) => skus[0].stock > 5) as [Product];
    const [{ id: skuId }] = product.skus;
    const book = service.world.get(addresses);
    const [home] = book.of(annaId) as [Address];
    const orderItem = { prodId: product.id, skuId, shopId: product.shopId, prodCount: 1 };
    await anna.order.confirm({ uuid: 'moved', addrId: home.id, orderItem });
    // The id of the address stays the same and just its street differs, so comparing ids would not
    // notice the move.
    book.change(annaId, { ...home, street: '别处7号' });
    await expect(anna.order.submit({ uuid: 'moved', addrId: home.id })).rejects.toThrow('收货地址有变化');
    // With the old street back the same confirmation is good again: what counts is whether the
    // address matches, not whether it was ever touched.
    book.change(annaId, home);
    expect(await anna.order.submit({ uuid: 'moved', addrId: home.id })).toMatchObject({ duplicateError: 0 });
  });

  it('lets its goods and its coupon go when it is not paid in half an hour', async () => {
    // Installed before the world is made, so that the order's deadline and the minutes passed
    // below are measured by the same clock.
    const clock = FakeClock.install();
    const world = new World();
    const [buyerId = ''] = world.get(people).keys();
    const product = offers(world).find(({ shopId }) => world.get(coupons).of(shopId)[0]?.left) as Product;
    const { shopId, skus } = product;
    const coupon = world.get(coupons).take(buyerId, world.get(coupons).of(shopId)[0]?.id ?? '');
    // The order is placed directly in the store, so the test itself sets what a purchase would
    // leave behind: a used coupon and no stock. The 3 pieces at the end can then only be those of
    // this order.
    coupon.isUsed = true;
    skus[0].stock = 0;
    const [address] = world.get(addresses).of(buyerId);
    const order = world.get(orders).place({
      buyerId,
      shopId,
      address: address as Address,
      lines: [orderLineOf(product, skus[0], 3)],
      reduction: 0,
      freight: 0,
      coupon,
      remarks: '',
    });
    // At 29 minutes the order still stands; the one minute added below makes exactly 30, which is
    // already too late to pay.
    await clock.pass(29 * 60_000);
    expect(world.get(orders).find(buyerId, order.number).status).toBe('unpaid');
    await clock.pass(60_000);
    const wanted = { cartLineId: null, product, sku: skus[0], count: 3 };
    // Pricing comes before the order is looked up again, so the three pieces must be back on sale
    // without anyone having to read the expired order first.
    expect(priced(world, [wanted], () => null)).toHaveLength(1);
    expect(world.get(orders).find(buyerId, order.number).status).toBe('cancelled');
    expect([skus[0].stock, coupon.isUsed]).toEqual([3, false]);
    clock.restore();
  });

  it('never pays back more than was paid', async () => {
    const paid = service.world.get(orders).of(annaId);
    // More than one line is needed, so that something is left to refund after the first line. The
    // status is then forced to paid, whatever the order was before.
    const order = paid.find(({ lines, status }) => lines.length > 1 && status !== 'cancelled') as Order;
    Object.assign(order, { status: 'paid' });
    const [first] = order.lines;
    const ask = (refundAmount: number, orderItemId?: string) =>
      anna.order.applyRefund({
        orderNumber: order.number,
        refundType: orderItemId ? 2 : 1,
        applyType: 1,
        orderItemId,
        refundAmount,
      });
    // Lines hold fen and the app sends yuan, so 1250 becomes 12.5. The 0.01 added below is a
    // single fen too much.
    const price = (first?.paid ?? 0) / 100;
    await expect(ask(price + 0.01, first?.id)).rejects.toThrow('不能超过可退上限');
    await expect(ask(0, first?.id)).rejects.toThrow('金额不正确');
    await ask(price, first?.id);
    await expect(ask(price, first?.id)).rejects.toThrow('暂不可申请售后');
    // Part of the total is already asked for. Of 100 yuan with 30 requested, another 100 is
    // refused, while the 70 left, which canRefundAmount reports, goes through.
    await expect(ask(order.total / 100)).rejects.toThrow('不能超过可退上限');
    const { canRefundAmount } = (await anna.order.orderDetail({ orderNumber: order.number })) ?? {};
    await ask(canRefundAmount ?? 0);
    const asked = service.world.get(refunds).ofOrder(order);
    expect(asked.reduce((sum, { amount }) => sum + amount, 0)).toBeLessThanOrEqual(order.total);
  });

  it('pays back no more than that either when requests are withdrawn and made anew', () => {
    const world = new World();
    const random = new Random('refunds');
    const [buyerId = ''] = world.get(people).keys();
    const [address] = world.get(addresses).of(buyerId);
    const lines = offers(world)
      .slice(0, 3)
      .map((product) => orderLineOf(product, product.skus[0], 1));
    const free = { shopId: '', reduction: 0, coupon: null, remarks: '' };
    const order = world
      .get(orders)
      .place({ ...free, buyerId, address: address as Address, lines, freight: 1_000 });
    world.get(orders).pay(order);
    const all = world.get(refunds);
    const details = { withGoods: false, reason: 1, description: '', mobile: '', photos: '' };
    for (let round = 0; round < 300; round++) {
      const asked = all.ofOrder(order);
      // null stands for the whole order, so requests for single lines and for everything left mix
      // in random order.
      const line = random.pick([null, ...order.lines]);
      // Each round asks for all that can still be had, and withdraws a random request once nothing
      // is left. Without the withdrawals the rounds would soon have nothing more to do.
      const amount = all.refundable(order, line);
      if (amount > 0) all.ask({ order, line, amount, ...details });
      else if (asked.length > 0) all.withdraw(random.pick(asked));
      const sum = all.ofOrder(order).reduce((sum, refund) => sum + refund.amount, 0);
      expect(sum).toBeLessThanOrEqual(order.total);
      // Nothing is lost either: what nobody has asked for can still be asked for.
      expect(sum + all.refundable(order, null)).toBe(order.total);
    }
  });

  it('isn’t sent once its money is back, and its goods are for sale again', async () => {
    const { world, addresses } = service;
    // Plays the shops' part through the development route, since granting refunds and sending
    // parcels is nothing the buyer's app can do.
    const shops = (chore: string) => fetch(`${addresses.api}/dev/shops/${chore}`, { method: 'POST' });
    const bought = world.get(orders).of(annaId);
    const order = bought.find(({ lines, status }) => lines.length === 1 && status !== 'cancelled') as Order;
    // The order is reset so that it can be paid: an infinite payBefore keeps it from lapsing, and
    // earlier parcels would spoil the check that none is sent.
    Object.assign(order, { status: 'unpaid', payBefore: Number.POSITIVE_INFINITY, parcels: [] });
    const wallet: Account = { personId: annaId, type: 'WALLET', asset: 'CASH' };
    // A move from null brings new money in, here exactly the order's total, so the payment can't
    // fail for lack of cash.
    const moves = [{ from: null, to: wallet, amount: order.total }];
    world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
    // Read after the top-up and before the payment, so finding the same balance at the end shows
    // that the full amount went back to this wallet.
    const cash = world.get(ledger).balanceOf(wallet);
    mallPayable(world, order).pay(wallet);
    const { productId, skuId, count } = order.lines[0] as Order['lines'][number];
    const sku = world
      .get(products)
      .get(productId)
      ?.skus.find(({ id }) => id === skuId) as { stock: number };
    // Read after paying and before the refund, so the difference at the end is just what the
    // refund put back on sale.
    const stock = sku.stock;
    const { number: orderNumber, total } = order;
    await expect(anna.order.cancel({ orderNumber }), 'it is paid').rejects.toThrow('状态已变化');
    await anna.order.applyRefund({ orderNumber, refundType: 1, applyType: 1, refundAmount: total / 100 });
    await shops('grant-refunds');
    const refundSn = world.get(refunds).ofOrder(order)[0]?.sn ?? '';
    await expect(anna.order.cancelRefund({ refundSn }), 'it is paid back').rejects.toThrow('状态已变化');
    // Runs once the refund is granted. The order was paid and unsent, so this would ship it if a
    // refund didn't take it out of the queue.
    await shops('send-parcels');
    expect([order.status, order.parcels, sku.stock - stock]).toEqual(['cancelled', [], count]);
    expect(world.get(ledger).balanceOf(wallet), 'it goes back to where it came from').toBe(cash);
  });

  it('is over when the last of what was sent has come back', () => {
    const all = service.world.get(orders);
    const order = all
      .everything()
      .find(({ lines, status }) => lines.length > 1 && status === 'received') as Order;
    // Set back to sent, because goods returning decide the status here: one line back changes
    // nothing, and the last one ends the order.
    order.status = 'sent';
    const [first, ...others] = order.lines as [Order['lines'][number]];
    all.takeBack(order, [first]);
    expect(order.status).toBe('sent');
    all.takeBack(order, others);
    expect(order.status).toBe('cancelled');
  });

  it('goes in two parcels when the shop hasn’t everything at hand, and its invoice is a PDF for whoever wants one', async () => {
    const { world, addresses } = service;
    const account = world.get(accounts).of(annaId);
    const shops = (chore: string) =>
      fetch(`${addresses.api}/dev/shops/${chore}`, {
        method: 'POST',
        body: JSON.stringify({ mobile: account.mobile }),
      });
    const isWhole = (one: Order) => world.get(refunds).ofOrder(one).length === 0;
    const [order, another] = world.get(orders).of(annaId).filter(isWhole) as [Order, Order];
    const [line] = order.lines as [Order['lines'][number]];
    // The line is doubled under another id so that there are surely two to split between parcels,
    // whatever the order held before.
    Object.assign(order, { status: 'paid', parcels: [], lines: [line, { ...line, id: '77' }] });
    // Ben gets this order so that it is equally ready to send but belongs to another account. It
    // must stay without parcels, as the mobile number in the request limits the chore to Anna.
    Object.assign(another, { status: 'paid', parcels: [], buyerId: benId });
    const orderNumber = order.number;
    const countAndStatus = async () => [
      (await anna.delivery.orderInfo({ orderNumber }))?.length,
      (await anna.order.orderDetail({ orderNumber }))?.status,
    ];
    await shops('send-first-parcels');
    // One parcel under way leaves the status at 2; it moves to 3 when the second parcel has gone
    // as well.
    expect(await countAndStatus()).toEqual([1, 2]);
    await shops('send-parcels');
    expect(await countAndStatus()).toEqual([2, 3]);
    expect(another.parcels).toEqual([]);

    order.status = 'received';
    await anna.orderInvoice.apply({ orderNumber, headerName: '安娜', headerType: 2 });
    await shops('issue-pdf-invoices');
    const { orderInvoiceId = '' } = (await anna.order.orderDetail({ orderNumber })) ?? {};
    const { filePath = '' } = (await anna.orderInvoice.info({ orderInvoiceId })) ?? {};
    // filePath is resolved against the file address, so a relative path works. The first five
    // characters checked below are how a PDF file begins.
    const file = await fetch(new URL(filePath, addresses.files));
    expect(file.headers.get('content-type')).toBe('application/pdf');
    expect((await file.text()).slice(0, 5)).toBe('%PDF-');
  });
});

it('What is sent again after a lost answer is there once: an address, a piece in the cart', async () => {
  const { world } = service;
  const [address] = world.get(addresses).of(benId);
  const { id: prodId, shopId, skus } = offers(world).find(({ skus }) => skus[0].stock > 5) as Product;
  const line = { basketId: '0', prodId, shopId, skuId: skus[0].id, stationId: '0', count: 1 };
  // Gives the number of addresses and the pieces of this sku in the cart, 0 when the cart has no
  // such line yet.
  const counts = () => [
    world.get(addresses).of(benId).length,
    world
      .get(carts)
      .of(benId)
      .find(({ sku }) => sku === skus[0])?.count ?? 0,
  ];
  const before = counts();
  for (const callNumber of ['same', 'same']) {
    await ben.address.addAddr({ ...address, addr: '和平里1号', callNumber });
    await ben.shopCart.changeItem({ ...line, callNumber });
  }
  // Two calls with the same callNumber add one, not two. The cart would otherwise show 2 pieces
  // more, as its count is a change and not a new amount.
  expect(counts()).toEqual(before.map((count) => count + 1));
});

it('An address book ends at ten, and only its owner reads it', async () => {
  const [first] = service.world.get(addresses).of(annaId);
  const address = { ...first, addr: '和平里1号', commonAddr: 1 };
  await expect(anna.address.addAddr({ ...address, mobile: '12345678901' })).rejects.toThrow('手机号');
  // Earlier tests and the starting data leave some addresses behind, so the loop fills just the
  // places that remain: with 3 there it adds 7.
  const room = 10 - service.world.get(addresses).of(annaId).length;
  for (let count = 0; count < room; count++) await anna.address.addAddr(address);
  await expect(anna.address.addAddr(address)).rejects.toThrow('最多保存10个');
  const list = (await anna.address.list({ isDefaultFirst: true })) as { commonAddr: number }[];
  // Each added address asked to be the default, yet one mark is left: a new default takes it from
  // the one before, and the list puts it first.
  expect(list.map(({ commonAddr }) => commonAddr)).toEqual([1, ...Array(9).fill(0)]);
  await expect(ben.address.addrInfo({ addrId: first?.id ?? '' })).rejects.toThrow('地址不存在');
});

describe('Diamonds', () => {
  const walletOf = (personId: string): Account => ({ personId, type: 'WALLET', asset: 'DIAMOND' });

  it('pay for a premium number once, and only for one that is free', async () => {
    const { world } = service;
    const isFree = (one: PrettyNumber) => !world.get(prettyNumbers).holdingOf(one);
    const number = world.get(prettyNumbers).all.find(isFree) as PrettyNumber;
    const [{ id: pricingItemId, price }] = number.packages as [Package];
    const prettyNo = number.number;
    const balance = world.get(ledger).balanceOf(walletOf(annaId));
    // A move to null takes diamonds out of the world. The wallet is emptied so that the first
    // attempt to pay must fail.
    const take = { from: walletOf(annaId), to: null, amount: balance };
    world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves: [take] });

    const orderNo = (await anna.prettyNo.purchase({ prettyNo, pricingItemId })) ?? '';
    // Ordering doesn't reserve the number, so both hold an order for it. Whoever pays first gets
    // it, and Ben's order is refused at payment.
    const tooLate = (await ben.prettyNo.purchase({ prettyNo, pricingItemId })) ?? '';
    await expect(anna.prettyNo.pay({ orderNo })).rejects.toMatchObject({ code: '1019001005' });
    expect(isFree(number)).toBe(true);

    // Five more than the price, so that after paying twice a balance of 5 shows the second call
    // took nothing and still didn't fail.
    const give = { from: null, to: walletOf(annaId), amount: price + 5 };
    world.get(ledger).book({ bizType: 'recharge', bizNo: '', remark: '', moves: [give] });
    await anna.prettyNo.pay({ orderNo });
    await anna.prettyNo.pay({ orderNo });
    expect(world.get(ledger).balanceOf(walletOf(annaId))).toBe(5);
    await expect(ben.prettyNo.pay({ orderNo })).rejects.toThrow('订单不存在');
    await expect(ben.prettyNo.pay({ orderNo: tooLate })).rejects.toThrow('已售出');
  });

  it('are neither made nor lost, and an entry is booked whole or not at all', () => {
    const world = new World();
    const money = world.get(ledger);
    const everybody = [...world.get(people).keys()].slice(0, 5);
    const random = new Random('moves');
    const total = () => everybody.reduce((sum, id) => sum + money.balanceOf(walletOf(id)), 0);
    const before = total();
    let refused = 0;
    for (let round = 0; round < 1000; round++) {
      // Three different people, because they come from one shuffled list. The first move may
      // supply what the second spends, as both go through b.
      const [a, b, c] = random.shuffled(everybody).map(walletOf) as [Account, Account, Account];
      const moves = [
        { from: a, to: b, amount: random.int(1, 4_000) },
        { from: b, to: c, amount: random.int(1, 4_000) },
      ];
      const held = money.balanceOf(a);
      try {
        money.book({ bizType: 'gift_send', bizNo: '', remark: '', moves });
      } catch {
        refused++;
        // When the second move can't be covered, the first must not stay behind either, so a holds
        // as much as before the attempt.
        expect(money.balanceOf(a)).toBe(held);
      }
    }
    expect(total()).toBe(before);
    // Makes sure the refusals checked in the catch really happened often enough, since a run in
    // which all bookings succeed would skip that check.
    expect(refused).toBeGreaterThan(50);
    for (const id of everybody) expect(money.balanceOf(walletOf(id))).toBeGreaterThanOrEqual(0);
  });
});
