/** Gives over a network that fails, delays and goes, and compares what everybody knows afterwards. */
import { expect, it } from 'vitest';
import { clock as time } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { withTimeOut } from '@/core/async/time-out';
import { globalErrorProvider } from '@/core/errors/global-error';
import type { AssetWalletApi } from '@/core/network/api/asset/asset-wallet-api';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { type GiftApi, giftApiProvider } from '@/core/network/api/gift/gift-api';
import { readGiftCategories } from '@/core/network/api/gift/gift-category-dto';
import { type LevelApi, levelApiProvider, ScoreLevelInfoDto } from '@/core/network/api/user/level-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider } from '@/core/storage/app-database';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { displayedDiamondBalanceProvider, refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';
import { heardGiftsProvider } from '../../../room/signals/heard-gifts';
import { giftNoticesProvider } from '../../../room/state/gift-notices';
import { openTestRooms, testUserProvider } from '../../../room/state/open-test-room';
import { currentVisitProvider } from '../../../room/visit/current-visit';
import { testGift } from '../../domain/test-gifts';
import { giftPlayManagerProvider } from '../play/gift-play-manager';
import { giftsOfRoomProvider } from '../play/hear-gifts';
import { scoreLevelProvider } from '../score-level/score-level';
import { type GiftTrouble, liveGiftSendControllerProvider } from './live-gift-send-controller';

const clock = testClock();

const ME = '1001';
const gift = testGift('x', { price: 10 });

/** What happens to a request: before the service acts, and to its answer. */
interface Weather {
  /**
   * Milliseconds, or 'lost' for a failure. Left out, each way takes 20 ms, so an ordinary request
   * is answered after 40.
   */
  readonly before?: 'lost' | number;
  readonly after?: 'lost' | number;
}

/** The service with its wallet and its book, and the phones that hear of it. */
class MadeUpService {
  booked = 0;
  requests: number[] = [];
  isReachable = true;
  saysNo = false;
  weather: (request: number) => Weather = () => ({});
  readonly phones: ((message: ImRoomGiftMessage) => void)[] = [];
  /** The answers by their calls' numbers: one that it knows hears the same again. */
  private readonly done = new Map<string, Awaited<ReturnType<GiftApi['sendGift']>>>();

  constructor(public wallet: number) {}

  readonly sendGift: GiftApi['sendGift'] = ({ giftId, count, callNumber = '' }) =>
    this.call(async () => {
      // Noted before the weather is asked, so the first request is number 1 and a lost one uses up
      // its number too.
      this.requests.push(count);
      const { before = 20, after = 20 } = this.weather(this.requests.length);
      if (before === 'lost') throw new NetworkException('Bad response', 503);
      await sleep(before);
      // A known call number gets its first answer back without another booking. A refusal from
      // `saysNo` is kept the same way, whereas an exception from `book` is not, so the same call
      // may still succeed after a recharge.
      const answer = this.done.get(callNumber) ?? this.book(giftId, count);
      this.done.set(callNumber, answer);
      // The booking stands and the phones have been told; it is the answer that fails. With
      // `before` lost, nothing was booked.
      if (after === 'lost') throw new NetworkException('No internet connection', null, 'connection');
      await sleep(after);
      return answer;
    });

  private book(giftId: string, count: number) {
    if (this.saysNo) return { success: false, transactionId: null, balanceSnapshots: [] };
    const price = gift.price * count;
    if (price > this.wallet) throw new ApiException('钻石不足', '1019001005');
    this.wallet -= price;
    this.booked += count;
    // Told before the answer sets out, so a giver in reach can learn of a booking before its own
    // request ends.
    for (const tell of this.phones) tell(giftMessage(giftId, count));
    const snapshot = { ...this.balance(), transactionLogId: String(this.requests.length) };
    return { success: true, transactionId: null, balanceSnapshots: [snapshot] };
  }

  readonly getBalanceDetail = () =>
    this.call(async () => {
      await sleep(20);
      return { availableBalance: this.wallet, frozenBalance: 0, totalBalance: this.wallet };
    });

  private balance() {
    const amounts = { availableAmount: this.wallet, frozenAmount: 0, totalAmount: this.wallet };
    return {
      userId: ME,
      accountTypeCode: 'WALLET',
      assetCode: 'DIAMOND',
      serverTime: null,
      totalIncome: null,
      ...amounts,
    };
  }

