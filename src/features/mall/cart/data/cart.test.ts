/*
 * Tests how edits of the cart are shown at once and brought to the service later. Each test opens
 * a fake service with its own cart, a clock moved by hand, and a container listening to the shown
 * cart. Changes take 100 ms and readings 50, so a test can place a tap, a refusal or a change of
 * user between a request and its answer. The log of what was sent, compared with what is shown,
 * tells whether edits were joined, ordered or kept back.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { MallCartLine } from '../../shop/domain/cart';
import type { CartRepository } from '../../shop/domain/repositories';
import { cartBadgeCountProvider, cartEditsProvider, cartProvider, shownCartProvider } from './cart';
import { cartRepositoryProvider } from './cart-repository';

const clock = testClock();

/**
 * The defaults matter to the numbers below: two pieces at 19.9 with a stock of ten, checked and on
 * sale.
 */
const line = (basketId: string, change: Partial<MallCartLine> = {}): MallCartLine => ({
  basketId,
  prodId: `product ${basketId}`,
  skuId: `sku ${basketId}`,
  shopId: '1',
  stationId: '0',
  comboId: '0',
  discountId: '0',
  pic: '',
  prodName: '',
  specText: '',
  unitPrice: 19.9,
  quantity: 2,
  stock: 10,
  checked: true,
  isOnSale: true,
  isOffered: true,
  isComboChild: false,
  cityDelivery: false,
  shopSameCityDelivery: false,
  ...change,
});

/** A service that takes its time, and gives no more than there is. */
async function open(lines: readonly MallCartLine[] = [line('a'), line('b')]) {
  // What the service holds. Each change puts a new array here instead of altering the old one, so
  // a reading taken earlier keeps its old lines.
  let inCart = lines;
  let user = 'anna';
  const sent: string[] = [];
  const refusals: string[] = [];
  /** While it is cut, the service acts and nobody hears of it. */
  const net = { isCut: false };
  const hear = () => {
    if (net.isCut) throw new NetworkException('The answer was lost');
  };
  // The order is what makes it a service: a call is logged when it arrives, a refusal leaves the
  // cart as it was, and a cut net throws only after the cart has changed.
  const change = async (name: string, next: () => readonly MallCartLine[]) => {
    sent.push(name);
    await new Promise<void>((done) => clock.after(100, done));
    if (refusals.includes(name)) throw new ApiException('库存不足啦');
    inCart = next();
    hear();
  };
  // Never gives more than 8, though the lines claim a stock of 10, so a test can ask for more than
  // the service will give.
  const count = (id: string, quantity: (before: number) => number) => () =>
    inCart.map((one) =>
      one.basketId === id ? { ...one, quantity: Math.min(quantity(one.quantity), 8) } : one,
    );
  const repository: Partial<CartRepository> = {
    loadShoppingCart: async () => {
      // Taken before the wait, so the answer can be older than a change that arrives meanwhile.
      // The sums are deliberately out of step with the lines, which shows whether a number comes
      // from the service or was worked out here.
      const read = { lines: inCart, finalAmount: 1, reduceAmount: 3, checkedCount: 9 };
      await new Promise<void>((done) => clock.after(50, done));
      hear();
      return read;
    },
    changeCartItemQuantity: ({ basketId }, more) =>
      change(
        `${basketId}${more > 0 ? '+' : ''}${more}`,
        count(basketId, (before) => before + more),
      ),
    setCartItemQuantity: ({ basketId }, quantity) =>
      change(
        `${basketId}=${quantity}`,
        count(basketId, () => quantity),
      ),
    checkCartItems: (checked, isChecked) => {
      const ids = checked.map(({ basketId }) => basketId);
      return change(`${isChecked ? 'check' : 'uncheck'} ${ids}`, () =>
        inCart.map((one) => (ids.includes(one.basketId) ? { ...one, checked: isChecked } : one)),
      );
    },
    removeCartItems: (ids) =>
      change(`remove ${ids}`, () => inCart.filter(({ basketId }) => !ids.includes(basketId))),
  };
  const container = new Container({
    overrides: [
      override(cartRepositoryProvider, () => repository as CartRepository),
      override(currentUserIdProvider, () => user),
    ],
    account: currentUserIdProvider,
  });
  const signIn = (next: string) => {
    // The name has to change before the invalidation, as the provider reads it again from this
    // variable.
    user = next;
    container.invalidate(currentUserIdProvider);
  };
  // Listening keeps the shown cart alive and starts the first reading; the 60 ms after it outlast
  // the 50 that it takes.
  container.listen(shownCartProvider, () => {});
  await clock.pass(60);
  const edits = container.handle(cartEditsProvider);
  const shown = () => container.read(shownCartProvider).data;
  const seen = (id: string) => shown()?.lines.find(({ basketId }) => basketId === id);
  // Steps from the line as it is shown at that moment, as a tap in the cart would. A line held
  // from before would carry an old quantity.
  const step = (id: string, more: number) => edits.step(seen(id) as MallCartLine, more);
  return { container, edits, sent, refusals, net, shown, seen, step, signIn };
}

