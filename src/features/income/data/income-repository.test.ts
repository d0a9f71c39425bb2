/*
 * Checks that the repository keeps the conversions of two users on one phone apart. `open` builds
 * a container around fake services, and `convert` drives one conversion along a test clock: the
 * bills are read, the request is sent, and the bills are read again if the answer gets lost. Each
 * fake answer takes 50 ms, which lets a test change the user or cut the line between two steps.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { partnerApiProvider } from '@/core/network/api/anchor/partner-api';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { assetWithdrawApiProvider } from '@/core/network/api/asset/asset-withdraw-api';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { incomeRepositoryProvider } from './income-repository';

const clock = testClock();
for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();

/** Two partners on one phone, whose service answers for whoever is signed in. */
function open() {
  let user = 'anna';
  // Does nothing until the provider is first read. A conversion reads it, so `become` works from
  // then on.
  let signIn = (_: string) => {};
  const signedIn = provide<string | null>('signedIn', (ref) => {
    signIn = (id) => ref.set(id);
    return 'anna';
  });
  const line = { isCut: false };
  const bills: Record<string, { id: string; bizType: string; changeAmount: number }[]> = {
    anna: [],
    ben: [],
  };
  const converted: string[] = [];
  // The line is looked at when the answer is due, not when the request is made: a request can
  // arrive and its answer still get lost.
  const answer = async <T>(value: T) => {
    await new Promise<void>((done) => clock.after(50, done));
    if (line.isCut) throw new NetworkException('lost');
    return value;
  };
  const wallet = {
    pageTransactionBills: () => answer({ monthGroups: [{ billItems: [...(bills[user] ?? [])] }] }),
    createAssetExchange: () => answer(null),
  };
  const partner = {
    // The push happens as the request is made, so `converted` also has those whose answer is lost.
    exchangeWithdraw: ({ amount }: { amount: number }) => answer(converted.push(`${user} ${amount}`)),
  };
  const container = new Container({
    overrides: [
      override(assetWalletApiProvider, () => wallet as never),
      override(assetWithdrawApiProvider, () => ({}) as never),
      override(partnerApiProvider, () => partner as never),
      override(currentUserIdProvider, (ref) => ref.watch(signedIn)),
      override(preferencesStoreProvider, () => new PreferencesStore()),
    ],
  });
  const income = container.handle(incomeRepositoryProvider);
  return {
    line,
    bills,
    converted,
    become(id: string) {
      user = id;
      signIn(id);
    },
    async convert(from: 'PARTNER_WALLET' | 'INCOME' = 'PARTNER_WALLET', meanwhile = () => {}) {
      const ended = income
        .convert({ from, userId: user, cashAmount: 100, diamondAmount: 1000 })
        .catch(() => 'failed');
      // At 20 ms the first reading of the bills is still under way, and nothing has been sent.
      await clock.pass(20);
      meanwhile();
      await clock.pass(1000);
      return ended;
    },
  };
}

it('nobody gives what another user of the phone has asked for', async () => {
  const { become, convert, converted } = open();
  // The bills come at 50 ms, when Ben is signed in. The second `whileSignedIn` throws then, before
  // anything is sent.
  expect(await convert('PARTNER_WALLET', () => become('ben'))).toBe('failed');
  expect(converted).toEqual([]);
});

it('what one user doesn’t know the end of is no news for the next', async () => {
  const { line, bills, become, convert, converted } = open();
  const cut = () => {
    line.isCut = true;
  };
  // The cut comes at 20 + 40 = 60 ms: after the request was sent at 50, before its answer at 100.
  // The bills can't be read either, so Anna's attempt stays in doubt.
  expect(await convert('PARTNER_WALLET', () => clock.after(40, cut))).toBe('failed');
  line.isCut = false;
  become('ben');
  // Same kind and amount as Anna's attempt. If the doubts weren't kept by user, this bill would
  // pass for hers and Ben would get `earlier` with nothing sent.
  bills.ben?.push({ id: '1', bizType: 'exchange', changeAmount: -100 });
  expect(await convert()).toBe('now');
  expect(converted).toEqual(['anna 100', 'ben 100']);
});

it('a conversion without an order has failed', async () => {
  expect(await open().convert('INCOME')).toBe('failed');
});