  /** As the network does it: no way there, none back, or no patience. */
  private async call<T>(work: () => Promise<T>): Promise<T> {
    const gone = () => new NetworkException('No internet connection', null, 'connection');
    if (!this.isReachable) throw gone();
    // The time-out ends the waiting, not the work: a request held up for 16 seconds fails for the
    // phone after 15 and is still booked one second later.
    const answer = await withTimeOut(work(), 15_000).catch((error) => {
      throw error.name === 'TimeOutError' ? new NetworkException('Timeout', null, 'timeout') : error;
    });
    // Asked again, because the network may have gone while the service worked. The booking stays,
    // the answer doesn't arrive.
    if (!this.isReachable) throw gone();
    return answer;
  }
}

/**
 * The sender is ME on each phone, so the giver's phone takes it for an own gift and the other one
 * for a stranger's.
 */
const giftMessage = (giftId: string, quantity: number): ImRoomGiftMessage => ({
  dedupeKey: '',
  fromUid: 'cloud',
  giftId,
  giftName: '',
  quantity,
  remark: '',
  senderName: 'Me',
  senderAvatar: null,
  senderProfileId: ME,
  senderLevel: null,
  senderClubLevel: null,
  senderBadgeThemeColor: null,
  senderBadgeUrl: null,
  giftIcon: null,
  effectResourceUrl: '',
  giftTypes: [],
  effectTypes: [],
});

/**
 * A million short of the next level, so a gift of 10 adds growth without making `applyGiftExp`
 * fetch the level, which would set the growth back to 0.
 */
const atFirstLevel = ScoreLevelInfoDto.fromJson({
  totalGrowth: 0,
  userLevelDetailDto: { needGrowth: 0, nextNeedGrowth: 1_000_000 },
});

/** A phone in the room, signed in as somebody. */
function openPhone(service: MadeUpService, userId: string) {
  const api = {
    sendGift: service.sendGift,
    getGiftCategoryList: async () => readGiftCategories(null),
  };
  const { container, inside } = openTestRooms([
    override(preferencesStoreProvider, () => new PreferencesStore()),
    override(appDatabaseProvider, () => new AppDatabase(async () => null)),
    override(currentUserIdProvider, (ref) => ref.watch(testUserProvider)),
    override(currentUserProfileProvider, () => ({ userId, nickName: 'Me' }) as never),
    override(giftApiProvider, () => api as Partial<GiftApi> as GiftApi),
    override(
      levelApiProvider,
      () => ({ getScoreLevelInfo: async () => atFirstLevel }) as Partial<LevelApi> as LevelApi,
    ),
    override(
      assetWalletApiProvider,
      () => ({ getBalanceDetail: service.getBalanceDetail }) as unknown as AssetWalletApi,
    ),
  ]);
  container.handle(testUserProvider).become(userId);
  const room = inside();
  container.read(giftsOfRoomProvider);
  // What the giver's phone misses while the network is gone isn't delivered later. The other phone
  // hears every booking, so its chat can be held against the book.
  service.phones.push((message) => {
    if (service.isReachable || userId !== ME) container.handle(heardGiftsProvider).emit(message);
  });
  // Keeps the last quantity of each line by its id. A line that grows from 1 to 3 counts as 3, and
  // one that has left the chat stays in the sum.
  const lines = new Map<string, number>();
  container.listen(giftNoticesProvider, (notices) => {
    for (const { noticeId, quantity } of notices) lines.set(noticeId, quantity);
  });
  const sending = container.handle(liveGiftSendControllerProvider);
  const troubles: GiftTrouble[] = [];
  sending.troubles.listen((trouble) => troubles.push(trouble));
  return {
    container,
    room,
    sending,
    troubles,
    /** All that the chat has told. */
    told: () => [...lines.values()].reduce((sum, quantity) => sum + quantity, 0),
    bubble: () =>
      container.read(giftPlayManagerProvider).slots.find((slot) => slot.gift.id === 'x')?.count ?? 0,
    balance: () => container.read(displayedDiamondBalanceProvider),
  };
}