it('quantities are shown at once and sent once, when somebody needs them', async () => {
  const { edits, sent, shown, seen, step } = await open();
  // 2 + 1 + 1 + 1 − 1 = 4. Even five seconds later nothing has been sent, so it isn't a timer that
  // sends it.
  for (const more of [1, 1, 1, -1]) step('a', more);
  await clock.pass(5000);
  expect([seen('a')?.quantity, sent]).toEqual([4, []]);
  // Only the service knows what is taken off.
  expect(shown()).toMatchObject({ finalAmount: 119.4, reduceAmount: 0, checkedCount: 2 });
  const prepared = edits.prepareCheckout();
  // Comes after the checkout has begun, so it isn't part of what goes out: a single +2, from 2 to
  // 4. It still shows, as 5, on top of the service's number.
  step('a', 1);
  await clock.pass(400);
  expect(sent).toEqual(['a+2']);
  expect(await prepared).toMatchObject({ basketIds: ['a', 'b'] });
  expect(seen('a')?.quantity).toBe(5);
});

it('the service’s number stands, whether it gave fewer or refused', async () => {
  const { edits, refusals, shown, seen, step } = await open();
  // The stock of 10 allows 2 + 8, but the service stops at 8.
  step('a', 8);
  refusals.push('b+1');
  step('b', 1);
  // The catch is attached at once; the flush fails while the clock is moving, and the rejection
  // would otherwise have no handler yet.
  const flushed = edits.flush().catch((error) => error.message);
  expect([seen('a')?.quantity, seen('b')?.quantity]).toEqual([10, 3]);
  await clock.pass(400);
  expect(await flushed).toBe('库存不足啦');
  // A refused b falls back to 2, and a takes the 8 it was given, although the flush as a whole
  // failed.
  expect([seen('a')?.quantity, seen('b')?.quantity]).toEqual([8, 2]);
  // Nothing is waiting any more, so the service's own sum is shown again.
  expect(shown()?.finalAmount).toBe(1);
});

it('there are as many as are shown, also after one more of which nobody heard', async () => {
  const { edits, net, seen, step } = await open();
  const flush = () => Promise.all([edits.flush().catch(() => {}), clock.pass(400)]);
  net.isCut = true;
  step('a', 1);
  await flush();
  // The service already has 3, but neither that answer nor a new reading gets through, so the last
  // known 2 is shown.
  expect(seen('a')?.quantity).toBe(2);
  step('a', 1);
  net.isCut = false;
  await flush();
  // Sending one more again would have made 4 out of the service's 3. What counts is the number the
  // user saw.
  expect(seen('a')?.quantity).toBe(3);
});

it('a refused quantity keeps the user in the cart', async () => {
  const { edits, refusals, step } = await open();
  refusals.push('a+1');
  step('a', 1);
  const prepared = edits.prepareCheckout().catch(() => 'stays');
  await clock.pass(400);
  // The failed flush makes the preparation reject, so no checkout is handed out with a quantity
  // the user didn't get.
  expect(await prepared).toBe('stays');
});

