/*
 * Calls the facade's operations on a stack of pages made for the test and compares the locations
 * that are left open. Two tables pair an operation's name and arguments with the expected result;
 * they are run once as they stand and once with youth mode on, and another test holds them against
 * the facade's own keys. The remaining tests look at what a table of locations can't show: extras,
 * answers, screens that go away during a wait, and locations that come as text. Dependencies are
 * replaced by overrides given to the stack, and time passes only by hand, after which the stack is
 * read.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { type Override, override } from '@/core/state/container';
import type { PageStack } from '@/router/page-stack';
import type { ScreenContext } from '@/router/screen-context';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { pendingNetworkFeedbackProvider } from '../ports/app';
import { type AuthRepository, authRepositoryProvider } from '../ports/auth';
import { customerServiceEntryProvider } from '../ports/customer-service';
import { transactionDetailPagesProvider } from '../ports/income';
import { readOrderSummaryProvider } from '../ports/mall';
import { privateChatEnabledProvider } from '../ports/private-chat';
import { AppRouteFacade as Facade } from './app-route-facade';
import * as publishGuard from './community-post-publish-guard';
import { openTestStack } from './open-test-stack';
import { youthModeEnabledProvider } from './youth-mode-state';

/**
 * One clock serves the whole file. Operations may wait for promises before they push, so a test
 * lets 0 ms pass before it looks at the stack, and more where a time limit has to run out.
 */
const clock = testClock();
beforeEach(() => {
  // Set anew for each test, since the restoring below takes it away again. That way the calls
  // counted in a test are its own.
  vi.spyOn(MvFeedback, 'toast').mockReturnValue();
});
afterEach(() => {
  vi.restoreAllMocks();
});

const start = '/mine/about-us';
const youthMode = override(youthModeEnabledProvider, () => true);
/**
 * The player takes the place of the page called from, so in youth mode '/' and this location are
 * all that is left.
 */
const player = '/youth-mode/education/player/default';

/** The pages that an operation leaves open, from the page that it was called on. */
async function pagesAfter(
  operation: (screen: ScreenContext) => unknown,
  { from = start, overrides = [] }: { from?: string; overrides?: readonly Override[] } = {},
): Promise<readonly string[]> {
  const { stack, screen } = openTestStack(from, overrides);
  // Not awaited, because a push ends only when its page is left. Nobody leaves it here, so waiting
  // would never end.
  operation(screen);
  await clock.pass(0);
  return stack.pages.map(({ location }) => location);
}

/**
 * This also covers the facade's plain locations, which are texts and can't be called, so they have
 * no place in the tables below.
 */
type Operation = keyof typeof Facade;
/**
 * The rows hold arguments of many shapes, so the cast gives up their types. A wrong argument in a
 * row shows only when its test runs.
 */
const run = (name: Operation, given: readonly unknown[]) => (screen: ScreenContext) =>
  (Facade[name] as (...all: unknown[]) => unknown)(screen, ...given);

/**
 * Each row expects one page on top of `start`. Some arguments are there for their edges: 'a/b' has
 * to stay one segment and becomes a%2Fb, ' 7' keeps its space as a plus sign, ' Anchor ' is
 * trimmed and put in lower case, and the anchor '0' is left out of the location. A name may have
 * several rows.
 */
