/*
 * Runs the app's own payment code against a running service with a clock that the tests move, and
 * compares what the app is told with the ledger, orders and recharges inside the service. A phone
 * is a container whose HTTP transport and host bridge are replaced, so a test decides which
 * answers get lost and what a payment app reports. What a payer does inside such an app is played
 * through the service's `/dev/payments` endpoints. Before each test the world is reset and one
 * payer is given a known pay password, so balances are compared with what they were at the start
 * of a test, not with fixed sums.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { FakeClock } from '@/core/async/fake-clock';
import { PayPasswordCipher } from '@/core/crypto/pay-password-cipher';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { HostBridge, type HostTransport, hostBridgeProvider } from '@/host/host-bridge';
import { pageRoute } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import { typedRoute } from '@/router/typed-route';
import { anna } from '@/shared/account/open-test-account';
import { displayedDiamondBalanceProvider, refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { developerModeProvider } from '@/shared/device/developer-switches';
import { BalancePayment } from '@/shared/payment/balance-payment';
import { mallOrderIntent, type UnifiedPaymentIntent } from '@/shared/payment/unified-payment';
import { UnifiedPaymentRunner } from '@/shared/payment/unified-payment-runner';
import { unifiedPaymentServiceProvider } from '@/shared/payment/unified-payment-service';
import { userBalancePayServiceProvider } from '@/shared/payment/user-balance-pay-service';
import { authControllerProvider } from '@/shared/ports/auth';
import { Random } from '../../random';
import type { RunningService } from '../../start-service';
import { startStillService } from '../../start-still-service';
import { addresses } from '../../world/mall/addresses';
import { type Order, orderLineOf, orders } from '../../world/mall/orders';
import { type Product, products } from '../../world/mall/products';
import { appPayments } from '../../world/money/app-payments';
import { type Account, ledger } from '../../world/money/ledger';
import { yuan } from '../../world/money/money';
import { payPasswords } from '../../world/money/pay-passwords';
import { type Recharge, type RechargePackage, recharges } from '../../world/money/recharges';
import { people } from '../../world/people/people';
import { sessions } from '../../world/people/sessions';

const PASSWORD = '730194';
let clock: FakeClock;
let service: RunningService;
let me = '';
beforeAll(async () => {
  ({ clock, service } = await startStillService());
});
afterAll(() => service.stop());
beforeEach(() => {
  service.world.reset();
  // Read after the reset, so that the id belongs to the world that the test will use.
  me = [...service.world.get(people).keys()][3] ?? '';
  service.world.get(payPasswords).keep(me, PASSWORD);
});

const diamonds = (): Account => ({ personId: me, type: 'WALLET', asset: 'DIAMOND' });
const cash = (): Account => ({ personId: me, type: 'WALLET', asset: 'CASH' });
/**
 * Reads the ledger itself, past the API, so it shows what is booked and not what the app believes.
 */
const held = (account: Account) => service.world.get(ledger).balanceOf(account);

const cheapest = () => service.world.get(recharges).packages[0] as RechargePackage;

/**
 * `given` is what the app hands over through the host bridge, and the result is what the bridge
 * hands back. A promise that never settles plays an app that doesn't report back.
 */
type PayApp = (given: unknown, app: 'wechat' | 'alipay', phone: Container) => Promise<unknown>;

/** The app of one phone, whose network and payment apps do as they are told. */
function openPhone(
  payApp: PayApp,
  meet: (send: () => Promise<Response>) => Promise<Response> = (send) => send(),
) {
  // The session is opened in the world directly, so no phone has to log in first.
  const token = service.world.get(sessions).open(me);
  // Each request of this client passes through `meet`, which may send it, drop it, or send it and
  // return something else.
  const client = new ApiHttpClient(service.addresses.api, {
    // Whole, so that nothing of an answer is still on its way once the call has ended.
    transport: (request) =>
      meet(async () => {
        const answer = await fetch(request);
        return new Response(await answer.arrayBuffer(), answer);
      }),
    authorize: async () => ({ authorization: token }),
  });
  // A channel with 'wechat' in its name goes to WeChat, any other to Alipay. `container` is
  // declared only below, which works because `call` runs after it has been assigned.
  const host: HostTransport = {
    call: async (channel, _, given) =>
      payApp(given, channel.includes('wechat') ? 'wechat' : 'alipay', container),
    listen: () => {},
  };
  // The signed-in account is Anna's with its id replaced, so that the app and the session token
  // speak of the same person.
  const container: Container = new Container({
    overrides: [
      override(apiHttpClientProvider, () => client),
      override(authControllerProvider, () => AsyncValue.data({ ...anna, id: me })),
      override(hostBridgeProvider, () => new HostBridge(host)),
      override(developerModeProvider, () => true),
    ],
  });
  return {
    container,
    payment: () => container.read(unifiedPaymentServiceProvider),
    // Tries the passwords in order and swallows what each try throws, because the result is taken
    // from `isPaid` afterwards. The loop doesn't stop at a success, so the right password belongs
    // last.
    async payFromBalance(intent: UnifiedPaymentIntent, ...passwords: string[]) {
      const context = await container.read(unifiedPaymentServiceProvider).prepareBalancePayment(intent);
      const payment = new BalancePayment(container, context);
      for (const password of passwords) await payment.pay(password).catch(() => {});
      return container
        .read(unifiedPaymentServiceProvider)
        .finishBalancePayment(context, await payment.isPaid());
    },
  };
}

