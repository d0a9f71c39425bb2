/*
 * Checks how the balance controller decides when to load, which of two snapshots to keep, and what
 * a change of user does to a load under way. Time stands still on a fake clock that each test
 * moves by hand, and answers are held back as deferred promises, so that changes can be slipped in
 * between a request and its reply. Most tests drive the controller directly; two go through the
 * helpers built around it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { FakeClock } from '@/core/async/fake-clock';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import type { MineWalletBalanceDto } from '@/core/network/api/asset/asset-wallet-dto';
import { type Override, override } from '@/core/state/container';
import { anna, openTestAccount } from '../account/open-test-account';
import {
  type AssetBalanceSnapshot,
  assetBalanceControllerProvider,
  balanceIn,
} from './asset-balance-controller';
import { hearChangedBalances } from './hear-changed-balances';
import { diamondWallet, refreshOwnBalance } from './own-balance';

/**
 * Digits only, since the controller takes any other id for nobody. It is also too large for a
 * JavaScript number to hold exactly, so it has to stay a string.
 */
const user = { ...anna, id: '1234567890123456789' };
const key = { userId: user.id, ...diamondWallet };
const balance = (
  availableAmount: number,
  transactionLogId: string | null = null,
  serverTime: Date | null = null,
): AssetBalanceSnapshot => ({
  ...key,
  availableAmount,
  frozenAmount: 0,
  totalAmount: availableAmount,
  totalIncome: null,
  transactionLogId,
  serverTime,
});

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

function open(signedIn: typeof user | null = user, overrides: readonly Override[] = []) {
  const account = openTestAccount(signedIn, overrides);
  const controller = () => account.container.handle(assetBalanceControllerProvider);
  const known = () => balanceIn(controller().state, key);
  return { ...account, controller, known, amount: () => known()?.snapshot?.availableAmount };
}

it('asks again after a minute, or when something has changed', async () => {
  const { controller } = open();
  let asked = 0;
  // Returns how many loads there have been so far, so an unchanged number means that the known
  // balance was used.
  const look = async () => {
    await controller().ensureFresh(key, async () => balance(++asked));
    return asked;
  };
  expect(await look()).toBe(1);
  // Age 59,999 is still below the limit of 60,000; one millisecond more reaches it and loads
  // again.
  await clock.pass(59_999);
  expect(await look()).toBe(1);
  await clock.pass(1);
  expect(await look()).toBe(2);
  controller().markStale(key);
  expect(await look()).toBe(3);
  // The new clock starts at 0, before the time at which the balance was stored. The age is then
  // negative, which counts as out of date. `afterEach` restores whichever clock `clock` holds by
  // then.
  clock.restore();
  clock = FakeClock.install(0);
  expect(await look(), 'with the clock turned back').toBe(4);
});

it('asks once more when something changes while the answer is on its way', async () => {
  const { controller, amount } = open();
  const answers = [1, 2].map(() => deferred<AssetBalanceSnapshot>());
  let asked = 0;
  // A third load would be rejected, so loading more often than needed fails the test.
  const look = () => controller().refresh(key, () => answers[asked++]?.promise ?? Promise.reject());
  const first = look();
  // Lets the load get under way first: `markStale` does nothing for a balance that has no entry
  // yet.
  await clock.pass(0);
  controller().markStale(key);
  const second = look();
  answers[0]?.resolve(balance(1));
  await clock.pass(0);
  answers[1]?.resolve(balance(2));
  expect((await second).snapshot?.availableAmount).toBe(2);
  // The first caller gets 2 as well: the mark made the answer 1 out of date, so the same run
  // loaded again before answering anyone.
  expect(await first).toMatchObject({ isStale: false, snapshot: { availableAmount: 2 } });
  expect([asked, amount()]).toEqual([2, 2]);
});

it('whoever asks after a change hears of it, though an answer from before is on its way', async () => {
  const answers = [1, 2].map(() => deferred<Partial<MineWalletBalanceDto>>());
  // The mock's current call is already counted when its body runs, so the first call takes answer
  // 0 and the second answer 1.
  const getBalanceDetail = vi.fn(() => answers[getBalanceDetail.mock.calls.length - 1]?.promise);
  const { container } = open(user, [override(assetWalletApiProvider, () => ({ getBalanceDetail }) as never)]);
  const before = refreshOwnBalance(container, diamondWallet);
  await clock.pass(0);
  const after = refreshOwnBalance(container, diamondWallet);
  await clock.pass(0);
  // Both answers are given at once, the second perhaps before it is asked for; a promise that is
  // already resolved serves just as well.
  for (const [at, { resolve }] of answers.entries()) resolve({ totalBalance: at + 1 });
  const amounts = (await Promise.all([before, after])).map((snapshot) => snapshot?.availableAmount);
  expect(amounts).toEqual([2, 2]);
});

