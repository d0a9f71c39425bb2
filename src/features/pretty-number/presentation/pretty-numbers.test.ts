/*
 * Runs the controller of held numbers in a container where only the API and the refresh of the
 * user are replaced, so the repository and the error list are the app's own. The fakes let an
 * order or a payment fail at will and decide what the service says of the numbers held afterwards.
 * Each test then compares the outcome of `pay` with the orders made or the words told to the user.
 */
import { expect, test, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { type PrettyNoAssetRes, prettyNoApiProvider } from '@/core/network/api/user/pretty-no-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { prettyNumbersProvider } from './pretty-numbers';

vi.spyOn(Log, 'w').mockImplementation(() => {});

/**
 * Without a `salePrice` the price counts as 0, so a balance that can't be read passes as enough.
 */
const month = { pricingItemId: '31', packageCode: 'MONTH' } as never;
const offline = () => new NetworkException('offline', null, 'connection');
/**
 * An end of 9 is later than the 0 that stands for a number not held, which is how a purchase in
 * doubt is seen to have arrived.
 */
const bought = { assetId: '5', prettyNo: '520', wearStatus: 0, expireTimeMillis: 9 } as PrettyNoAssetRes;

const nothing = (): readonly PrettyNoAssetRes[] => [];

/** A buyer whose payment goes so, and what the service says from then on of the numbers that they hold. */
function buyer(pay: () => Promise<unknown>, after: () => readonly PrettyNoAssetRes[]) {
  const orders: string[] = [];
  // Nothing is held until `pay` is called, so the order notes 0 as the end before it.
  let holding = nothing;
  const api = {
    getMyAssets: async () => holding(),
    purchase: async ({ prettyNo }: { prettyNo: string }) => {
      orders.push(prettyNo);
      return '77';
    },
    pay: () => {
      // Switched before the payment settles: the look-up that follows a lost answer must already
      // see the new state.
      holding = after;
      return pay();
    },
  };
  return { ...open(api), orders };
}

function open(api: object) {
  const container = new Container({
    overrides: [
      override(prettyNoApiProvider, () => api as never),
      override(currentUserActionsProvider, () => ({ refreshUser: async () => {} }) as never),
    ],
  });
  const numbers = container.handle(prettyNumbersProvider);
  const told = () => container.read(globalErrorProvider).map(({ message }) => message);
  return { numbers, told };
}

const cut = (): never => {
  throw offline();
};

// An end of null counts as infinite and so also lies after 0. In the last row the look-up itself
// fails, which gives other words than a look-up that finds nothing.
test.each([
  ['was taken', () => [bought], 'success', []],
  ['was taken for ever', () => [{ ...bought, expireTimeMillis: null }], 'success', []],
  ['never arrived', nothing, 'failure', ['Payment failed, please try again later']],
  ['is unknown', cut, 'failure', ['The payment’s outcome is unknown. Please look at My IDs later.']],
])('After a lost answer the numbers held say that the payment %s', async (_, after, isBought, words) => {
  const { numbers, told } = buyer(() => Promise.reject(offline()), after);
  expect(await numbers.pay({ prettyNo: '520' }, month)).toBe(isBought);
  expect(told()).toEqual(words);
});

test('Nothing is ordered for who has closed the sheet before', async () => {
  const { numbers, orders } = buyer(
    async () => {},
    () => [bought],
  );
  // `isWanted` is asked after the balance has been read and before `purchase`, so the list of
  // orders stays empty.
  expect(await numbers.pay({ prettyNo: '520' }, month, () => false)).toBe('failure');
  expect(orders).toEqual([]);
});

test('A payment of which nobody knew the end isn’t made again', async () => {
  let isReachable = false;
  const { numbers, orders } = buyer(
    () => Promise.reject(offline()),
    () => (isReachable ? [bought] : cut()),
  );
  expect(await numbers.pay({ prettyNo: '520' }, month)).toBe('failure');
  isReachable = true;
  // The numbers are read first: 9 is later than the noted 0, so the doubt ends in success without
  // a second order.
  expect(await numbers.pay({ prettyNo: '520' }, month)).toBe('success');
  expect(orders).toEqual(['520']);
});

test.each([
  ['has arrived by then', true],
  ['is still on its way', false],
])('A renewal that was given up for lost is paid once when it %s', async (_, hasArrived) => {
  // A set, since an order paid twice counts once. The end moves by one for each different order:
  // 9, then 10, then 11.
  const paid = new Set<string>();
  const underWay: string[] = [];
  let [orders, isSlow] = [0, true];
  const api = {
    getMyAssets: async () => [{ ...bought, expireTimeMillis: 9 + paid.size }],
    renew: async () => `order ${++orders}`,
    pay: async ({ orderNo }: { orderNo: string }) => {
      if (isSlow) underWay.push(orderNo);
      if (isSlow) throw offline();
      paid.add(orderNo);
      return {};
    },
  };
  const { numbers } = open(api);
  const renew = () => numbers.pay({ prettyNo: '520', assetId: '5' }, month);
  expect(await renew()).toBe('failure');
  isSlow = false;
  // Arrived, the end is 10 against the noted 9, and the next call succeeds without paying.
  // Otherwise the refresh still finds 9, the doubt stays, and the next call pays `order 1` again
  // instead of asking for a new one.
  if (hasArrived) paid.add(underWay[0] ?? '');
  else await numbers.refresh();
  expect(await renew()).toBe('success');
  paid.add(underWay[0] ?? '');
  expect([...paid]).toEqual(['order 1']);
  // Whoever has seen it, and pays once more, wants more.
  expect(await renew()).toBe('success');
  expect(paid.size).toBe(2);
});

// `bought` is held by then in both rows, yet neither is a success: after a refusal the numbers
// aren't looked up.
test.each([
  ['is told in the service’s words', '409', 'failure', ['来晚了']],
  ['for want of diamonds is left to who sells them', '1019001005', 'insufficientDiamondBalance', []],
])('A refusal %s', async (_, code, outcome, words) => {
  const { numbers, told } = buyer(
    () => Promise.reject(new ApiException('来晚了', code)),
    () => [bought],
  );
  expect(await numbers.pay({ prettyNo: '520' }, month)).toBe(outcome);
  expect(told()).toEqual(words);
});

test('Two taps make one order', async () => {
  const { numbers, orders } = buyer(
    async () => ({}),
    () => [bought],
  );
  const wish = { prettyNo: '520' };
  // The first call marks itself as paying before it first waits, so the second one fails at once
  // and orders nothing.
  expect(await Promise.all([numbers.pay(wish, month), numbers.pay(wish, month)])).toEqual([
    'success',
    'failure',
  ]);
  expect(orders).toEqual(['520']);
});