/**
 * Uses plain `fetch` and not the phone's client, so a cut network never touches what the payer
 * does. A refusal throws with the words of the reply.
 */
async function tell(path: string, body: object): Promise<{ id: string }> {
  const reply = await fetch(`${service.addresses.api}/dev/payments/${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(await reply.text());
  return reply.json();
}

/**
 * One piece of a random product, with the line's amount replaced by a random one, so that sums
 * differ from order to order. Reduction, freight and coupon stay out of it.
 */
function placeOrder(random: Random): Order {
  const { world } = service;
  const product = random.pick([...world.get(products).values()]) as Product;
  const [address] = world.get(addresses).of(me);
  const line = { ...orderLineOf(product, product.skus[0], 1), paid: random.int(1, 40_000) };
  if (!address) throw new Error('Nowhere to send it');
  return world.get(orders).place({
    buyerId: me,
    shopId: product.shopId,
    address,
    lines: [line],
    reduction: 0,
    freight: 0,
    coupon: null,
    remarks: '',
  });
}

/**
 * Takes the price and the remaining fields from a mall intent. The spread has to come first, or
 * the mall's type would overwrite 'diamondRecharge'.
 */
const intentFor = ({ id, price }: { id: string; price: number }): UnifiedPaymentIntent => ({
  ...mallOrderIntent('', yuan(price)),
  type: 'diamondRecharge',
  packageId: id,
});

// Plays 200 rounds, each with one mall order or recharge and up to three tries to pay it, while
// answers get lost, payment apps misreport and pages reload. Single answers are checked on the way
// where they can be; the books are checked as a whole at the end.
it('books each order once and every amount right, whatever payment apps, networks and restarts do', async () => {
  const { world } = service;
  const random = new Random('payments');
  const written: string[] = [];
  // Console output is collected instead of printed, so that it can be searched for the pay
  // password at the end.
  for (const level of ['debug', 'info', 'warn', 'error'] as const)
    vi.spyOn(console, level).mockImplementation((...texts) => void written.push(texts.join(' ')));
  const [diamondsBefore, cashBefore] = [held(diamonds()), held(cash())];
  const placed: Order[] = [];
  const outcomes = new Map<string, number>();
  let isCut = false;
  /** Whether everything that the payer did has arrived when the app has its answer. */
  let canKnow = true;

  let underWay = 0;
  // `finally` lowers the counter after failures too; otherwise one lost request would keep `quiet`
  // waiting forever.
  const counted = async <T>(work: () => Promise<T>): Promise<T> => {
    underWay++;
    return work().finally(() => underWay--);
  };
  /** When nothing has been under way for a moment. */
  const quiet = async () => {
    // Three looks in a row, 2 ms apart, must find nothing under way; any work sets the count back
    // to 0. A single look could fall into the gap between two requests of the same payment.
    for (let calm = 0; calm < 3; calm = underWay > 0 ? 0 : calm + 1)
      await new Promise((resolve) => setTimeout(resolve, 2));
  };

  const cut = (send: () => Promise<Response>) =>
    counted(async () => {
      // In a cut round 70% of the requests pass. Of the other 30%, half are sent and lose only
      // their answer, so about 15% take effect without the app hearing of it.
      if (!isCut || random.chance(0.7)) return send();
      // Half of what is lost had arrived.
      if (random.chance(0.5)) await send();
      throw new TypeError('Failed to fetch');
    });
  // The payer's visit to a payment app: the payment is opened, the app goes to the background, the
  // payer decides, and the app comes back. What was paid and what is reported are drawn
  // separately, so they may contradict each other.
  const payApp: PayApp = async (given, app, container) => {
    const { id } = await counted(() => tell('open', { app, given }));
    container.handle(appLifecycleProvider).report('paused');
    const choice = random.pick(['success', 'success', 'success', 'cancelled', 'failed']);
    // 'twice' tells of the same payment two times, 'never' reports nothing, 'late' reports nothing
    // and delivers the money after 60 seconds, and 'wrong' reports a failure even if the payer has
    // paid.
    const word = random.pick(['now', 'now', 'twice', 'never', 'late', 'wrong']);
    const isLate = word === 'late';
    // The app may have its answer long before this money arrives, so an order still unpaid by then
    // says nothing about that answer.
    if (isLate) canKnow = false;
    if (choice === 'success')
      await counted(() =>
        tell(`${id}/pay`, { times: word === 'twice' ? 2 : 1, afterMs: isLate ? 60_000 : 0 }),
      );
    container.handle(appLifecycleProvider).report('resumed');
    if (word !== 'never' && !isLate) return { status: word === 'wrong' ? 'failed' : choice };
    // Not awaited, since the bridge's promise below never settles: time has to move on for
    // whatever the app does in place of hearing from the bridge.
    void clock.pass(3000);
    return new Promise(() => {});
  };
  let phone = openPhone(payApp, cut);

  for (let round = 0; round < 200; round++) {
    // Both flags are set anew for each round; a late payment may still turn `canKnow` off during
    // it.
    isCut = random.chance(0.4);
    canKnow = !isCut;
    const order = random.chance(0.5) ? placeOrder(random) : null;
    if (order) placed.push(order);
    const intent = order
      ? mallOrderIntent(order.number, yuan(order.total))
      : intentFor(random.pick(world.get(recharges).packages.slice(0, 4)));
    // Who doesn't get a clear answer may well try again, in whatever way.
    for (let tries = random.int(1, 3); tries > 0; tries--) {
      // A balance payment tries a wrong password before the right one in 30% of the cases.
      const method = random.pick(['wechat', 'alipay', 'balance'] as const);
      const work =
        method === 'balance'
          ? phone.payFromBalance(intent, ...(random.chance(0.3) ? ['111111'] : []), PASSWORD)
          : phone.payment().payWithMethod(intent, method);
      // The rejection is turned into 'error' right here. When the page is reloaded nobody awaits
      // `end`, and a bare rejection would then surface as unhandled.
      const end = work.then(
        ({ status }) => status,
        () => 'error',
      );
      if (random.chance(0.1)) {
        // The page is loaded anew while the payment is on its way, and nobody waits for its end any more.
        phone.container.dispose();
        phone = openPhone(payApp, cut);
        // Requests of the abandoned page may still reach the service, so the next try waits until
        // they have landed. This try has no status to count or check.
        await quiet();
        continue;
      }
      const status = await end;
      outcomes.set(status, (outcomes.get(status) ?? 0) + 1);
      const isDone = status === 'success' || status === 'alreadyPaid';
      // A success must always be backed by a paid order. The reverse, no success and thus unpaid,
      // is demanded only if everything had arrived when the app got its answer.
      if (order && (isDone || canKnow)) expect(order.status).toBe(isDone ? 'paid' : 'unpaid');
      if (isDone) break;
    }
  }
  isCut = false;
  // Twice the 60 seconds of a late payment, so that all such money has arrived before the books
  // are compared.
  await clock.pass(120_000);

  const bought = world.get(recharges).everything();
  const paid = [
    ...placed.filter(({ status }) => status === 'paid').map(({ number, total }) => ({ number, total })),
    ...bought
      .filter(({ status }) => status === 'paid')
      .map(({ orderNo, package: { price } }) => ({ number: orderNo, total: price })),
  ];
  // Each paid order or recharge must have exactly one ledger entry under its number: none would be
  // a lost booking, two a double one.
  const entries = paid.map(({ number }) => world.get(ledger).entries.filter(({ bizNo }) => bizNo === number));
  expect(entries.every(({ length }) => length === 1)).toBe(true);
  // The counterpart: whatever isn't paid may not appear in the ledger at all. Only recharges have
  // an `orderNo`, which tells the two types apart.
  const unpaid = [...placed, ...bought].filter(({ status }) => status !== 'paid');
  const names = new Set(unpaid.map((one) => ('orderNo' in one ? one.orderNo : one.number)));
  expect(world.get(ledger).entries.filter(({ bizNo }) => names.has(bizNo))).toEqual([]);

  const sum = (amounts: readonly number[]) => amounts.reduce((all, amount) => all + amount, 0);
  const diamondsOf = ({ status, package: { diamonds, bonus } }: Recharge) =>
    status === 'paid' ? diamonds + bonus : 0;
  expect(held(diamonds())).toBe(diamondsBefore + sum(bought.map(diamondsOf)));
  // What the payment apps keep after refunds. If an order of 600 is paid through both apps, the
  // sums below agree only when one payment went back: 1200 - 600 = 600.
  const fromApps = sum(
    world.get(appPayments).all.map(({ isPaid, amount, refunded }) => (isPaid ? amount - refunded : 0)),
  );
  expect(cashBefore - held(cash()) + fromApps).toBe(sum(paid.map(({ total }) => total)));

  await refreshDiamondBalance(phone.container);
  expect(phone.container.read(displayedDiamondBalanceProvider)).toBe(held(diamonds()));
  // Shows that the random rounds really reached each outcome; a run without, say, cancellations
  // would prove nothing about them.
  for (const status of ['success', 'alreadyPaid', 'cancelled', 'failed', 'error'])
    expect(outcomes.get(status), status).toBeGreaterThan(5);
  // Without any captured lines the search for the password would succeed on an empty list.
  expect(written.length).toBeGreaterThan(10);
  expect(written.filter((text) => text.includes(PASSWORD))).toEqual([]);
  vi.restoreAllMocks();
});

// The second case returns a web page with status 200, so the app can't recognise the lost answer
// by its status.
it.each([
  ['the network fails', () => Promise.reject(new TypeError('Failed to fetch'))],
  ['somebody in between answers', async () => new Response('<html>Welcome</html>')],
])('knows that the balance has paid, though %s instead of the service', async (_, lose) => {
  const [diamondsBefore, cashBefore] = [held(diamonds()), held(cash())];
  let isLost = false;
  const phone = openPhone(
    async () => null,
    async (send) => {
      const answer = await send();
      // The cash has changed, so this is the answer to the payment itself. Only this one is lost;
      // later requests pass, and the app can ask what has become of its payment.
      if (isLost || held(cash()) === cashBefore) return answer;
      isLost = true;
      return lose();
    },
  );
  const result = await phone.payFromBalance(intentFor(cheapest()), PASSWORD);
  expect(result.status).toBe('success');
  expect(held(diamonds())).toBe(diamondsBefore + 60);
});

it('takes no password for ten minutes after five wrong ones', async () => {
  // The password goes in encrypted, as `setPayPassword` and the app's payments hand it over; null
  // means that nothing speaks against it.
  const isRight = (digits: string) =>
    service.world.get(payPasswords).refusalOf(me, PayPasswordCipher.encrypt(digits)) === null;
  const guesses = ['000000', '000001', '000002', '000003', '000004', PASSWORD];
  // `map` keeps the order, so the right password comes sixth and is refused because of the five
  // before it.
  expect(guesses.map(isRight)).not.toContain(true);
  await clock.pass(600_000);
  expect(isRight(PASSWORD)).toBe(true);
});

it('takes the money once for what is named twice', async () => {
  const { container } = openPhone(async () => null);
  // A recharge can be named by its id or its order number. Both are sent below, the id even twice,
  // and 600 is the price of one package.
  const { id, orderNo } = service.world.get(recharges).order(me, cheapest().id);
  const before = held(cash());
  const answer = await container
    .read(userBalancePayServiceProvider)
    .payOrderWithBalance(PayPasswordCipher.encrypt(PASSWORD), `${id},${orderNo},${id}`, 3);
  expect(answer.havePay).toBe(true);
  expect(before - held(cash())).toBe(600);
});

it('shows diamonds whose money comes after the word of it', async () => {
  // The app reports success at once, while the money reaches the service only 3 seconds later.
  const { container } = openPhone(async (given, app) => {
    const { id } = await tell('open', { app, given });
    await tell(`${id}/pay`, { afterMs: 3000 });
    return { status: 'success' };
  });
  const start = pageRoute(typedRoute('/splash'), async () => () => null, { alone: true });
  const { screen } = new PageStack({ container, routes: [start], start: '/splash' });
  const before = held(diamonds());
  const shown = () => container.read(displayedDiamondBalanceProvider);
  const { status } = await UnifiedPaymentRunner.runWithUnifiedMethod(screen, intentFor(cheapest()), 'alipay');
  expect(status).toBe('success');
  await refreshDiamondBalance(container);
  expect(shown()).toBe(before);
  // Each poll moves the clock by one second and reads the balance without refreshing it, so the
  // app has to fetch the new amount by itself.
  await expect.poll(() => clock.pass(1000).then(shown)).toBe(before + 60);
});
