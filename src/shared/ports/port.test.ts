/*
 * Tries out ports with a small made-up feature: a class, a controller and a function, gathered in
 * `code` as a fetched module would be. `open` makes a container whose connections answer the four
 * ports below from it, or from the list a test passes. The tests then read, listen and call
 * through the ports alone, and the last one leaves its work to the type checker.
 */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { type Container as AppContainer, Container, override } from '@/core/state/container';
import { Controller, provide, provideController } from '@/core/state/provider';
import { answer, type Connection, callsPort, connectionsProvider, statePort, valuePort } from './port';

interface Shop {
  price(goods: string): Promise<number>;
}
class Till implements Shop {
  constructor(private readonly container: AppContainer) {}
  /**
   * The length of the name times the rate: "tea" costs 3 * 2 = 6 and "bread" 5 * 2 = 10.
   */
  async price(goods: string) {
    return goods.length * this.container.read(rateProvider);
  }
}
class Basket extends Controller<number> {
  protected override build(): number {
    return 1;
  }
  async add(count: number) {
    this.update((state) => state + count);
  }
  /**
   * Answers at once, without a promise, so no port can offer it as a command.
   */
  count() {
    return this.state;
  }
}
const rateProvider = provide('rate', () => 2, { keep: 'app' });
const basketProvider = provideController('basket', () => new Basket(), { keep: 'app' });
const code = { Till, basketProvider, greet: async (name: string) => `Hello ${name}` };

const shop = callsPort<Shop>('shop');
const greet = callsPort<(name: string) => Promise<string>>('greet', async () => 'Nobody is here');
const basket = statePort<number, Pick<Basket, 'add'>>('basket', 0);
const isFull = valuePort('isFull', false);

function open(load: () => Promise<typeof code> = async () => code, connections?: readonly Connection[]) {
  return new Container({
    overrides: [
      override(
        connectionsProvider,
        () => async () =>
          connections ?? [
            answer(shop, load, ({ Till }, { container }) => new Till(container)),
            answer(greet, load, ({ greet }) => greet),
            answer(basket, load, ({ basketProvider }) => basketProvider),
            answer(isFull, load, ({ basketProvider }, ref) =>
              ref.watch(basketProvider, (count) => count > 2),
            ),
          ],
      ),
    ],
  });
}

it('fetches code with the first call, which waits for it', async () => {
  const fetched = deferred<typeof code>();
  const load = vi.fn(() => fetched.promise);
  const container = open(load);
  // Who awaits the object has the object.
  const object = await container.read(shop);
  // Reading the port, and even awaiting what it gives, has fetched nothing; only a call does.
  expect(load).not.toHaveBeenCalled();
  // Both calls start while the code is still on its way, so both have to wait for it.
  const prices = Promise.all([object.price('tea'), container.read(shop).price('bread')]);
  fetched.resolve(code);
  expect(await prices).toEqual([6, 10]);
  expect(await container.read(greet)('Anna')).toBe('Hello Anna');
});

it('keeps a value and a state current, and leads commands to their controller', async () => {
  const container = open();
  const told = vi.fn();
  container.listen(basket, told);
  container.listen(isFull, told);
  // Nothing has been awaited since the container was made, so both ports still give their starting
  // values.
  expect([container.read(basket), container.read(isFull)]).toEqual([0, false]);
  const held = container.handle(basket);
  // Waits for the real controller, which starts at 1, so the state becomes 3 and `isFull` turns
  // true.
  await held.add(2);
  expect([container.read(basket), container.read(isFull)]).toEqual([3, true]);
  // Both listeners share `told`: the basket reports 1 when its answer arrives and 3 after the
  // command. The first answer of `isFull` is false, as the port already said, and isn't reported.
  expect(told.mock.calls.map(([next]) => next)).toEqual([1, 3, true]);
  expect(container.handle(basket)).toBe(held);
});

it('does without a feature that isn’t connected, or says which port nobody answers', async () => {
  // `undefined` leaves the default `load` in place; the empty list is what leaves every port
  // unanswered.
  const container = open(undefined, []);
  expect([container.read(basket), container.read(isFull)]).toEqual([0, false]);
  expect(await container.read(greet)('Anna')).toBe('Nobody is here');
  await expect(container.read(shop).price('tea')).rejects.toThrow('shop');
  await expect(container.handle(basket).add(1)).rejects.toThrow('basket');
});

it('takes no wrong answer and no method without a promise', () => {
  const load = async () => code;
  // Never called: each marked line must fail to compile, since an expected error that doesn't
  // occur is itself an error.
  const wrong = () => [
    // @ts-expect-error: a method that answers at once can't wait for its code.
    callsPort<{ price(goods: string): number }>('at once'),
    // @ts-expect-error: nor can a function.
    callsPort<(goods: string) => number>('at once'),
    // @ts-expect-error: nor can a command.
    statePort<number, Pick<Basket, 'count'>>('at once', 0),
    // @ts-expect-error: another feature's object.
    answer(shop, load, ({ greet }) => greet),
    // @ts-expect-error: a provider of something else.
    answer(basket, load, () => rateProvider),
    // @ts-expect-error: a value of another type.
    answer(isFull, load, ({ basketProvider }, ref) => ref.watch(basketProvider)),
    // @ts-expect-error: what the code doesn't export.
    answer(greet, load, ({ salute }) => salute),
  ];
  expect(wrong).toBeTypeOf('function');
});