it('asks once for all who ask at the same time', async () => {
  const { controller, known } = open();
  const answer = deferred<AssetBalanceSnapshot>();
  const both = [1, 2].map(() => controller().refresh(key, () => answer.promise));
  await clock.pass(0);
  expect(known()).toMatchObject({ isRefreshing: true, snapshot: null });
  answer.resolve(balance(5));
  const [first, second] = await Promise.all(both);
  // The very same object, as both callers wait for one run.
  expect(first).toBe(second);
  expect(known()).toMatchObject({ isRefreshing: false, isStale: false, snapshot: { availableAmount: 5 } });
});

const [early, late] = [new Date(1000), new Date(2000)];
// The last column is the amount that stays. A higher ledger number wins, and on a tie the later
// arrival does. The two long numbers differ by one but would be equal as JavaScript numbers, so
// they must be compared as BigInt. A snapshot with a number beats one without, whatever their
// times; the time decides only when neither has one. The last row belongs to another user and is
// ignored.
it.each([
  [balance(1, '10'), balance(2, '9'), 1],
  [balance(1, '10'), balance(2, '10'), 2],
  [balance(1, '9007199254740993'), balance(2, '9007199254740992'), 1],
  [balance(1, '10', early), balance(2, null, late), 1],
  [balance(1, null, late), balance(2, '10', early), 2],
  [balance(1, null, late), balance(2, null, early), 1],
  [balance(1, null, early), balance(2, null, early), 2],
  [balance(1), { ...balance(2), userId: '7' }, 1],
])('keeps the newer of two snapshots', (first, second, amount) => {
  const account = open();
  account.controller().applyServerSnapshots([first, second]);
  expect(account.amount()).toBe(amount);
});

it('hears what was booked elsewhere, whatever else is told with it', () => {
  const { container, amount } = open();
  hearChangedBalances(container, { balanceSnapshots: [null, balance(7)] });
  expect(amount()).toBe(7);
});

it('believes what it has loaded, unless something was told meanwhile', async () => {
  const { controller, amount } = open();
  controller().applyServerSnapshots([balance(1, '10')]);
  // Nothing was merged during this load, so its result replaces number 10 although it has no
  // number itself. It takes over the 10, which is why the reply numbered 9 below is still
  // recognised as older.
  await controller().refresh(key, async () => balance(2));
  expect(amount()).toBe(2);
  controller().applyServerSnapshots([balance(9, '9')]);
  expect(amount(), 'after a reply that was overtaken').toBe(2);
  await controller().refresh(key, async () => {
    // Merged while the load is running, so the loaded balance is no longer taken unconditionally.
    // Without a number it counts as older than 11, and 3 stays.
    controller().applyServerSnapshots([balance(3, '11')]);
    return balance(4);
  });
  expect(amount()).toBe(3);
});

it('keeps what it knew when a reload fails, and tells who asked', async () => {
  const { controller, known } = open();
  const fail = () => Promise.reject(new Error('offline'));
  await expect(controller().refresh(key, fail)).rejects.toThrow('offline');
  // The entry made when the load began remains, but without a snapshot, still stale and no longer
  // refreshing.
  expect(known()).toMatchObject({ snapshot: null, isStale: true, isRefreshing: false });
  controller().applyServerSnapshots([balance(1)]);
  await expect(controller().refresh(key, fail)).rejects.toThrow('offline');
  // A failed reload doesn't make the known balance stale; only the refreshing flag is put back.
  expect(known()).toMatchObject({ snapshot: { availableAmount: 1 }, isStale: false, isRefreshing: false });
});

it('begins anew for another user, who gets nothing of what the last one asked for', async () => {
  const { controller, known, signIn } = open();
  controller().applyServerSnapshots([balance(1)]);
  const answer = deferred<AssetBalanceSnapshot>();
  const asked = controller().refresh(key, () => answer.promise);
  await clock.pass(0);
  // Signing in as another user empties the balances while the first user's load is still open. Its
  // answer carries the old user id and is dropped on merging, and the caller gets the unknown
  // state instead of an error.
  signIn({ ...user, id: '2' });
  answer.resolve(balance(2));
  expect(await asked).toMatchObject({ snapshot: null, isStale: true });
  expect(known()).toBeNull();
  signIn(null);
  // With nobody signed in, no user id matches, so the snapshot is ignored.
  controller().applyServerSnapshots([balance(3)]);
  expect(known()).toBeNull();
});
