/*
 * Checks that a request which reaches the service twice takes effect once. The app's own API
 * classes run against a real service through a client whose transport is `carry`, which normally
 * sends each request twice at the same moment. The results are then read straight from the
 * service's world: ledger entries, posts, favorites and orders. Service, person and container are
 * set up once and shared, so the ledger tests count what was added rather than what is there.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { partnerApiProvider } from '@/core/network/api/anchor/partner-api';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { assetWithdrawApiProvider } from '@/core/network/api/asset/asset-withdraw-api';
import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { fanClubApiProvider } from '@/core/network/api/fan-club/fan-club-api';
import { giftApiProvider } from '@/core/network/api/gift/gift-api';
import { liveTicketApiProvider } from '@/core/network/api/live/live-ticket-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { prettyNoApiProvider } from '@/core/network/api/user/pretty-no-api';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { type RunningService, startService } from '../start-service';
import { posts } from '../world/community/posts';
import { type Broadcast, broadcasts, enter } from '../world/live/broadcasts';
import { fanClubs } from '../world/live/fan-clubs';
import { gifts } from '../world/live/gifts';
import { tickets } from '../world/live/tickets';
import { coupons } from '../world/mall/coupons';
import { favoriteProducts } from '../world/mall/favorite-products';
import { products } from '../world/mall/products';
import { shops } from '../world/mall/shops';
import { type Account, ledger } from '../world/money/ledger';
import { recharges } from '../world/money/recharges';
import { settlementAccounts } from '../world/money/settlement-accounts';
import { accounts } from '../world/people/accounts';
import { partners } from '../world/people/partners';
import { prettyNumbers } from '../world/people/pretty-numbers';
import { sessions } from '../world/people/sessions';

let service: RunningService;
let me = '';
let app: Container;
/** The same call goes out twice at once, as a browser may do with a line that breaks. */
const twice = async (request: Request) => {
  // The copy has to be made before the request is sent, because a body can be read once.
  const [first, second] = await Promise.all([fetch(request.clone()), fetch(request)]);
  // Both must hear the same, so a repetition that is answered with a refusal fails here, whatever
  // the test itself looks at. The second answer is read from a copy, as the client still needs its
  // body.
  expect(await second.clone().text()).toBe(await first.text());
  return second;
};
/**
 * Replaced by one test to lose an answer. The client's transport looks it up at each request, so a
 * new value counts at once.
 */
let carry = twice;

beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  const { world } = service;
  // The first partner, because some of the calls below spend from or ask for a partner's wallet.
  [me = ''] = world.get(partners).keys();
  // Repetitions are recognised for signed-in callers alone, so the client needs a token of a real
  // session.
  const token = world.get(sessions).open(me);
  const client = new ApiHttpClient(service.addresses.api, {
    transport: (request) => carry(request),
    authorize: async () => ({ authorization: token }),
  });
  app = new Container({
    overrides: [
      override(apiHttpClientProvider, () => client),
      override(preferencesStoreProvider, () => new PreferencesStore()),
    ],
  });
  // Money out of nowhere: with `from` null it is taken from nobody, and `booked` below, which
  // looks for entries paid by `me`, doesn't count it.
  const own = (type: Account['type'], asset: Account['asset']) => ({
    from: null,
    to: { personId: me, type, asset },
    amount: 1_000_000,
  });
  // One sum for what is paid in diamonds and one for what leaves the partner's income, so that no
  // call fails for want of money.
  const moves = [own('WALLET', 'DIAMOND'), own('PARTNER_WALLET', 'CASH')];
  world.get(ledger).book({ bizType: 'system_adjust', bizNo: '', remark: '', moves });
  // With free renames or cards left, a new name could cost nothing and there would be no entry to
  // count.
  world.get(accounts).of(me).freeRenames = 0;
  world.get(accounts).of(me).renameCards = 0;
});
afterAll(() => service.stop());

function roomWhere(fits: (broadcast: Broadcast) => boolean): Broadcast {
  const found = service.world.get(broadcasts).all().find(fits);
  // Says plainly that the world has no fitting room, instead of failing later on something
  // undefined.
  if (!found) throw new Error('No such room');
  return found;
}
const inRoom = ({ room, id }: Broadcast) => ({ roomId: room.id, liveRecordId: id });
const exchange = { cashAmount: 10, diamondAmount: 100, accountTypeCode: 'PARTNER_WALLET' } as const;