const pushes: readonly (readonly [name: Operation, given: readonly unknown[], location: string])[] = [
  ['pushLogin', [], '/login'],
  ['pushLoginThenHome', [], '/login?redirect-to=%2F'],
  ['pushMallProductDetail', ['a/b'], '/mall_shop/product/a%2Fb'],
  ['pushDramaDetail', ['7'], '/drama/detail/7'],
  ['pushDramaPlayer', ['7', '3'], '/drama/detail/7/play/3'],
  ['pushDramaPlayer', ['7', '3', '1'], '/drama/detail/7/play/3?resume=1'],
  ['pushLiveHome', [], '/live'],
  ['pushLiveRoom', ['7'], '/live/room/7'],
  ['pushCommunityPostDetail', ['42'], '/mall/post/detail/42'],
  ['pushCommunityPostDetail', ['42', { commentId: '7' }], '/mall/post/detail/42?comment-id=7'],
  ['pushUserProfile', [], '/user-profile'],
  ['pushUserProfile', [' 7'], '/user-profile?user-id=+7'],
  ['pushPrivateChat', ['7'], '/private_chat?target-user-id=7'],
  ['pushCustomerService', [], '/customer_service'],
  ['pushMallCustomerService', [{ order: '1' }], '/customer_service?input-mode=mall&order=1'],
  ['pushCommunityPostCompose', [['a.jpg']], '/mall/post/compose'],
  ['pushCommunityWriteThought', [], '/mall/post/write-thought'],
  ['pushHomeMallSearch', [], '/home-mall-search'],
  ['pushMallCart', [], '/mall_shop/cart'],
  ['pushMallOrders', [], '/mall_shop/orders'],
  ['pushMallSubmitOrder', [], '/mall_shop/submit-order'],
  ['pushMallProductCollection', [], '/mall_shop/product-collection'],
  ['pushMallFootprints', [], '/mall_shop/footprints'],
  ['pushMallAddresses', [], '/mall_shop/addresses'],
  ['pushMallOrderDetail', ['12'], '/mall_shop/orders/12'],
  ['pushMineSettings', [], '/mine/settings'],
  ['pushMineAccountSwitching', [], '/mine/account-switching'],
  ['pushMineAccountAndSecurity', [], '/mine/account-and-security'],
  ['pushMineAccountCancellation', [], '/mine/account-cancellation'],
  ['pushMineWallet', [], '/mine/wallet'],
  ['pushMineWalletDetails', [], '/mine/wallet/transactions'],
  ['pushMinePrettyNumberStore', [], '/mine/pretty-number-store'],
  ['pushMineLevelCenter', [{ tab: ' Anchor ' }], '/mine/level-center?tab=anchor'],
  ['pushMineLevelCenter', [{ tab: ' ' }], '/mine/level-center'],
  ['pushMineAnchorCenter', [], '/mine/anchor-center'],
  ['pushMinePartnerCenter', [], '/mine/partner-center'],
  ['pushMineClanChiefCenter', [], '/mine/clan-chief-center'],
  // These pages have no location: the one beneath stays.
  ['pushMineClanChiefTransactionDetail', [], start],
  ['pushMinePartnerTransactionDetail', [], start],
  ['pushMineCertificationCenter', [], '/mine/certification-center'],
  ['pushMinePersonalRealNameVerification', [], '/mine/personal-real-name-verification'],
  [
    'pushMinePersonalRealNameVerification',
    [{ forceForm: true }],
    '/mine/personal-real-name-verification?force-form=true',
  ],
  [
    'pushMineRealNameVerificationStatus',
    [{ status: 'failed' }],
    '/mine/real-name-verification-status?status=failed',
  ],
  ['pushMineFollowers', [''], '/mine/followers?user-id='],
  ['pushMineFollowing', ['7'], '/mine/following?user-id=7'],
  ['pushMineGiftList', ['7'], '/mine/gifts?user-id=7'],
  ['pushMineFanClubList', [], '/mine/fan-clubs'],
  ['pushMineFanClubDetail', ['1234567890123456789'], '/mine/fan-club/1234567890123456789'],
  ['pushMineFanClubDetail', ['7', { pageTitle: 'x' }], '/mine/fan-club/7?page-title=x'],
  ['pushMineFanClubLevelRules', ['7'], '/mine/fan-club/7/level-rules'],
  ['pushMineFanClubManage', ['7'], '/mine/my-fan-club/7/manage'],
  ['pushMineFanAssistRank', ['7'], '/mine/fan-assist-rank?anchorId=7'],
  ['pushMineFanAssistRank', ['0'], '/mine/fan-assist-rank'],
  ['pushLiveFanClubPlatformRank', ['daily'], '/live/fan-club/platform-rank?period=daily'],
  ['pushLiveRoomSupervisorSettings', [], '/live/room-supervisor-settings'],
  ['pushSearch', [], '/search'],
  ['pushSysRichText', [{ configKey: 'K', title: 'T' }], '/sys/rich-text?title=T&config-key=K'],
];

