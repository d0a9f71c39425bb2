/** Single steps of a checkout; `checkout.random.test.ts` takes them all at once. */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { addressRepositoryProvider } from '../../addresses/data/address-repository';
import type { MallShippingAddress } from '../../shop/domain/address';
import type { MallBuyNowDraft, MallOrderConfirmation } from '../../shop/domain/confirmation';
import { openCheckout } from '../../shop/domain/open-checkout';
import type {
  AddressRepository,
  CheckoutRepository,
  MallOrderConfirmRequest,
  MallOrderSubmitRequest,
} from '../../shop/domain/repositories';
import { currentPrice, dealMoved, orderedBefore } from '../domain/checkout-state';
import { checkoutProvider } from './checkout';
import { checkoutRepositoryProvider } from './checkout-repository';

/**
 * Fake answers are timed by this clock, and the tests move it with `pass`. Deadlines are counted
 * from its `now()`, so they hold wherever it stands.
 */
const clock = testClock();

/**
 * `answer` runs when the time is up, not when the question is put. A test can therefore change
 * `world` while an answer is under way.
 */
const later = <T>(ms: number, answer: () => T) =>
  new Promise<T>((done, fail) =>
    clock.after(ms, () => {
      // A throw in the clock's callback wouldn't reach the promise by itself; without this, a
      // refused price would leave the checkout waiting.
      try {
        done(answer());
      } catch (error) {
        fail(error);
      }
    }),
  );

/** One thing at ten yuan, of which there are five. */
async function open() {
  // The fakes read this anew at each call, so a test changes prices, street or answers after the
  // checkout is open.
  const world = {
    price: 10,
    street: '和平里7号',
    submits: [] as (string | Error)[],
    slowFor: 0,
    payBefore: '',
    payInfoMs: 0,
  };
  // Both lists hold the request objects themselves, not copies, so a test can tell the same
  // request from an equal one.
  const asked: MallOrderConfirmRequest[] = [];
  const submitted: MallOrderSubmitRequest[] = [];
  const repository: Partial<CheckoutRepository> = {
    confirmOrder: (request) => {
      asked.push(request);
      const { quantity } = request.goods as MallBuyNowDraft;
      // How long it takes is settled when asked, the price when answered. `slowFor` starts at 0, a
      // quantity no test asks for.
      return later(quantity === world.slowFor ? 900 : 30, () => {
        // Six or more are refused, and as late as a price would come.
        if (quantity > 5) throw new ApiException('库存不足');
        // The two pieces of the opening draft cost 2 × 10 = 20.
        const actualTotal = quantity * world.price;
        const lines = [{ basketId: '0', skuId: '1', quantity }];
        const shop = { shopId: '1', stationId: '0', lines, remarks: '', transFee: 0, actualTotal };
        return {
          actualTotal,
          totalTransFee: 0,
          shopGroups: [shop],
          coupons: [],
        } as never as MallOrderConfirmation;
      });
    },
    submitOrder: (request) => {
      submitted.push(request);
      // `??` lets an empty string through, so a test can queue an answer without a number. With
      // nothing queued the order gets '42'.
      const answer = world.submits.shift() ?? '42';
      return later(30, () => {
        if (answer instanceof Error) throw answer;
        return answer;
      });
    },
    // `payBefore` is read when the answer is due, `payInfoMs` when the question is put.
    loadOrderPayInfo: (orderNumbers) =>
      later(world.payInfoMs, () => ({ orderNumbers, endTime: world.payBefore })),
  };
  const addresses: Partial<AddressRepository> = {
    // A new object with the current street at each call, so a changed `world.street` is seen the
    // next time addresses are listed.
    listShippingAddresses: async () => [{ addrId: '3', addr: world.street } as MallShippingAddress],
  };
  const container = new Container({
    overrides: [
      override(checkoutRepositoryProvider, () => repository as CheckoutRepository),
      override(addressRepositoryProvider, () => addresses as AddressRepository),
      override(currentUserIdProvider, () => 'anna'),
    ],
  });
  const goods = { prodId: '1', skuId: '1', quantity: 2 } as MallBuyNowDraft;
  const provider = checkoutProvider(openCheckout(container, { goods }));
  // Listening keeps the checkout in use as an open page would; calling `leave` ends that.
  const leave = container.listen(provider, () => {});
  // Time for the first price, so a test starts with 20 on show.
  await clock.pass(400);
  const checkout = container.handle(provider);
  // Null stands for no current price, which isn't the same as a price of 0.
  const total = () => currentPrice(checkout.state)?.actualTotal ?? null;
  // The order isn't awaited, since its answers come only when the clock moves. 100 ms cover a
  // price and a submission of 30 ms each.
  const order = async () => {
    void checkout.order();
    await clock.pass(100);
    return checkout.state;
  };
  return { checkout, world, asked, submitted, total, order, leave };
}

it('a late price changes nothing, and until the newest is there there is none', async () => {
  const { checkout, world, total } = await open();
  expect(total()).toBe(20);
  // The answer for three takes 900 ms and is still out when four is chosen 300 ms later.
  world.slowFor = 3;
  checkout.changeProduct({ quantity: 3 });
  expect(total()).toBeNull();
  await clock.pass(300);
  checkout.changeProduct({ quantity: 4 });
  await clock.pass(300);
  expect(total()).toBe(40);
  // The answer for three has come by now. Had it counted, the total would be 30 and not 40.
  await clock.pass(2000);
  expect(total()).toBe(40);
});