it('what is unchecked while the checkout is on its way isn’t bought', async () => {
  const { edits } = await open();
  const prepared = edits.prepareCheckout();
  // Lets the preparation get under way, so that the unchecking falls into the middle of it.
  await clock.pass(10);
  void edits.check([line('b')], false);
  await clock.pass(1000);
  expect(await prepared).toMatchObject({ basketIds: ['a'] });
});

it('quick taps on many boxes all count, and no late cart takes one back', async () => {
  const { container, edits, sent, seen } = await open();
  void edits.check([line('b')], false);
  // The three taps are made without waiting in between. They must arrive in this order, since the
  // last one decides.
  const taps = [false, true, false].map((checked) => edits.check([line('a')], checked));
  const looks: (boolean | undefined)[] = [];
  container.listen(shownCartProvider, () => looks.push(seen('a')?.checked, seen('b')?.checked));
  // This cart is read before any change has arrived and answered after 50 ms, so it still has both
  // lines checked.
  container.invalidate(cartProvider);
  await clock.pass(60);
  // Asked for before the first tap has arrived, and answered after it.
  container.invalidate(cartProvider);
  // The second cart is asked for at 60 ms and answered at 110, while the unchecking of b arrives
  // at 100. It brings b back as checked, though the service no longer has it so.
  await clock.pass(1000);
  await Promise.all(taps);
  expect(sent).toEqual(['uncheck b', 'uncheck a', 'check a', 'uncheck a']);
  expect([seen('a')?.checked, seen('b')?.checked]).toEqual([false, false]);
  // The final state alone would miss a box that flickers, so every cart shown on the way is looked
  // at.
  expect(looks).not.toContain(true);
});

it('what still waits goes into no other user’s cart', async () => {
  const { edits, sent, step, signIn } = await open();
  void edits.check([line('b')], false);
  step('a', 3);
  const flushed = edits.flush().catch(() => 'kept back');
  // After 50 ms the unchecking of b is still on its way, and the quantity of a waits behind it.
  // Only the one already sent may go through once the user changes.
  await clock.pass(50);
  signIn('ben');
  await clock.pass(1000);
  expect([await flushed, sent]).toEqual(['kept back', ['uncheck b']]);
});

it('what is taken out takes its unsent number along', async () => {
  const { edits, sent, shown, step } = await open();
  step('a', 1);
  void edits.remove(['a']);
  expect(shown()?.lines.map(({ basketId }) => basketId)).toEqual(['b']);
  // Would send the waiting +1 if the removal hadn't dropped it, and the service would get a
  // quantity for a line that is gone.
  void edits.flush();
  await clock.pass(400);
  expect(sent).toEqual(['remove a']);
});

// Each row has the change to the line, the step and the quantity expected. From 2, a stock of 3
// lets one more in and a stock of 2 doesn't. A quantity of 999 already beyond the stock isn't cut
// down, a step down ends at 1, and a combo child doesn't move at all.
it.each([
  [{ stock: 3 }, 1, 3],
  [{ stock: 2 }, 1, 2],
  [{ stock: 0, quantity: 999 }, 1, 999],
  [{ quantity: 1 }, -1, 1],
  [{ isComboChild: true }, 1, 2],
])('of a line with %j %d more are %d', async (change, more, quantity) => {
  const { seen, step } = await open([line('a', change)]);
  step('a', more);
  expect(seen('a')?.quantity).toBe(quantity);
});

it('the badge counts different things, however many of each', async () => {
  const same = { prodId: '1', skuId: '1' };
  const { container } = await open([line('a', same), line('b', same), line('c', { ...same, skuId: '2' })]);
  // Lines a and b share product and SKU and count once; c has another SKU. The six pieces in the
  // cart don't matter.
  expect(container.read(cartBadgeCountProvider)).toBe(2);
});