/** Those that do something else than put one page on top. The test's stack knows no page that stands alone. */
const others: readonly (readonly [name: Operation, given: readonly unknown[], pages: readonly string[]])[] = [
  ['goLogin', [], ['/', '/login']],
  ['goHome', [], ['/']],
  ['goMineAccountSwitching', [], ['/', '/mine/account-switching']],
  ['replaceWithLogin', [], ['/', '/login']],
  ['replaceWithSmsLogin', ['/mine?a=1'], ['/', '/login/sms?redirect-to=%2Fmine%3Fa%3D1']],
  ['prepareCommunityPostCompose', [], ['/', start]],
  ['tryPushKnownAppLocation', ['/mine/settings'], ['/', start, '/mine/settings']],
  ['tryPushNetworkContentLocation', ['/live'], ['/', start, '/live']],
];

it.each(pushes)('%s %j pushes %s', async (name, given, location) => {
  // Stands in for the loaders of the two transaction pages: each call promises a component that
  // draws nothing, which is enough for the operation to have something to push.
  const page = async () => () => null;
  const overrides = [override(transactionDetailPagesProvider, () => ({ clanChief: page, partner: page }))];
  expect(await pagesAfter(run(name, given), { overrides })).toEqual(['/', start, location]);
});

// The stacks are written out whole here, since these operations treat the page called from
// differently: `goHome` leaves '/' alone, `replaceWithLogin` swaps `start` for '/login', and the
// preparing of a post leaves everything as it was.
it.each(others)('%s %j leaves %j', async (name, given, pages) => {
  expect(await pagesAfter(run(name, given))).toEqual(pages);
});

// The arguments of both tables are used again, but the expected result is the same for all rows.
// An operation that forgets to ask about youth mode fails here, also one that uses the navigator
// directly.
it.each([...pushes, ...others])('%s %j leads to the player in youth mode', async (name, given) => {
  expect(await pagesAfter(run(name, given), { overrides: [youthMode] })).toEqual(['/', player]);
});

it('no operation is missing from these tables', () => {
  const listed = [...pushes, ...others].map(([name]) => name);
  const locations = ['loginLocation', 'loginThenHomeLocation', 'accountSwitchingLocation'] as const;
  // Compared as sets, so several rows of one name count once. It fails both ways: for a new
  // operation without a row and for a row whose operation is gone.
  expect(new Set([...listed, ...locations])).toEqual(new Set(Object.keys(Facade)));
  expect(locations.map((name) => Facade[name])).toEqual([
    '/login',
    '/login?redirect-to=%2F',
    '/mine/account-switching',
  ]);
});

describe('user profiles', () => {
  // Gives the repository just the one method that these tests need. The cast hides that the others
  // are absent, so a test that reached one of them would fail.
  const homePage = (read: () => Promise<{ status: number } | null>) => [
    override(authRepositoryProvider, () => ({ getUserHomePage: read }) as unknown as AuthRepository),
  ];

  // The page called from decides. From '/mine' and from the profile of 1 no page is added for 7,
  // while a list of followers or of followed users is replaced by the profile, so going back from
  // it leads to '/'.
  it.each([
    ['/mine', ['/mine']],
    ['/user-profile?user-id=1', ['/', '/user-profile?user-id=1']],
    ['/mine/followers?user-id=1', ['/', '/user-profile?user-id=7']],
    ['/mine/following?user-id=1', ['/', '/user-profile?user-id=7']],
  ])('from %s leave %j', async (from, pages) => {
    expect(await pagesAfter((screen) => Facade.pushUserProfile(screen, '7'), { from })).toEqual(pages);
  });

  // Three pages mean that the profile lies on '/' and `start`; two mean that it stayed closed, and
  // then exactly one toast tells so. A reading that fails counts in the account's favour: the
  // profile opens without a toast.
  it.each([
    ['a deactivated account', false, async () => ({ status: 3 })],
    ['an account without a home page', false, async () => null],
    ['another account', true, async () => ({ status: 1 })],
    ['an account that can’t be asked for', true, async () => Promise.reject(new Error('offline'))],
  ])('of %s open: %s', async (_, opens, read) => {
    // One row rejects on purpose, so errors logged on the way do nothing here.
    vi.spyOn(Log, 'e').mockImplementation(() => {});
    const pages = await pagesAfter((screen) => Facade.pushUserProfile(screen, '7'), {
      overrides: homePage(read),
    });
    expect(pages).toHaveLength(opens ? 3 : 2);
    expect(MvFeedback.toast).toHaveBeenCalledTimes(opens ? 0 : 1);
  });

  it('do nothing more when the screen has gone meanwhile', async () => {
    const { stack, screen } = openTestStack(
      start,
      homePage(async () => null),
    );
    Facade.pushUserProfile(screen, '7');
    // Nothing has been awaited since the call, so the screen is gone before the answer arrives.
    // That answer, null, would bring a toast if the screen were still there.
    stack.pop();
    await clock.pass(0);
    expect(stack.location.text).toBe('/');
    expect(MvFeedback.toast).not.toHaveBeenCalled();
  });
});

