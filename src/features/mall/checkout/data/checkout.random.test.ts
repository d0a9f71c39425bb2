/**
 * Two phones of one buyer and a rival, some thousand taps, and a network that loses, delays and repeats. After each step
 * orders, goods, coupons, cart and money are counted. For more than a short walk:
 *
 *     STEPS=5000 SEEDS=a,b,c npx vitest run src/features/mall/checkout/data/checkout.random.test.ts
 */
import { AsyncLocalStorage } from 'node:async_hooks';
import { afterAll, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { payApiProvider } from '@/core/network/api/pay/pay-api';
import { WechatOrderPayRequest } from '@/core/network/api/pay/pay-order-request';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { BalancePayment } from '@/shared/payment/balance-payment';
import { queryMallOrderAlreadyPaidViaPayApi } from '@/shared/payment/query-mall-order-already-paid';
import { mallOrderIntent } from '@/shared/payment/unified-payment';
import { Random } from '../../../../../service/random';
import { type RunningService, startService } from '../../../../../service/start-service';
import { type Address, addresses } from '../../../../../service/world/mall/addresses';
import { carts } from '../../../../../service/world/mall/carts';
import { checkouts } from '../../../../../service/world/mall/checkouts';
import { coupons } from '../../../../../service/world/mall/coupons';
import { type Order, orders } from '../../../../../service/world/mall/orders';
import { type Product, products } from '../../../../../service/world/mall/products';
import { appPayments } from '../../../../../service/world/money/app-payments';
import { ledger } from '../../../../../service/world/money/ledger';
import { payPasswords } from '../../../../../service/world/money/pay-passwords';
import { people } from '../../../../../service/world/people/people';
import { sessions } from '../../../../../service/world/people/sessions';
import { checkoutAddressProvider, chosenAddressIdProvider } from '../../addresses/data/checkout-address';
import { cartEditsProvider, cartProvider } from '../../cart/data/cart';
import { fullAddressLine } from '../../shop/domain/address';
import { emptyCart } from '../../shop/domain/cart';
import { type Opening, openCheckout, type PlacedOrders } from '../../shop/domain/open-checkout';
import { currentPrice } from '../domain/checkout-state';
import { checkoutProvider } from './checkout';
import { checkoutRepositoryProvider } from './checkout-repository';

/**
 * WEATHER is the chance that a request other than a GET meets trouble. All three arrive as
 * strings, so the numbers are converted where they are used.
 */
const { STEPS = '150', SEEDS = 'a', WEATHER = '0.35' } = process.env;
/**
 * Must be taken before the fake clock is installed. Real requests need real turns of the event
 * loop while the time that the app sees stands still.
 */
const realTimeout = globalThis.setTimeout;
const tick = () => new Promise<void>((done) => realTimeout(done, 0));
const clock = FakeClock.install();
afterAll(() => clock.restore());
// Every lost answer would write a line.
for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();

/**
 * Holds who is signed in on one phone. The container uses it both as its account and as the source
 * of the current user id, so one call to become switches everything.
 */
class Account extends Controller<string | null> {
  protected build(): string | null {
    return null;
  }
  become(id: string): void {
    this.state = id;
  }
}
const accountProvider = provideController('testAccount', () => new Account(), { keep: 'app' });

let service: RunningService;
let goods: readonly Product[] = [];
let phones: Phone[] = [];
let [buyer, rival] = ['', ''];
/**
 * Running counts deliveries under way and sent counts those ever begun; settle needs both to know
 * when nothing more follows. Compared counts the orders checked against what was shown.
 */
let [running, sent, wishes, compared] = [0, 0, 0, 0];
const faults = new Map<string, number>();
/**
 * Counts a broken rule instead of throwing, so the walk goes on and the end lists the faults by
 * name with how often they occurred.
 */
const expectThat = (holds: boolean, name: string) => {
  if (!holds) faults.set(name, (faults.get(name) ?? 0) + 1);
};
/** The orders of each wish to buy, however often it was tapped and sent; and of each line of a cart. */
const made = new Map<string, string>();
/** The wish that a request follows from, also when the phone has long gone on to another. */
const tapped = new AsyncLocalStorage<string>();
const everyOrder = () => service.world.get(orders).everything();
const placedIn = ({ numbers }: PlacedOrders) =>
  everyOrder().filter(({ number }) => numbers.split(',').includes(number));
const sum = (amounts: readonly number[]) => amounts.reduce((all, amount) => all + amount, 0);
const wordsOf = ({ province, city, area, street }: Address) =>
  fullAddressLine({ province, city, area, addr: street });
/**
 * Makes comparable text from the app's lines, which have a quantity, and the service's, which have
 * a count. Sorting makes the order of lines irrelevant: "a×2,b×1" either way.
 */
const goodsOf = (lines: readonly { skuId: string; quantity?: number; count?: number }[]) =>
  String(lines.map(({ skuId, quantity, count }) => `${skuId}×${quantity ?? count}`).sort());

/**
 * One phone with the app's own providers in a container and a real HTTP client, whose transport
 * runs through send and its faults. Held contains what is still on its way; the walk decides when
 * to let it go. At most one checkout is open at a time.
 */
class Phone {
  container!: Container;
  held: (() => void)[] = [];
  weather = Number(WEATHER);
  wish = '';
  /** What was shown at the last tap on the pay button. */
  agreed: { amount: number; address: string; goods: string } | null = null;
  private open = '';
  private token: string | null = null;
  private stop = () => {};

  constructor(
    private readonly random: Random,
    public userId: string,
  ) {
    this.start();
  }

  /** Also after it was killed: nothing is left of what it knew. */
  start(): void {
    // The listener belongs to the old container, so it has to stop before that container is
    // disposed. In the constructor there is no container yet.
    this.leave();
    this.container?.dispose();
    const client = new ApiHttpClient(service.addresses.api, {
      // The wish is looked up when the request is sent, in the async context of the tap that
      // caused it. Reading this.wish instead would credit a late request to a newer tap.
      transport: (request) => this.send(request, tapped.getStore() ?? ''),
      // The token is read for each request, so renew works without a new client.
      authorize: async () => ({ referer: service.addresses.page, authorization: this.token ?? '' }),
    });
    this.container = new Container({
      overrides: [
        override(apiHttpClientProvider, () => client),
        override(currentUserIdProvider, (ref) => ref.watch(accountProvider)),
      ],
      account: accountProvider,
      onError: () => expectThat(false, 'a listener failed'),
    });
    this.signIn(this.userId);
  }

  signIn(id: string): void {
    this.userId = id;
    // Comes after userId is set, since the session is opened for that id, and before become, which
    // may make providers send requests at once.
    this.renew();
    this.container.handle(accountProvider).become(id);
    // Checked right after the switch, before an address is chosen: goods, orders or an address
    // found here would belong to the previous user.
    const isEmpty = !this.state?.question.goods && !this.state?.orders;
    expectThat(isEmpty && !this.container.read(checkoutAddressProvider).data, 'the next user sees nothing');
    this.live(0);
  }

  renew(): void {
    this.token = service.world.get(sessions).open(this.userId);
  }

  live(at: number): void {
    // A person may have fewer addresses than asked for; then the earlier choice stays.
    const addrId = service.world.get(addresses).of(this.userId)[at]?.id;
    if (addrId) this.container.handle(chosenAddressIdProvider).choose(addrId);
  }

  get checkout() {
    return this.open ? this.container.handle(checkoutProvider(this.open)) : null;
  }
  get state() {
    return this.checkout?.state ?? null;
  }

  show(opening: Opening): void {
    this.leave();
    this.open = openCheckout(this.container, opening);
    // Listens the way an open screen would. The callback does nothing, as the state is read
    // through the getter.
    this.stop = this.container.listen(checkoutProvider(this.open), () => {});
  }

  leave(): void {
    this.stop();
    // What was agreed goes too, or the next checkout's orders would be compared with what an
    // earlier one showed.
    Object.assign(this, { open: '', agreed: null, stop: () => {} });
  }

  private async send(request: Request, wish: string): Promise<Response> {
    // A request body can be read only once, so the copy for a second delivery is made before the
    // first.
    const again = request.clone();
    const later = () => new Promise<void>((go) => this.held.push(go));
    // GETs are never disturbed. They change nothing, and the comparisons with the service rely on
    // them.
    if (request.method === 'GET' || !this.random.chance(this.weather)) return deliver(request, wish);
    // 0 never arrives; 1 looks failed to the app but arrives later; 2 arrives late; 3 arrives but
    // its answer is lost; 4 has its answer delayed; 5 arrives twice, and the app gets the second
    // answer.
    const kind = this.random.int(0, 5);
    if (kind === 0) throw new TypeError('lost on its way');
    if (kind === 1) {
      void later().then(() => deliver(request, wish));
      throw new TypeError('given up before it arrived');
    }
    if (kind === 2) await later();
    const answer = await deliver(request, wish);
    if (kind === 3) throw new TypeError('its answer was lost');
    if (kind === 4) await later();
    return kind === 5 ? deliver(again, wish) : answer;
  }
}

async function deliver(request: Request, wish: string): Promise<Response> {
  running++;
  sent++;
  const body = await request.clone().text();
  // The app's abort signal is cut off: a request that has left the phone still reaches the service
  // after the app has given up on it.
  const response = await fetch(new Request(request, { signal: null }));
  const text = await response.text();
  // Takes the numbers with or without quotes, such as "12,13". An empty value has no digit to
  // match, so it gives undefined and isn't recorded.
  const numbers = /"orderNumbers":"?([\d,]+)/.exec(text)?.[1];
  if (request.url.endsWith('/order/submit') && numbers) {
    const { uuid } = JSON.parse(body);
    // Checkouts are kept by person and uuid. Who sent the request isn't known here, so both
    // persons are tried.
    const parts = [buyer, rival].flatMap(
      (id) => service.world.get(checkouts).get(`${id}/${uuid}`)?.parts ?? [],
    );
    const inCart = parts.flatMap(({ lines }) => lines.flatMap(({ cartLineId }) => cartLineId ?? []));
    for (const name of [wish, ...inCart]) {
      // The first answer for a name compares with itself and is recorded. If "wish 3" got order 12
      // and a repeat brings 13, that is a fault; the same goes for a cart line ordered from two
      // phones.
      expectThat((made.get(name) ?? numbers) === numbers, 'a wish, and a line of the cart, is ordered once');
      made.set(name, numbers);
    }
  }
  running--;
  // The body was used up by reading it as text, so the app gets a new response with the same
  // status and headers.
  return new Response(text, response);
}

/** Pays as the payment screens do; the payer changes their mind, pays twice, or much later. */
const payWith = (phone: Phone, random: Random) => async (placed: PlacedOrders, method: string) => {
  const { container } = phone;
  const { numbers, amount } = placed;
  const owed = sum(placedIn(placed).map(({ total }) => total));
  // The app has decimals and the service hundredths: 10.5 has to equal 1050. Rounding removes what
  // floating point adds.
  expectThat(Math.round(amount * 100) === owed, 'the amount to pay is what is owed');
  const api = container.read(payApiProvider);
  const request = WechatOrderPayRequest.toJson(numbers);
  if (method === 'balance') {
    const intent = mallOrderIntent(numbers, amount);
    const context = { intent, orderNumbers: numbers, amount, balance: 0, payEntry: 0, rechargeOrderNo: '' };
    const payment = new BalancePayment(container, { ...context, payEntry: 0 });
    // One or two tries in a row, whose errors are dropped. Whether it worked is asked afterwards,
    // since a lost answer says nothing about the money.
    for (let tap = random.int(1, 2); tap > 0; tap--) await payment.pay('123456').catch(() => {});
    return (await payment.isPaid()) ? 'paid' : 'unpaid';
  }
  const id = String((await api.payOrder({ request }).catch(() => null))?.prepayid ?? '');
  const pay = () => service.world.get(appPayments).pay(id);
  // -1 keeps the payment back until held requests are let go, 0 means that the payer changed their
  // mind, and 2 pays twice. In the first case "unpaid" may be returned although the money still
  // comes.
  const times = random.int(-1, 2);
  if (id && times < 0) phone.held.push(pay);
  for (let time = 0; id && time < times; time++) pay();
  return (await queryMallOrderAlreadyPaidViaPayApi(api, request)) ? 'paid' : 'unpaid';
};

/**
 * Each entry is one action on a phone or in the world around it. The walk finds them by name, and
 * bag weighs them by name, so renaming one can change how often it is drawn. A promise that
 * rejects counts as a fault.
 */
const steps: Readonly<Record<string, (phone: Phone, random: Random) => unknown>> = {
  putInCart({ container }, random) {
    const { id: prodId, shopId, skus } = random.pick(goods);
    const wanted = { prodId, shopId, skuId: random.pick(skus).id, quantity: random.int(1, 2) };
    return container
      .handle(cartEditsProvider)
      .add(wanted)
      .catch(() => {});
  },
  async openCart(phone) {
    const goods = await phone.container
      .handle(cartEditsProvider)
      .prepareCheckout()
      .catch(() => null);
    if (goods) phone.show({ goods });
  },
  async changeCart({ container }, random) {
    const { lines } = await container.future(cartProvider).catch(() => emptyCart);
    const edits = container.handle(cartEditsProvider);
    // The taps follow each other without waiting, so the edits have to gather them. Plus is twice
    // as likely as minus, and an empty cart gets no taps.
    for (let taps = lines.length > 0 ? random.int(1, 5) : 0; taps > 0; taps--)
      edits.step(random.pick(lines), random.pick([-1, 1, 1]));
    const line = lines.length > 0 && random.chance(0.3) && random.pick(lines);
    if (line) await edits.check([line], random.chance(0.8)).catch(() => {});
  },
  openProduct(phone, random) {
    const { id: prodId, shopId, skus } = random.pick(goods);
    const draft = { prodId, shopId, skuId: random.pick(skus).id, quantity: random.int(1, 2) };
    phone.show({ goods: { ...draft, remarks: '', stationId: '0', dvyType: 1 } });
  },
  quantity({ checkout, state }, random) {
    const lines = state?.price?.confirmation.shopGroups.flatMap(({ lines }) => lines);
    return lines && checkout?.changeQuantity(random.pick(lines), random.int(1, 3));
  },
  address: (phone, random) => phone.live(random.int(0, 1)),
  /** On another phone: what is shown here is out of date then. */
  moves({ userId }, random) {
    const home = random.pick(service.world.get(addresses).of(userId));
    service.world.get(addresses).change(userId, { ...home, street: `和平里${random.int(1, 99)}号` });
  },
  coupon: ({ checkout, state }, random) =>
    checkout?.chooseCoupon(random.pick([null, ...(state?.price?.confirmation.coupons ?? [])])),
  order(phone) {
    const { state, checkout } = phone;
    // Only a tap on a shown price is a new wish. A tap in another stage, such as after an unclear
    // answer, keeps the old one, so it must lead to the same orders.
    const shown = state?.stage === 'choosing' && currentPrice(state);
    if (shown) {
      phone.wish = `wish ${++wishes}`;
      const { address } = state.question;
      const lines = shown.shopGroups.flatMap(({ lines }) => lines);
      // Noted before the order is sent, because prices, addresses and stock may change while it is
      // on its way.
      phone.agreed = {
        amount: shown.actualTotal,
        address: address ? fullAddressLine(address) : '',
        goods: goodsOf(lines),
      };
    }
    // Everything that follows from this call carries the wish along, including requests that are
    // delivered much later.
    return tapped.run(phone.wish, () => checkout?.order());
  },
  async bothOrder(_, random) {
    // Both carts are opened and settled first, then both orders leave without waiting for each
    // other. When one buyer uses both phones, the same cart lines are ordered at the same time.
    for (const phone of phones.slice(0, 2)) await steps.openCart?.(phone, random);
    await settle();
    for (const phone of phones.slice(0, 2)) void steps.order?.(phone, random);
  },
  pay: (phone, random) => phone.checkout?.pay(random.pick(['wechat', 'balance']), payWith(phone, random)),
  payOld(phone, random) {
    const old = everyOrder().filter(({ buyerId, status }) => buyerId === phone.userId && status === 'unpaid');
    const order = old.length > 0 && random.pick(old);
    const due = order && { numbers: order.number, amount: order.total / 100, payBefore: order.payBefore };
    if (due) phone.show({ orders: due });
  },
  /** From the list of orders, also on another phone: what is shown here is out of date then. */
  async cancel({ container, state }) {
    const { cancelOrder } = container.read(checkoutRepositoryProvider);
    for (const number of state?.orders?.numbers.split(',') ?? []) await cancelOrder(number).catch(() => {});
  },
  leave: (phone) => phone.leave(),
  kill: (phone) => phone.start(),
  otherUser: (phone) => phone.signIn(phone.userId === buyer ? rival : buyer),
  priceMoves({ state }, random) {
    const shown = state?.price?.confirmation.shopGroups[0]?.lines[0]?.skuId;
    const all = goods.flatMap(({ skus }) => skus);
    // Prefers the product shown on this phone, so that its price is out of date just when the
    // buyer may tap. The amounts are hundredths.
    (all.find(({ id }) => id === shown) ?? random.pick(all)).price += random.pick([-100, 100, 250]);
  },
  saleEnds: (_, random) => goods.map((product) => Object.assign(product, { onSale: random.chance(0.8) })),
  async timePasses(_, random) {
    await clock.pass(random.pick([20_000, 60_000, 31 * 60_000]));
    // The sessions are opened anew, so that the walk goes on testing the checkout rather than a
    // lost sign-in.
    for (const phone of phones) phone.renew();
  },
};
/**
 * Four lots for openCart, openProduct, order, pay and quantity, and one for the other steps. The $
 * keeps payOld at one lot.
 */
const bag = Object.keys(steps).flatMap((name) =>
  Array(/^(open|order|pay$|quan)/.test(name) ? 4 : 1).fill(name),
);

async function settle(): Promise<void> {
  // Time passes in short steps so that delayed work can start. Then three turns in a row must find
  // nothing running, as one quiet turn may lie between two requests. If anything was sent
  // meanwhile, the round is repeated. Held requests don't count as running, so they can't block
  // this.
  for (let before = -1; before !== sent; ) {
    before = sent;
    await clock.pass(260);
    for (let quiet = 0; quiet < 3; quiet = running === 0 ? quiet + 1 : 0) await tick();
  }
}

/** How many pieces of each thing there are, in the shops and in orders that stand. */
function pieces(): string {
  // Cancelled orders are left out because their goods must be back in stock: 10 pieces become 8 in
  // stock and 2 ordered, and after cancelling 10 and 0. The sum stays the same.
  const alive = everyOrder().filter(({ status }) => status !== 'cancelled');
  const lines = alive.flatMap(({ lines }) => lines);
  const ordered = (id: string) => sum(lines.map(({ skuId, count }) => (skuId === id ? count : 0)));
  return String(goods.flatMap(({ skus }) => skus.map(({ id, stock }) => stock + ordered(id))));
}

/** What must hold at every moment, whatever is still on its way. */
function countMoney(cash: () => number, cashAtFirst: number): void {
  // These are the coupon objects themselves, so a coupon in two standing orders makes the set
  // smaller than the list.
  const used = everyOrder().flatMap(({ status, coupon }) =>
    status !== 'cancelled' && coupon ? [coupon] : [],
  );
  expectThat(
    new Set(used).size === used.length && used.every(({ isUsed }) => isUsed),
    'a coupon is used once',
  );
  const payments = service.world.get(ledger).entries.filter(({ bizType }) => bizType === 'asset_pay');
  expectThat(new Set(payments.map(({ bizNo }) => bizNo)).size === payments.length, 'an order is paid once');
  const moves = payments.flatMap(({ moves }) => moves);
  // Called without an id, it sums the moves that come from no person, since undefined equals
  // undefined. That is the money from outside, which the payment apps must have taken.
  const from = (id?: string) => sum(moves.map(({ from, amount }) => (from?.personId === id ? amount : 0)));
  expectThat(cash() === cashAtFirst - from(buyer), 'the balance is what was not spent');
  const taken = service.world.get(appPayments).all.map((one) => (one.isPaid ? one.amount - one.refunded : 0));
  expectThat(from() === sum(taken), 'the payment apps took what the orders cost');
}

/** What the screen says, against what the service has. */
async function compare(phone: Phone, isCalm: boolean): Promise<void> {
  const { state, agreed } = phone;
  const placed: readonly Order[] = state?.orders ? placedIn(state.orders) : [];
  // This part holds even while requests are on their way: once there are orders, they must match
  // what was shown at the tap.
  if (agreed && placed.length > 0) {
    compared++;
    const total = sum(placed.map(({ total }) => total));
    expectThat(total === Math.round(agreed.amount * 100), 'what was shown is charged');
    expectThat(goodsOf(placed.flatMap(({ lines }) => lines)) === agreed.goods, 'what was shown is ordered');
    expectThat(
      placed.every(({ address }) => wordsOf(address) === agreed.address),
      'it goes where was shown',
    );
    // One comparison for each tap is enough, and later changes to the orders aren't measured
    // against it.
    phone.agreed = null;
  }
  // The rest compares the screen with the service, which is fair only when nothing is held on any
  // phone.
  if (!isCalm || !state) return;
  const is = (status: string) => placed.every((order) => order.status === status);
  expectThat(!['ordering', 'paying'].includes(state.stage), 'nothing hangs');
  expectThat(state.stage !== 'paid' || is('paid'), 'what is said to be paid is paid');
  expectThat(state.stage !== 'expired' || !is('unpaid'), 'what is over is over');
  // An open choice of goods must have either a price or a failure by now; with neither, the buyer
  // would wait for nothing.
  const waits = state.stage === 'choosing' && state.question.goods && !state.failure && !currentPrice(state);
  expectThat(!waits, 'a price comes');
  // Reads the cart anew, so that it is the app's reading of the service's cart that is compared
  // and not an older state.
  const cart = await phone.container.refresh(cartProvider);
  expectThat(
    goodsOf(cart.lines) === goodsOf(service.world.get(carts).of(phone.userId)),
    'the cart is the same',
  );
}

it.each(SEEDS.split(','))('A checkout keeps its word: %s', { timeout: 900_000 }, async (seed) => {
  service = await startService({ port: 0, app: null });
  const { world } = service;
  for (const ofLastWorld of [made, faults]) ofLastWorld.clear();
  const random = new Random(seed);
  [buyer = '', rival = ''] = world.get(people).keys();
  const account = { personId: buyer, type: 'WALLET', asset: 'CASH' } as const;
  // The money comes from nowhere and is more than the walk is likely to spend. It is booked as a
  // refund because countMoney counts only entries of the type asset_pay.
  const rich = [{ from: null, to: account, amount: 90_000_000 }];
  world.get(ledger).book({ bizType: 'refund', bizNo: '', remark: '', moves: rich });
  world.get(payPasswords).keep(buyer, '123456');
  // Adds the buyer's first address once more, so that there is a second one to switch to.
  for (const home of world.get(addresses).of(buyer).slice(0, 1)) world.get(addresses).add(buyer, home);
  goods = [...world.get(products).values()].filter(({ onSale }) => onSale).slice(0, 9);
  // Some products get as few as three pieces, so they can run out during the walk.
  for (const sku of goods.flatMap(({ skus }) => skus)) sku.stock = random.int(3, 400);
  for (const { id, left } of goods.flatMap(({ shopId }) => world.get(coupons).of(shopId)))
    if (left > 0)
      try {
        world.get(coupons).take(buyer, id);
      } catch {} // Taken before.
  const cash = () => world.get(ledger).balanceOf(account);
  // Measured after the money is booked and the stock is set, as the later checks compare with
  // these two values.
  const [cashAtFirst, piecesAtFirst] = [cash(), pieces()];
  phones = [buyer, buyer, rival].map((id) => new Phone(random, id));
  for (let step = 0; step < Number(STEPS); step++) {
    const phone = random.pick(phones);
    const { state, checkout } = phone;
    // A checkout that failed without a price can't go on by itself. It is either loaded again or
    // left, or the phone would be stuck there.
    if (state?.failure && !currentPrice(state)) random.chance(0.5) ? checkout?.reload() : phone.leave();
    // The tap that brings the checkout forward from its stage. Four times in ten it is taken, or
    // the cart is opened if there is none; otherwise the bag decides. Purely random taps would
    // seldom reach a paid order.
    const next = { choosing: 'order', unclear: 'order', unpaid: 'pay' }[phone.state?.stage as string];
    const name = random.chance(0.4) ? (next ?? 'openCart') : random.pick(bag);
    // Not awaited, so the next step can overlap with this one.
    void Promise.resolve(steps[name]?.(phone, random)).catch((error) =>
      expectThat(false, `${name} never fails, not with ${error}`),
    );
    // Often the next tap comes before the answer.
    if (random.chance(0.3)) continue;
    // Splice empties the list before anything is let go, so whatever is held again waits for
    // another round. In the other cases requests stay on their way, and compare makes only its
    // first checks.
    if (random.chance(0.7)) for (const { held } of phones) for (const go of held.splice(0)) go();
    await settle();
    expectThat(pieces() === piecesAtFirst, 'no goods are lost or made');
    countMoney(cash, cashAtFirst);
    const isCalm = phones.every(({ held }) => held.length === 0);
    for (const one of phones) {
      // The phone's own requests during the comparison must get through, otherwise a lost one
      // would look like a difference. The usual trouble returns right afterwards.
      one.weather = 0;
      await compare(one, isCalm);
      one.weather = Number(WEATHER);
    }
  }
  await settle();
  for (const { container } of phones) container.dispose();
  await service.stop();
  // Compared as an object, so a failure shows the name and count of each broken rule at once.
  expect(Object.fromEntries(faults)).toEqual({});
  // Guards against a walk that finds no faults because hardly anything was ordered: 150 steps need
  // more than 3 comparisons.
  expect(compared).toBeGreaterThan(Number(STEPS) / 50);
});