/**
 * By name, the `bizType` under which the ledger books the call, and the call itself. A call picks
 * its room, club or number when it runs, so a second run starts from what the first has changed.
 */
const calls: Record<string, readonly [bizType: string, call: () => Promise<unknown>]> = {
  'a gift': [
    'gift_send',
    () => {
      const broadcast = roomWhere(({ room }) => room.anchorId !== me);
      // With a phone, or whoever clears up takes them for one of those who act by themselves.
      enter(broadcast, me, 'a');
      const gift = [...service.world.get(gifts).values()].find(({ clubLevel }) => clubLevel === 0);
      const { anchorId } = broadcast.room;
      const sent = { receiverId: anchorId, giftId: gift?.id ?? '', count: 1, liveRecordId: broadcast.id };
      return app.read(giftApiProvider).sendGift({ ...sent, liveRoomId: broadcast.room.id });
    },
  ],
  'a ticket': [
    'ticket_buy',
    () => {
      const all = service.world.get(tickets);
      // A room that sells single tickets and doesn't admit this person yet. After the first
      // purchase that room no longer fits, so the next call buys for another.
      const broadcast = roomWhere((one) => all.settingOf(one.room).single !== null && !all.admits(one, me));
      return app.read(liveTicketApiProvider).purchase({ ...inRoom(broadcast), ticketTypeCode: 'SINGLE' });
    },
  ],
  'a club': [
    'fan_club_join',
    () => {
      const clubs = service.world.get(fanClubs);
      // Somebody else's room with a club that this person hasn't joined; the second run therefore
      // has to find a further one.
      const { room } = roomWhere(
        ({ room }) =>
          room.anchorId !== me && clubs.of(room.anchorId) !== null && !clubs.memberOf(room.anchorId, me),
      );
      const [tier] = clubs.tiers;
      return app
        .read(fanClubApiProvider)
        .joinFanClub({ anchorId: room.anchorId, tierId: tier?.id ?? '', requestNo: 'one' });
    },
  ],
  'diamonds for income': [
    'exchange',
    () => app.read(assetWalletApiProvider).createAssetExchange({ userId: me, ...exchange }),
  ],
  'diamonds for a partner’s income': [
    'exchange',
    () => app.read(partnerApiProvider).exchangeWithdraw({ amount: 10 }),
  ],
  'a withdrawal': [
    'withdraw',
    () =>
      app.read(assetWithdrawApiProvider).submitWithdraw({
        assetCode: 'CASH',
        accountTypeCode: 'PARTNER_WALLET',
        settlementAuthId: service.world.get(settlementAccounts).of(me)[0]?.id ?? '',
        invoiceUrls: ['/invoice.pdf'],
        amount: 200,
      }),
  ],
  'a new name': [
    'nickname_change',
    () => app.read(authApiProvider).changeNickName({ nickName: '二月的风', useCard: false }),
  ],
  'a pretty number': [
    'pretty_no',
    async () => {
      const all = service.world.get(prettyNumbers);
      // Looked up anew in each run, as a number that is held can't be bought again.
      const free = all.all.find((number) => !all.holdingOf(number));
      const wanted = { prettyNo: free?.number ?? '', pricingItemId: free?.packages[0]?.id ?? '' };
      const orderNo = await app.read(prettyNoApiProvider).purchase(wanted);
      // Ordering and paying are two requests, and both go out twice; one entry is expected for the
      // pair.
      return app.read(prettyNoApiProvider).pay({ orderNo: orderNo ?? '' });
    },
  ],
};

it.each(Object.entries(calls))(
  'is paid for once, though the line repeats it: %s',
  async (_, [bizType, call]) => {
    // Entries of this kind whose first move takes from `me`, so what other people in the world do
    // doesn't disturb the count.
    const booked = () =>
      service.world
        .get(ledger)
        .entries.filter((entry) => entry.bizType === bizType && entry.moves[0]?.from?.personId === me);
    // Counted anew for each row: two rows share the kind `exchange`, and the later one finds the
    // entry of the earlier.
    const before = booked().length;
    await call();
    // One more although `call` sent its requests twice; two more would mean that the repetition
    // was paid for as well.
    expect(booked()).toHaveLength(before + 1);
    // Whoever wants it again says so with a number of its own, and gets it.
    if (bizType !== 'exchange') return;
    await call();
    expect(booked()).toHaveLength(before + 2);
  },
);