it('what can’t be had is taken back', async () => {
  const { checkout, total, order } = await open();
  checkout.changeProduct({ quantity: 9 });
  await clock.pass(300);
  // Nine are more than the five there are, so the quantity is two again, at 20, and the refusal
  // stays to be told.
  expect([total(), (checkout.state.failure as Error).message]).toEqual([20, '库存不足']);
  expect((await order()).stage).toBe('unpaid');
});

it.each([
  ['costs more', { price: 12 }, 24],
  ['would go elsewhere', { street: '和平里9号' }, 20],
])('nothing is ordered that %s than was shown', async (_, change, next) => {
  const { checkout, world, submitted, total, order } = await open();
  // Changed after the price was shown, so the checkout learns of it while ordering: two at 12 make
  // 24, and another street leaves the 20.
  Object.assign(world, change);
  expect(await order()).toMatchObject({ stage: 'choosing', failure: dealMoved });
  await clock.pass(400);
  // Nothing was submitted, and the new price and address are already on show without another call.
  expect([total(), submitted.length, checkout.state.question.address?.addr]).toEqual([next, 0, world.street]);
  // The buyer has now seen the new deal, so the same tap goes through.
  expect(await order()).toMatchObject({ stage: 'unpaid', orders: { numbers: '42', amount: next } });
});

it('after a lost answer the very same goes out again', async () => {
  const { checkout, world, asked, submitted, order } = await open();
  // A timeout and an `ApiException` with `true` as its third argument both leave it open whether
  // the order exists. The third try finds the queue empty and gets '42'.
  world.submits = [new NetworkException('', null, 'timeout'), new ApiException('', null, true)];
  expect((await order()).stage).toBe('unclear');
  // Not awaited, so the state can be looked at before the clock has brought an answer.
  const again = order();
  // What went wrong before isn't told again.
  expect(checkout.state).toMatchObject({ stage: 'ordering', failure: null });
  expect((await again).stage).toBe('unclear');
  expect((await order()).stage).toBe('unpaid');
  // A set compares objects by identity: three submissions, one request. An equal copy would make
  // this 2.
  expect(new Set(submitted).size).toBe(1);
  // Each price has an identifier of its own, and the order has that of the last.
  expect(new Set(asked.map(({ uuid }) => uuid)).size).toBe(asked.length);
  expect(submitted[0]?.uuid).toBe(asked.at(-1)?.uuid);
});

it('a clear no leaves the choice, a vague yes doesn’t', async () => {
  const { world, submitted, order } = await open();
  // Without the third argument the exception is a plain refusal. The empty string is a success
  // that names no order.
  world.submits = [new ApiException('优惠券已使用'), ''];
  expect((await order()).stage).toBe('choosing');
  await clock.pass(400);
  expect(await order()).toMatchObject({ stage: 'unclear', failure: orderedBefore });
  await order();
  // The first submission was refused and is done with; the second had the vague answer, so the
  // third has to be that very object.
  expect(submitted[2]).toBe(submitted[1]);
});

it('who leaves before the price is confirmed has ordered nothing', async () => {
  const { checkout, submitted, leave } = await open();
  // The clock hasn't moved yet, so the price this order waits for is still out when the listener
  // goes.
  void checkout.order();
  leave();
  await clock.pass(1000);
  expect(submitted).toEqual([]);
});

it.each(['paid', 'unpaid'] as const)(
  'an order is paid once at a time, and isn’t over before the payment ends: %s',
  async (outcome) => {
    const { checkout, world, order } = await open();
    // Set before ordering, because the deadline is asked for once the order is made.
    world.payBefore = new Date(clock.now() + 60_000).toISOString();
    await order();
    // The payment takes 90 s, and so outlasts the 60 s the order may be paid in.
    const payWith = vi.fn(() => later(90_000, () => outcome));
    void checkout.pay('wechat', payWith);
    void checkout.pay('wechat', payWith);
    await clock.pass(70_000);
    // After 70 s the deadline is past, yet the running payment keeps the stage at 'paying'. The
    // second `pay` has opened nothing.
    expect([payWith.mock.calls.length, checkout.state.stage]).toEqual([1, 'paying']);
    await clock.pass(30_000);
    // After 100 s the payment has ended: 'paid' counts although it came late, 'unpaid' leaves an
    // order whose time is up.
    expect(checkout.state.stage).toBe(outcome === 'paid' ? 'paid' : 'expired');
  },
);

it('an order can be paid although nobody says yet until when, and is over when that is heard', async () => {
  const { checkout, world } = await open();
  // The deadline is heard of 30 s after it is asked for, and lies 60 s from now.
  Object.assign(world, { payBefore: new Date(clock.now() + 60_000).toISOString(), payInfoMs: 30_000 });
  const ordered = vi.fn();
  void checkout.order().then(ordered);
  await clock.pass(3000);
  // Three seconds are enough for the order itself; it doesn't wait for the deadline.
  expect(ordered).toHaveBeenCalled();
  void checkout.pay('wechat', () => later(90_000, () => 'unpaid'));
  await clock.pass(100_000);
  // The payment ends unpaid after some 93 s, when the deadline is both known and past.
  expect(checkout.state.stage).toBe('expired');
});