async function open(wallet = 100_000) {
  const service = new MadeUpService(wallet);
  const mine = openPhone(service, ME);
  const other = openPhone(service, '2002');
  void refreshDiamondBalance(mine.container);
  await clock.pass(100);
  return { service, mine, other };
}

/** A finger that stays on the button for so many seconds. */
async function hold({ sending }: ReturnType<typeof openPhone>, seconds: number) {
  // Seven taps a second, about 143 ms apart: five seconds make 35.
  for (let hit = 0; hit < seconds * 7; hit++) {
    sending.hit(gift);
    await clock.pass(1000 / 7);
  }
  sending.flush();
}

/**
 * A Lehmer generator: the same seed gives the same weather, so a failing run can be repeated. The
 * product stays near 10^14, where numbers are still exact. A seed of 0 would stay 0.
 */
const chance = (seed: number) => () => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed / 2_147_483_647;
};

it.each([1, 2, 3, 4, 5, 6])('a minute of holding over a bad network, %i', async (seed) => {
  const { service, mine, other } = await open();
  const next = chance(seed * 7919);
  service.weather = () => {
    // About a fifth of the requests are lost, half of them before the booking and half after it.
    // Of the rest an eighth is late, a tenth of all: the answer takes 4 seconds, or the request is
    // held for 16, beyond the 15 that `call` waits.
    if (next() < 0.2) return next() < 0.5 ? { before: 'lost' } : { after: 'lost' };
    // Some come later than anybody waits for.
    if (next() < 0.125) return next() < 0.5 ? { after: 4000 } : { before: 16_000 };
    return {};
  };
  for (const [at, isReachable] of [
    [12_000, false],
    [17_000, true],
    [40_000, false],
    [46_000, true],
  ] as const)
    time.after(at, () => {
      service.isReachable = isReachable;
    });
  await hold(mine, 60);
  mine.sending.endCombo();
  await clock.pass(300_000);
  // Keeps the comparisons below from holding for an idle run, where both sides would be 0.
  expect(service.booked).toBeGreaterThan(100);
  expect(other.told()).toBe(service.booked);
  // At most, not exactly: what was booked while this phone was out of reach may be missing from
  // its chat.
  expect(mine.told()).toBeLessThanOrEqual(service.booked);
  expect(mine.balance()).toBe(service.wallet);
  expect(service.wallet).toBe(100_000 - 10 * service.booked);
});

it('knows what was booked although every answer is lost', async () => {
  const { service, mine } = await open();
  service.weather = () => ({ after: 'lost' });
  await hold(mine, 5);
  await clock.pass(2000);
  expect([mine.bubble(), mine.told(), service.booked]).toEqual([35, 35, 35]);
  expect(mine.balance()).toBe(service.wallet);
});

it('reads the diamonds again when the network is back', async () => {
  const { service, mine } = await open();
  service.weather = () => ({ after: 'lost' });
  mine.sending.hit(gift);
  await clock.pass(30);
  // The gift was booked after 20 ms, but no balance can be read from now on: the phone still shows
  // 100,000 while the wallet holds 99,990.
  service.isReachable = false;
  await clock.pass(5000);
  expect(mine.balance()).toBe(100_000);
  service.isReachable = true;
  mine.container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  await clock.pass(100);
  expect(mine.balance()).toBe(service.wallet);
});

// With 10 diamonds and none new the wallet is empty after the first booking, and the second tap
// must still be taken, since it repeats a gift already paid. The balance ends at 10 - 10 + 0 = 0,
// or at 50 with 50 new ones.
it.each([
  [100_000, 0],
  [10, 0],
  [10, 50],
])(
  'is paid once by who gives it again after an answer that got lost, with %s diamonds and %s new ones',
  async (wallet, recharged) => {
    const { service, mine } = await open(wallet);
    const told = () => mine.container.read(globalErrorProvider).length;
    // The network goes as the first request arrives. It is booked 20 ms later, but `call` drops
    // the answer and the phone misses the message, so a gift that was paid looks like a failure:
    // no bubble and one error.
    service.weather = (request) => {
      // The room isn't heard either.
      service.isReachable = request > 1;
      return {};
    };
    mine.sending.hit(gift);
    await clock.pass(5000);
    expect([service.booked, mine.bubble(), told()]).toEqual([1, 0, 1]);
    service.isReachable = true;
    service.wallet += recharged;
    // Side by side, because the balance needs 20 ms of a clock that moves when passed; awaited
    // first, it would not end.
    await Promise.all([refreshDiamondBalance(mine.container), clock.pass(100)]);
    mine.sending.endCombo();
    expect(mine.sending.hit(gift)).toBe(true);
    await clock.pass(5000);
    expect([service.booked, mine.bubble(), told()]).toEqual([1, 1, 1]);
    expect(mine.balance()).toBe(wallet - 10 + recharged);
  },
);

