/**
 * Two phones, two people who use them in turn, and a network that loses answers, loses requests and delivers some late.
 * After each step every balance that a phone shows is what the ledger says, and nobody was paid or charged twice. For more
 * than a short walk:
 *
 *     STEPS=2000 SEEDS=a,b,c npx vitest run src/features/income/income.random.test.ts
 */
import { afterAll, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { decodeJson } from '@/core/json/json-codec';
import type { JsonObject } from '@/core/json/json-object';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { giftApiProvider } from '@/core/network/api/gift/gift-api';
import { ApiException } from '@/core/network/api-exception';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { assetBalanceControllerProvider } from '@/shared/asset/asset-balance-controller';
import { syncDisplayedDiamondBalanceAfterMutation } from '@/shared/asset/diamond-balance';
import { hearChangedBalances } from '@/shared/asset/hear-changed-balances';
import { diamondWallet, incomeAccount, refreshOwnBalance } from '@/shared/asset/own-balance';
import { cloudIdOf } from '../../../service/messaging/cloud-ids';
import { hearCloud } from '../../../service/messaging/hear-cloud';
import { Random } from '../../../service/random';
import { type RunningService, startService } from '../../../service/start-service';
import { broadcasts, enter } from '../../../service/world/live/broadcasts';
import { gifts } from '../../../service/world/live/gifts';
import { type Account, ledger } from '../../../service/world/money/ledger';
import { rechargePayable } from '../../../service/world/money/payables';
import { recharges } from '../../../service/world/money/recharges';
import { settlementAccounts } from '../../../service/world/money/settlement-accounts';
import { withdrawals } from '../../../service/world/money/withdrawals';
import { partners } from '../../../service/world/people/partners';
import { sessions } from '../../../service/world/people/sessions';
import { incomeRepositoryProvider } from './data/income-repository';

/**
 * WEATHER is the chance, from 0 to 1, that a request other than a GET gets lost. STEPS counts the
 * rounds of one walk, and each seed in SEEDS makes a test of its own.
 */
const { STEPS = '120', SEEDS = 'a', WEATHER = '0.3' } = process.env;
/**
 * Taken before the fake clock is installed, so that tick goes through the real timer and gives
 * real network traffic a turn of the event loop.
 */
const realTimeout = globalThis.setTimeout;
const tick = () => new Promise<void>((done) => realTimeout(done, 0));
const clock = FakeClock.install();
afterAll(() => clock.restore());
// Every lost answer would write a line.
for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();

/**
 * Stands in for signing in: null until become is called, then the id of whoever uses the phone.
 */
class SignedIn extends Controller<string | null> {
  protected build(): string | null {
    return null;
  }
  become(id: string): void {
    this.state = id;
  }
}
/**
 * The container takes this as its account and currentUserIdProvider watches it, so one call to
 * become changes the user for both.
 */
const signedInProvider = provideController('signedIn', () => new SignedIn(), { keep: 'app' });

/** What somebody wants to have done once. They tap until they read that it is. */
interface Wish {
  readonly bizType: 'withdraw' | 'exchange';
  /** In yuan. No two wishes are for the same, so that the ledger tells them apart. */
  readonly amount: number;
  /**
   * The person who made the wish. Somebody else may be using the phone by the time the answer
   * comes.
   */
  readonly of: string;
  readonly from: 'INCOME' | 'PARTNER_WALLET';
}

/**
 * One client of the service, with its own container and a transport that can fail. A wish stays
 * here until it is fulfilled, so a tap after a lost answer asks for the same thing again instead
 * of something new.
 */
class Phone {
  readonly container: Container;
  userId = '';
  /** Its button turns. */
  isBusy = false;
  /**
   * Requests that the app believes lost, waiting for deliverLate to send them.
   */
  private readonly held: (() => void)[] = [];
  /**
   * The key is the user id followed by bizType, so a person has at most one open wish of each kind
   * on a phone.
   */
  private readonly wishes = new Map<string, Wish>();

  constructor(
    private readonly service: RunningService,
    private readonly random: Random,
  ) {
    const client = new ApiHttpClient(service.addresses.api, {
      transport: (request) => this.send(request),
      // Reads userId when it is called, so a request authorized after a switch of accounts goes
      // out as the new person.
      authorize: async () => ({ authorization: service.world.get(sessions).open(this.userId) }),
    });
    this.container = new Container({
      overrides: [
        override(apiHttpClientProvider, () => client),
        override(currentUserIdProvider, (ref) => ref.watch(signedInProvider)),
        override(preferencesStoreProvider, () => new PreferencesStore()),
      ],
      account: signedInProvider,
    });
  }

  signIn(id: string): void {
    // Must come before become, so that requests set off by the change are already authorized as
    // the new person.
    this.userId = id;
    this.container.handle(signedInProvider).become(id);
  }

  /** Also what was meant for whoever used it before: such a message may come late. */
  hear(id: string): void {
    hearCloud(this.service.hub, cloudIdOf(id), ({ data }) =>
      hearChangedBalances(this.container, (decodeJson(data ?? '') as JsonObject).param),
    );
  }

  /** The wish that this person still has here, or a new one. */
  wishFor(bizType: Wish['bizType'], next: () => Wish): Wish {
    // next runs only when no wish is open, so a repeated tap adds nothing to the test's list of
    // wishes.
    const wish = this.wishes.get(this.userId + bizType) ?? next();
    this.wishes.set(this.userId + bizType, wish);
    return wish;
  }
  /**
   * The key uses the wish's own person and not userId, which may have changed while the request
   * was under way.
   */
  fulfil({ bizType, of }: Wish): void {
    this.wishes.delete(of + bizType);
  }

  deliverLate(): void {
    // splice empties the list while handing it over, so no request is delivered twice.
    for (const deliver of this.held.splice(0)) deliver();
  }

  private async send(request: Request): Promise<Response> {
    if (request.method === 'GET' || !this.random.chance(Number(WEATHER))) return fetch(request);
    // 0 loses the request, 1 lets the service act but loses the answer, and 2 keeps the request
    // for later. The app sees the same error in all three cases and can't tell whether anything
    // was done.
    const kind = this.random.int(0, 2);
    if (kind === 1) await fetch(request);
    if (kind === 2) {
      // The phone has long given up when this arrives.
      const { url, method, headers } = request;
      // Read now because the body of a Request can be consumed only once. The headers are kept as
      // well, so the late request still speaks for the person who made it.
      const body = await request.text();
      this.held.push(() => void fetch(url, { method, headers, body }));
    }
    // fetch rejects with a TypeError when the network fails, so the client meets the usual kind of
    // error.
    throw new TypeError('lost');
  }
}

/** Whoever signs in on a phone meanwhile is refused what the last one had asked for. */
function unlessRefused(error: unknown): void {
  // Anything else, such as a failed expect inside tap, is thrown on and fails the test.
  if (!(error instanceof NetworkException || error instanceof ApiException)) throw error;
}

const types = ['WALLET', 'INCOME', 'PARTNER_WALLET'] as const;
const accountOf = (type: (typeof types)[number]) => (type === 'WALLET' ? diamondWallet : incomeAccount(type));

// The seed fixes the numbers that are drawn, but not the timing of the real network. Both phones
// and the steps draw from one generator, so a different order of requests can change the rest of a
// walk.
it.each(SEEDS.split(','))('every balance is the ledger’s, and nothing happens twice (%s)', async (seed) => {
  const service = await startService({ port: 0, app: null });
  const { world } = service;
  const money = world.get(ledger);
  const random = new Random(seed);
  const people = [...world.get(partners).keys()].slice(0, 2);
  const phones = [0, 1].map(() => new Phone(service, random));
  for (const [at, phone] of phones.entries()) {
    for (const id of people) phone.hear(id);
    phone.signIn(people[at] ?? '');
  }
  const wishes: Wish[] = [];
  let fulfilled = 0;

  // Books money out of nowhere, as from is null. Amounts are in the ledger's units: cents for
  // CASH, whole diamonds for DIAMOND.
  const give = (personId: string, type: Account['type'], asset: Account['asset'], amount: number) =>
    money.book({
      bizType: 'system_adjust',
      bizNo: '',
      remark: '',
      moves: [{ from: null, to: { personId, type, asset }, amount }],
    });
  /** Who has paid for each wish. The ledger only grows. */
  const payers = new Map<string, (string | undefined)[]>();
  // How far the ledger has been sorted into payers. Each call goes on from here instead of reading
  // everything again.
  let read = 0;
  const payersOf = ({ bizType, amount }: Wish) => {
    for (; read < money.entries.length; read++) {
      const { bizType, moves } = money.entries[read] ?? { moves: [] };
      // A withdrawal of 100.01 yuan is filed as withdraw/10001. What give books is filed too, but
      // under system_adjust, where no wish looks.
      const name = `${bizType}/${moves[0]?.amount}`;
      payers.set(name, [...(payers.get(name) ?? []), moves[0]?.from?.personId]);
    }
    // Rounding is needed because a product such as 100.01 * 100 need not come out as a whole
    // number in floating point.
    return payers.get(`${bizType}/${Math.round(amount * 100)}`) ?? [];
  };

  const newWish = (of: string, bizType: Wish['bizType'], from: Wish['from']) => {
    const number = wishes.length + 1;
    // Wish 7 is 100.07 yuan as a withdrawal and 7 yuan as an exchange. Withdrawals thus stay above
    // 100, the least amount that applies where the service names none, and exchanges stay in whole
    // yuan.
    const wish = { of, bizType, from, amount: bizType === 'withdraw' ? 100 + number / 100 : number };
    wishes.push(wish);
    return wish;
  };

  /** One tap on the button: it says yes, says no, or nobody knows. */
  const tap = async (phone: Phone, wish: Wish, act: () => Promise<unknown>) => {
    // The flag is set before the first await, so of two steps started together on one phone the
    // second does nothing. The other phone has its own flag.
    if (phone.isBusy) return;
    phone.isBusy = true;
    try {
      await act();
      // A yes must mean exactly one payment, made by the person who wished it. If act fails, the
      // wish stays open and a later tap repeats it.
      expect(payersOf(wish), `${wish.bizType} of ${wish.amount}`).toEqual([wish.of]);
      phone.fulfil(wish);
      fulfilled++;
    } catch (error) {
      unlessRefused(error);
    } finally {
      phone.isBusy = false;
    }
  };

  const steps: Record<string, (phone: Phone) => unknown> = {
    withdraw: (phone) => {
      const { userId, container } = phone;
      const wish = phone.wishFor('withdraw', () => newWish(userId, 'withdraw', 'PARTNER_WALLET'));
      // 300 yuan in cents, given before each tap, which covers a wish of 100 yuan and some cents.
      give(userId, wish.from, 'CASH', 30_000);
      const settlementAuthId = world.get(settlementAccounts).of(userId)[0]?.id ?? '';
      return tap(phone, wish, () =>
        container
          .read(incomeRepositoryProvider)
          .submitWithdraw({ ...wish, settlementAuthId, invoiceUrls: [] }),
      );
    },
    convert: (phone) => {
      const { userId, container } = phone;
      const wish = phone.wishFor('exchange', () =>
        newWish(userId, 'exchange', random.pick(['INCOME', 'PARTNER_WALLET'])),
      );
      const { from, amount: cashAmount } = wish;
      // Twice what is needed, in cents: a wish for 7 yuan brings 1400 and asks for 70 diamonds.
      give(userId, from, 'CASH', cashAmount * 200);
      return tap(phone, wish, () =>
        container
          .read(incomeRepositoryProvider)
          .convert({ from, userId, cashAmount, diamondAmount: cashAmount * 10 }),
      );
    },
    // The order is made over the phone's network, but it is paid directly in the service's world.
    // The sync afterwards brings the new diamonds to the phone.
    recharge: async ({ container }) => {
      const [offer] = world.get(recharges).packages;
      const ask = { packageId: offer?.id ?? '', payType: 'WECHAT' } as const;
      const { id } = await container.read(assetWalletApiProvider).createRechargeOrder(ask);
      const order = world
        .get(recharges)
        .everything()
        .find((one) => one.id === id);
      if (order) rechargePayable(world, order).pay(null);
      await syncDisplayedDiamondBalanceAfterMutation(container);
    },
    // 500 diamonds cover a gift of at most 100. A gift is no wish, so only the comparison of
    // balances checks it, not the one of payers.
    gift: async ({ container, userId }) => {
      give(userId, 'WALLET', 'DIAMOND', 500);
      const room = world
        .get(broadcasts)
        .all()
        .find((one) => one.room.anchorId !== userId);
      const gift = [...world.get(gifts).values()].find((one) => one.clubLevel === 0 && one.price <= 100);
      if (!room || !gift) throw new Error('Nothing to give to');
      enter(room, userId);
      const sent = { receiverId: room.room.anchorId, giftId: gift.id, count: 1, liveRecordId: room.id };
      const api = container.read(giftApiProvider);
      const { balanceSnapshots } = await api.sendGift({ ...sent, liveRoomId: room.room.id });
      await syncDisplayedDiamondBalanceAfterMutation(container, balanceSnapshots);
    },
    'open a screen': ({ container }) => refreshOwnBalance(container, accountOf(random.pick(types))),
    'switch accounts': (phone) => phone.signIn(random.pick(people)),
    // This step and the next two act in the service on everybody's withdrawals and ignore the
    // phone they are given.
    accept: () => world.get(withdrawals).acceptAll(),
    'pay out': () => world.get(withdrawals).payOutAll(),
    refuse: () => world.get(withdrawals).refuseAll(random.pick(['operators', 'bank']), '', money),
  };

  let compared = 0;
  const compare = (step: string) => {
    // No payer is fine, as the wish may still be open. The first must be its owner, and a second
    // is wrong even if it is the same person.
    const wrong = wishes.filter((wish) => payersOf(wish).some((id, at) => at > 0 || id !== wish.of));
    expect(wrong, `paid twice, or by another, after: ${step}`).toEqual([]);
    for (const { container, userId } of phones)
      for (const { snapshot } of container.read(assetBalanceControllerProvider).values()) {
        // A balance that has no snapshot yet shows nothing that could be compared.
        if (!snapshot) continue;
        // After a switch of accounts, no balance of the last person may be left in the container.
        expect(snapshot.userId).toBe(userId);
        const { accountTypeCode, assetCode } = snapshot;
        const account = { personId: userId, type: accountTypeCode, asset: assetCode } as Account;
        // Snapshots hold yuan where the ledger holds cents, so 12.34 becomes 1234. Diamonds are
        // the same on both sides.
        const unit = assetCode === 'CASH' ? 100 : 1;
        const held = {
          available: money.balanceOf(account),
          frozen: world.get(withdrawals).underWay(account),
        };
        const shown = {
          available: Math.round(snapshot.availableAmount * unit),
          frozen: Math.round(snapshot.frozenAmount * unit),
        };
        expect(shown, `${accountTypeCode} after: ${step}`).toEqual(held);
        compared++;
      }
  };

  for (let at = 0; at < Number(STEPS); at++) {
    // Two at once, on whichever phones.
    const names = [0, 1].map(() => random.pick(Object.keys(steps)));
    // Both steps start before either is awaited, and each draws its own phone, so they may meet on
    // the same one. Promise.resolve lets steps that return nothing join in.
    const running = names.map((name) =>
      Promise.resolve(steps[name]?.(random.pick(phones))).catch(unlessRefused),
    );
    let isDone = false;
    // finally passes a failure on, so the loop below ends either way and awaiting all reports it.
    const all = Promise.all(running).finally(() => {
      isDone = true;
    });
    // Real and fake time take turns: tick lets traffic through, and pass moves the app's timers.
    // Waiting for the steps alone could hang on a fake timer that nobody moves.
    while (!isDone) {
      await tick();
      await clock.pass(50);
    }
    await all;
    // Late requests go out between rounds, when their wish may already be fulfilled by another try
    // or the phone may have changed hands.
    if (random.chance(0.3)) for (const phone of phones) phone.deliverLate();
    // Gives late requests and the messages about changed balances time to arrive; comparing at
    // once could find a balance that is merely not updated yet.
    for (let wait = 0; wait < 8; wait++) {
      await tick();
      await clock.pass(100);
    }
    compare(names.join(' and '));
  }
  // Keeps the walk from passing without proving anything: it must compare more than one balance
  // per round on average, and over half of the wishes must come true.
  expect(compared).toBeGreaterThan(Number(STEPS));
  expect(fulfilled).toBeGreaterThan(wishes.length / 2);
  await service.stop();
});