// The counterpart to the second run above. There the first answer had arrived, and the same name
// saved again was paid for again; here it never arrived, so the second attempt has to be taken for
// the first one.
it('a new name costs once, also when its owner has heard nothing and saves it again', async () => {
  const paid = () => service.world.get(ledger).entries.filter(({ bizType }) => bizType === 'nickname_change');
  const before = paid().length;
  const save = () => app.read(authApiProvider).changeNickName({ nickName: '三月的雨', useCard: false });
  // The service gets the request and carries it out; then the client sees the kind of error that
  // `fetch` throws when a connection fails.
  carry = async (request) => {
    await fetch(request);
    throw new TypeError('The answer was lost');
  };
  await expect(save()).rejects.toThrow();
  // Put back before saving again, so that the second attempt gets an answer and the tests after
  // this one find the usual transport.
  carry = twice;
  await save();
  expect(paid()).toHaveLength(before + 1);
});

it('is said, taken back, claimed and kept once, and no repetition counts as a refusal', async () => {
  const { post, comment } = app.read(communityApiProvider);
  const published = await post.publishPost({ content: '早', imageUrls: [] });
  const own = () =>
    service.world
      .get(posts)
      .newest()
      .filter(({ authorId }) => authorId === me);
  // Filtered by content, as the person may have other posts in the world.
  expect(own().filter(({ content }) => content === '早')).toHaveLength(1);
  const target = { type: 'post', targetId: published?.postId ?? '' } as const;
  const said = { target, rootId: '0', parentId: '0', replyToActorId: '0', content: '早啊' };
  const written = await comment.publishComment(said);
  // The count shows what the service did: 2 would mean that the comment was written by both
  // requests.
  expect(written).toMatchObject({ status: 'normal', commentCount: 1 });
  const commentId = written?.commentId ?? '';
  // Taking back is repeated as well, and the second request must hear the same success rather than
  // that the comment is gone.
  expect(await comment.deleteComment({ commentId })).toMatchObject({ commentCount: 0 });
  expect(await post.deletePost({ postId: target.targetId })).toMatchObject({ status: 'deleted' });
  const [coupon] = [...service.world.get(shops).keys()].flatMap((id) => service.world.get(coupons).of(id));
  const mall = app.read(mallApiProvider);
  expect(await mall.coupon.receive({ couponId: coupon?.id ?? '' })).toBe('领取成功');
  const [prodId = ''] = service.world.get(products).keys();
  // This call switches between kept and not kept, so carrying it out twice would end where it
  // began. What is stored is therefore compared with what the answer said.
  const isKept = await mall.collection.addOrCancel({ prodId });
  expect(service.world.get(favoriteProducts).get(me)?.has(prodId) ?? false).toBe(isKept);
});

it('is ordered once, and a refusal is asked anew', async () => {
  const api = app.read(assetWalletApiProvider);
  const all = service.world.get(recharges);
  await api.createRechargeOrder({ packageId: all.packages[0]?.id ?? '', payType: 'WECHAT' });
  // Counts the orders of the whole service, so it holds as long as nothing before it in this file
  // creates one.
  expect(all.everything()).toHaveLength(1);

  const { api: address } = service.addresses;
  const token = service.world.get(sessions).open(me);
  // These requests go out without the client, so that the test can choose the number itself and
  // use it again.
  const headers = { authorization: token, 'Idempotency-Key': 'the same' };
  const ask = (amount: number) =>
    fetch(`${address}/p/partner/withdraw/exchange`, {
      method: 'POST',
      headers,
      body: JSON.stringify({ amount }),
    });
  // A refusal isn't kept under the number: 0.5 is turned down, and 5 is then carried out under the
  // same one. The third request repeats the second and hears its answer.
  expect(await (await ask(0.5)).json()).toMatchObject({ success: false });
  expect(await (await ask(5)).json()).toMatchObject({ data: { amount: 5 } });
  expect(await (await ask(5)).json()).toMatchObject({ data: { amount: 5 } });
  // What was done isn't what is wanted now, and nobody may take it for that.
  expect(await (await ask(7)).json()).toMatchObject({ success: false, code: '409' });
  // Here the difference lies in the query and there is no body. The address is compared along with
  // the body, so a second package under the same number is refused too.
  const order = async (at: number) => {
    const query = `packageId=${all.packages[at]?.id}`;
    const number = { ...headers, 'Idempotency-Key': 'another' };
    const path = `${address}/p/app/asset/recharge/order/create?${query}`;
    return (await fetch(path, { method: 'POST', headers: number })).json();
  };
  expect([(await order(0)).success, (await order(1)).success]).toEqual([true, false]);
});