it('is another gift when it is given again much later', async () => {
  const { service, mine, other } = await open();
  service.weather = (request) => {
    service.isReachable = request > 1;
    return {};
  };
  mine.sending.hit(gift);
  await clock.pass(5000);
  service.isReachable = true;
  // Ten minutes on, the same tap no longer repeats the lost one, so a second gift is booked and
  // told.
  await clock.pass(600_000);
  mine.sending.hit(gift);
  await clock.pass(5000);
  expect([service.booked, other.told(), mine.balance()]).toEqual([2, 2, service.wallet]);
});

it('still gives no more than there are diamonds for after one that got lost', async () => {
  const { service, mine } = await open(45);
  const give = async (count: number) => {
    for (let hit = 0; hit < count; hit++) mine.sending.hit(gift);
    mine.sending.endCombo();
    await clock.pass(1000);
  };
  // The first of three taps is booked and leaves 35 diamonds; the second request fails before its
  // booking. For the four taps that follow, 35 diamonds pay three, so 4 are booked in all, 5
  // diamonds are left and the trouble is `partlyPaid`.
  service.weather = (request) => (request === 2 ? { before: 'lost' } : {});
  await give(3);
  expect(service.booked).toBe(1);
  await give(4);
  expect([service.booked, mine.balance(), mine.troubles]).toEqual([4, 5, [{ type: 'partlyPaid' }]]);
});

it('gives anew what the service has said no to', async () => {
  const { service, mine } = await open();
  const told = () => mine.container.read(globalErrorProvider).length;
  service.saysNo = true;
  mine.sending.hit(gift);
  await clock.pass(1000);
  expect([service.booked, mine.bubble(), told()]).toEqual([0, 0, 1]);
  service.saysNo = false;
  // Needs a new call number: under the old one the service would give its stored refusal again and
  // book nothing.
  mine.sending.hit(gift);
  await clock.pass(1000);
  expect([service.booked, mine.bubble(), told()]).toEqual([1, 1, 1]);
});

it('takes back what the service never heard of, and nothing of another gift', async () => {
  const { service, mine } = await open();
  mine.sending.hit(gift);
  await clock.pass(100);
  service.weather = () => ({ before: 'lost' });
  for (let hit = 0; hit < 3; hit++) mine.sending.hit(gift);
  mine.sending.hit(testGift('y'));
  await clock.pass(16);
  expect(mine.bubble()).toBe(4);
  // The second request is lost, later ones get through. The three lost taps leave the bubble (4 -
  // 3 = 1), and with the y two are booked.
  service.weather = (request) => (request < 3 ? { before: 'lost' } : {});
  await clock.pass(1000);
  expect([
    mine.bubble(),
    service.booked,
    mine.container.read(liveGiftSendControllerProvider).comboGiftId,
  ]).toEqual([1, 2, 'y']);
});

it('shows a gift from another phone of the viewer’s, and takes it for none of its own', async () => {
  const { service, mine } = await open();
  // Heard without a tap before it, so it comes from another phone. When this phone's own tap then
  // fails, only that one is taken back and the heard gift stays.
  mine.container.handle(heardGiftsProvider).emit(giftMessage('x', 1));
  await clock.pass(100);
  expect([mine.bubble(), mine.told()]).toEqual([1, 1]);
  service.weather = () => ({ before: 'lost' });
  mine.sending.hit(gift);
  await clock.pass(1000);
  expect([mine.bubble(), mine.told()]).toEqual([1, 1]);
});

it('gives no more than there are diamonds for', async () => {
  const { service, mine } = await open(25);
  // 25 diamonds pay two at 10 each. The third tap is refused at once, before the clock moves.
  expect([1, 2, 3].map(() => mine.sending.hit(gift))).toEqual([true, true, false]);
  expect(mine.troubles).toEqual([{ type: 'tooFewDiamonds', again: null }]);
  mine.sending.flush();
  await clock.pass(1000);
  expect([service.booked, mine.balance(), mine.bubble()]).toEqual([2, 5, 2]);
});