describe('what is passed and answered', () => {
  // What was handed to the top page beside its location.
  const topExtra = (stack: PageStack) => stack.view.top?.extra;

  it('a post goes along only when there is one', async () => {
    const post = { postId: '1' } as never;
    const { stack, screen } = openTestStack(start);
    Facade.pushCommunityPostDetail(screen, '1', { source: 'search' });
    await clock.pass(0);
    // The source alone isn't handed over: although 'search' was given, there is no extra without a
    // post.
    expect(topExtra(stack)).toBeUndefined();
    Facade.pushCommunityPostDetail(screen, '2', { post });
    await clock.pass(0);
    // No source was given this time, so the default goes along with the post.
    expect(topExtra(stack)).toEqual({ post, source: 'square' });
  });

  // The three readings succeed, fail and never end. The order opens each time, and only the first
  // has a summary to hand over.
  it.each([
    [{ state: 2 }, async () => ({ state: 2 }) as never],
    [undefined, async () => Promise.reject(new Error('offline'))],
    [undefined, () => new Promise<never>(() => {})],
  ])('an order opens with its summary if that can be read (%j)', async (extra, read) => {
    const { stack, screen } = openTestStack(start, [override(readOrderSummaryProvider, () => read)]);
    Facade.pushMallOrderDetail(screen, '12');
    // Long enough for the time limit of the reading to run out, without which the order with the
    // endless reading would not open.
    await clock.pass(600);
    expect([stack.location.text, topExtra(stack)]).toEqual(['/mall_shop/orders/12', extra]);
  });

  it('composing ends with the page’s answer', async () => {
    const { stack, screen } = openTestStack(start);
    const published = Facade.pushCommunityPostCompose(screen, ['a.jpg']);
    await clock.pass(0);
    expect(topExtra(stack)).toEqual({ imageUrls: ['a.jpg'], title: '', content: '' });
    // The value given to `pop` is the one that the push resolves with.
    stack.pop(true);
    await expect(published).resolves.toBe(true);
  });

  it('who may not publish is led to the certification centre', async () => {
    // Replaced on the module itself, so both operations below meet a user who may not publish.
    vi.spyOn(publishGuard, 'ensureCommunityPostPublishAllowed').mockResolvedValue(false);
    const { stack, screen } = openTestStack(start);
    const prepared = Facade.prepareCommunityPostCompose(screen);
    await clock.pass(0);
    expect(stack.location.text).toBe('/mine/certification-center');
    // The operation waits until the certification centre is left and then answers with what the
    // guard said before.
    stack.pop();
    await expect(prepared).resolves.toBe(false);
    const composed = Facade.pushCommunityPostCompose(screen, []);
    await clock.pass(0);
    stack.pop();
    // The composer never opened, so there is no answer of a page to pass on. Preparing says false
    // in the same case.
    await expect(composed).resolves.toBeUndefined();
    expect(stack.location.text).toBe(start);
  });
});

// The live room is content that needs the network, so the pending feedback is presented and no
// page is added. The cart isn't, and opens as the third page in spite of the same feedback.
it('what is wrong with the network is told in place of opening content that needs it', async () => {
  const present = vi.fn();
  const overrides = [override(pendingNetworkFeedbackProvider, () => ({ present }))];
  expect(await pagesAfter((screen) => Facade.pushLiveRoom(screen, '7'), { overrides })).toEqual(['/', start]);
  expect(present).toHaveBeenCalledTimes(1);
  expect(await pagesAfter((screen) => Facade.pushMallCart(screen), { overrides })).toHaveLength(3);
});

// Both rules apply at once here, which fixes their order: the switch of private chat is asked
// first, and `start` stays open.
it('private chat that is switched off leads nowhere, not even to the player of youth mode', async () => {
  const overrides = [override(privateChatEnabledProvider, () => false), youthMode];
  expect(await pagesAfter((screen) => Facade.pushPrivateChat(screen, '7'), { overrides })).toEqual([
    '/',
    start,
  ]);
});

it('customer service ends when its entry has ended', async () => {
  const entry = vi.fn(async () => {});
  const { screen } = openTestStack(start, [override(customerServiceEntryProvider, () => entry)]);
  await Facade.pushCustomerService(screen);
  expect(entry).toHaveBeenCalledWith(screen);
});

describe('known locations', () => {
  // On the left is the text, on the right the location that opens, or null for none. The host
  // doesn't count, and parameters that a page doesn't take are dropped, like x=1. Values are
  // tidied: 'Anchor' becomes 'anchor', 'SUCCESS+' becomes 'success' and '+7+' becomes '7'. An
  // unknown status, a blank user and a broken percent code open nothing.
  it.each([
    ['https://any.host/mall_shop/product/7?x=1', '/mall_shop/product/7'],
    ['/drama/detail/7', '/drama/detail/7'],
    ['/drama/detail/7/play/3?resume=1', '/drama/detail/7/play/3?resume=1'],
    ['/drama/detail/7/play', null],
    ['/live', '/live'],
    ['/live/room/7', '/live/room/7'],
    ['/live/room/', null],
    ['/mine/pretty-number-store', '/mine/pretty-number-store'],
    ['/mine/level-center?tab=Anchor', '/mine/level-center?tab=anchor'],
    ['/mine/account-and-security', '/mine/account-and-security'],
    ['/mine/account-cancellation', '/mine/account-cancellation'],
    ['/mine/account-switching', '/mine/account-switching'],
    ['/mine/settings', '/mine/settings'],
    ['/mine/wallet/transactions', '/mine/wallet/transactions'],
    ['/mine/wallet', null],
    ['/mine/anchor-center', '/mine/anchor-center'],
    ['/mine/personal-real-name-verification?force-form=true', '/mine/personal-real-name-verification'],
    [
      '/mine/real-name-verification-status?status=SUCCESS+&reason=x',
      '/mine/real-name-verification-status?status=success&reason=x',
    ],
    ['/mine/real-name-verification-status?status=rejected', null],
    ['/mine/real-name-verification-status', null],
    ['/mine/certification-center', '/mine/certification-center'],
    ['/user-profile?user-id=+7+', '/user-profile?user-id=7'],
    ['/user-profile?user-id=+', null],
    ['/mall_shop/orders/12', '/mall_shop/orders/12'],
    ['/mall_shop/orders', null],
    ['/mall/post/detail/42?comment-id=7', '/mall/post/detail/42?comment-id=7'],
    ['/live/room/%E0%A4%A', null],
    ['', null],
  ])('%s opens %s', async (text, location) => {
    const { stack, screen } = openTestStack(start);
    const opened = Facade.tryPushKnownAppLocation(screen, text);
    await clock.pass(0);
    expect(stack.location.text).toBe(location ?? start);
    // The answer comes only after the opened page has been left. Where nothing was opened, popping
    // would take `start` away instead.
    if (location) stack.pop();
    await expect(opened).resolves.toBe(location !== null);
  });

  it('content is matched without the other locations', async () => {
    const { screen } = openTestStack(start);
    // The table of the others shows that `tryPushKnownAppLocation` does open this location. No
    // page opens here, so the answer comes without a pop.
    await expect(Facade.tryPushNetworkContentLocation(screen, '/mine/settings')).resolves.toBe(false);
  });
});