it.each([
  [100, { booked: 1, left: 90, troubles: 0 }],
  [5, { booked: 0, left: 5, troubles: 1 }],
])('lets the service decide while nobody has said how many diamonds there are: %s', async (wallet, then) => {
  // `open` isn't used, so no balance has been read. The tap is taken even with 5 diamonds, and the
  // service's refusal takes the bubble back.
  const service = new MadeUpService(wallet);
  const mine = openPhone(service, ME);
  expect(mine.sending.hit(gift)).toBe(true);
  await clock.pass(1000);
  expect({ booked: service.booked, left: mine.balance(), troubles: mine.troubles.length }).toEqual(then);
  expect(mine.bubble()).toBe(then.booked);
});

it('goes on after a recharge with what another phone had spent', async () => {
  const { service, mine } = await open(100);
  // The phone still believes in 100 diamonds and takes both taps. After the refusal the viewer is
  // told once and the balance shown is the 5 that are left. The tap after the recharge is booked
  // alone, without the two refused.
  service.wallet = 5;
  mine.sending.hit(gift);
  mine.sending.hit(gift);
  await clock.pass(1000);
  expect([mine.troubles, service.booked, mine.bubble(), mine.balance()]).toEqual([
    [{ type: 'tooFewDiamonds', again: null }],
    0,
    0,
    5,
  ]);
  service.wallet = 1000;
  await Promise.all([refreshDiamondBalance(mine.container), clock.pass(100)]);
  expect(mine.sending.hit(gift)).toBe(true);
  await clock.pass(100);
  expect(service.booked).toBe(1);
});

it('knows the diamonds although the viewer went to another room before the answer', async () => {
  const { service, mine } = await open();
  service.weather = () => ({ after: 3000 });
  for (let hit = 0; hit < 5; hit++) mine.sending.hit(gift);
  await clock.pass(50);
  // The first tap was sent alone and is booked; the other four are not sent any more. The answer
  // comes about 3 seconds in, after the visit has ended, and still has to set the balance to
  // 99,990.
  mine.container.handle(currentVisitProvider).begin('audience', '8');
  await clock.pass(10_000);
  expect([service.requests, service.wallet, mine.balance()]).toEqual([[1], 99_990, 99_990]);
});

it('brings nobody else nearer to a level who signs in before the answer', async () => {
  const { service, mine } = await open();
  const growth = () => mine.container.read(scoreLevelProvider).data?.totalGrowth;
  // Loads the level first, since `applyGiftExp` adds nothing while there is no data.
  growth();
  mine.sending.hit(gift);
  await clock.pass(100);
  expect(growth()).toBe(10);
  service.weather = () => ({ after: 3000 });
  mine.sending.hit(testGift('y', { price: 10 }));
  await clock.pass(100);
  // The y is booked, but its answer is still about 3 seconds away. Its growth must not go to the
  // account that has signed in meanwhile, which stays at 0.
  mine.container.handle(testUserProvider).become('3003');
  growth();
  await clock.pass(5000);
  expect([service.booked, growth()]).toEqual([2, 0]);
});

it('sends nothing to a room that has been left', async () => {
  const { service, mine } = await open();
  for (let hit = 0; hit < 5; hit++) mine.sending.hit(gift);
  await clock.pass(10);
  mine.container.dispose();
  await clock.pass(5000);
  // One tap went out within the 10 ms; the four that waited are dropped with the container.
  expect(service.requests).toEqual([1]);
});

it('keeps no diamonds back when the price has changed between two taps', async () => {
  const { mine } = await open(1000);
  // Same id, other price. The service takes 10 for each, so 980 are left. Were the difference of
  // 890 still held back, 90 would be free and the last tap at 900 would be refused.
  const dearer = { ...gift, price: 900 };
  for (const tapped of [gift, dearer]) mine.sending.hit(tapped);
  mine.sending.endCombo();
  await clock.pass(5000);
  expect([mine.balance(), mine.sending.hit(dearer)]).toEqual([980, true]);
});
