import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Container, override } from '@/core/state/container';
import { goRouterProvider } from '@/router/go-router-provider';
import { PageStack } from '@/router/page-stack';
import type { SignInState } from '@/shared/providers/sign-in-state';
import { signInStateProvider } from '@/shared/providers/sign-in-state';
import { redirectEverywhere } from './redirects';
import { routeList } from './route-list';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

function open(location: string, extra?: unknown, signIn: SignInState = 'signedIn'): PageStack {
  const container = new Container({
    overrides: [
      override(signInStateProvider, () => signIn),
      override(
        goRouterProvider,
        (ref) =>
          new PageStack({
            container: ref.container,
            routes: routeList,
            start: '/splash',
            redirect: (at) => redirectEverywhere(ref.container, at),
          }),
      ),
    ],
  });
  const stack = container.read(goRouterProvider);
  stack.go({ location, extra });
  return stack;
}

/** The pattern of the page that a location opens, with its parameters; null for the error page. */
function pageAt(...how: Parameters<typeof open>) {
  const top = open(...how).view.top;
  return top?.route ? [top.route.route.pattern, top.params] : null;
}

/** Locations that are their own pattern. */
const plain = [
  '/app/update /splash / /mall /message /mine /search /home-mall-search /live /live/audience-anchor-banned',
  '/live/room-supervisor-settings /drama /mall/post/publish /mall/post/compose /mall/post/write-thought',
  '/mall/post/write-thought/template /mine/wallet /mine/wallet/transactions /mine/settings',
  '/mine/account-and-security /mine/account-cancellation /mine/account-management/set-password',
  '/mine/account-management/set-password/verify-code /mine/account-switching /mine/edit-profile',
  '/mine/edit-profile/nickname /mine/post-drafts /mine/pretty-number-store /mine/anchor-center',
  '/mine/partner-center /mine/clan-chief-center /mine/partner-center/transaction-detail /mine/about-us',
  '/mine/youth-mode /mine/youth-mode/password /mine/youth-mode/password/confirm',
  '/mine/youth-mode/password/unlock /mine/anchor-qualification-verification /mine/settlement-auth',
  '/mine/settlement-auth/add-bank-card /mine/settlement-auth/add-enterprise /mine/certification-center',
  '/mine/anchor-withdraw-records /mine/anchor-withdraw /mine/fan-clubs /mall_shop/orders',
  '/mall_shop/product-collection /mall_shop/footprints /mall_shop/cart /mall_shop/submit-order',
  '/mall_shop/after-sales',
].flatMap((line) => line.split(' '));

const withParameters: readonly (readonly [location: string, pattern: string, params: object])[] = [
  ['/login', '/login', {}],
  ['/login?redirect-to=%2Fmine%3Fa%3D1', '/login', { redirectTo: '/mine?a=1' }],
  ['/login/sms?redirect-to=%2F', '/login/sms', { redirectTo: '/' }],
  [
    '/sys/rich-text?title=%E5%8D%8F%E8%AE%AE&config-key=K',
    '/sys/rich-text',
    { title: '协议', configKey: 'K' },
  ],
  ['/webview?url=about%3Ablank', '/webview', { url: 'about:blank' }],
  ['/share/live/room/7?from=x', '/share/*', {}],
  ['/wechat/share/live/88', '/wechat/share/live/:roomId', { roomId: '88' }],
  ['/wechat/share/post/5', '/wechat/share/post/:postId', { postId: '5' }],
  ['/community/share/post/5?from=wechat', '/community/share/post/:postId', { postId: '5' }],
  ['/community/share/post', '/community/share/post', {}],
  ['/user-profile', '/user-profile', {}],
  ['/user-profile?user-id=1234567890123456789', '/user-profile', { userId: '1234567890123456789' }],
  ['/mine/followers?user-id=', '/mine/followers', { userId: '' }],
  ['/mine/following?user-id=7', '/mine/following', { userId: '7' }],
  ['/mine/gifts?user-id=7', '/mine/gifts', { userId: '7' }],
  ['/mine/level-center?tab=anchor', '/mine/level-center', { tab: 'anchor' }],
  ['/mine/level-rules/user', '/mine/level-rules/:kind', { kind: 'user' }],
  ['/youth-mode/education/player/v1', '/youth-mode/education/player/:videoId', { videoId: 'v1' }],
  ['/mine/personal-real-name-verification', '/mine/personal-real-name-verification', {}],
  [
    '/mine/personal-real-name-verification?force-form=false',
    '/mine/personal-real-name-verification',
    { forceForm: false },
  ],
  [
    '/mine/real-name-verification-status?status=failed&reason=x',
    '/mine/real-name-verification-status',
    { status: 'failed', reason: 'x' },
  ],
  ['/mine/fan-club/member-search/7', '/mine/fan-club/member-search/:anchorId', { anchorId: '7' }],
  ['/mine/fan-club/7/level-rules', '/mine/fan-club/:anchorId/level-rules', { anchorId: '7' }],
  [
    '/mine/fan-club/1234567890123456789?page-title=a+b',
    '/mine/fan-club/:anchorId',
    { anchorId: '1234567890123456789', pageTitle: 'a b' },
  ],
  ['/mine/my-fan-club/7', '/mine/my-fan-club/:anchorId', { anchorId: '7' }],
  ['/mine/my-fan-club/7/manage', '/mine/my-fan-club/:anchorId/manage', { anchorId: '7' }],
  [
    '/mine/fan-assist-rank?period=weekly&anchorId=+88+',
    '/mine/fan-assist-rank',
    { period: 'weekly', anchorId: '88' },
  ],
  [
    '/mine/fan-assist-rank?period=Weekly&anchor-id=77&anchorId=5',
    '/mine/fan-assist-rank',
    { anchorId: '77' },
  ],
  ['/mine/fan-assist-rank?anchorId=abc', '/mine/fan-assist-rank', {}],
  ['/customer_service?inputMode=mall&order=%7B%7D', '/customer_service', { inputMode: 'mall', order: '{}' }],
  [
    '/private_chat?target-user-id=7&channelId=c&channel-type=x',
    '/private_chat',
    { targetUserId: '7', channelId: 'c' },
  ],
  ['/private_chat/settings?target-user-id=7', '/private_chat/settings', { targetUserId: '7' }],
  ['/mall/post/detail/a%2Fb?comment-id=7', '/mall/post/detail/:postId', { postId: 'a/b', commentId: '7' }],
  [
    '/message/notifications/INTERACTION?interaction-type=like',
    '/message/notifications/:category',
    { category: 'INTERACTION', interactionType: 'like' },
  ],
  [
    '/message/notifications/SYSTEM/a%2Fb',
    '/message/notifications/:category/:notificationId',
    { category: 'SYSTEM', notificationId: 'a/b' },
  ],
  ['/live/room/a%2Fb', '/live/room/:roomId', { roomId: 'a/b' }],
  ['/live/fan-club/platform-rank?period=monthly', '/live/fan-club/platform-rank', { period: 'monthly' }],
  ['/live/fan-club/platform-rank?period=MONTHLY', '/live/fan-club/platform-rank', {}],
  ['/drama/detail/7', '/drama/detail/:dramaId', { dramaId: '7' }],
  [
    '/drama/detail/7/play/3?resume=1',
    '/drama/detail/:dramaId/play/:episodeId',
    { dramaId: '7', episodeId: '3', resume: '1' },
  ],
  ['/mall_shop/orders/12', '/mall_shop/orders/:orderId', { orderId: '12' }],
  ['/mall_shop/addresses?select-for-checkout=true', '/mall_shop/addresses', { selectForCheckout: true }],
  ['/mall_shop/edit-address?addr-id=x', '/mall_shop/edit-address', {}],
  [
    '/mall_shop/invoice-edit?shop-id=s&station-id=4',
    '/mall_shop/invoice-edit',
    { shopId: 's', stationId: '4' },
  ],
  ['/mall_shop/product/7', '/mall_shop/product/:productId', { productId: '7' }],
  ['/mall_shop/product/7/reviews?station-id=x', '/mall_shop/product/:productId/reviews', { productId: '7' }],
  ['/mall_shop/details-of-refund/7', '/mall_shop/details-of-refund/:refundId', { refundId: '7' }],
  ['/mall_shop/refund-return-logistics/7', '/mall_shop/refund-return-logistics/:refundSn', { refundSn: '7' }],
  ['/mall_shop/invoice-apply/7', '/mall_shop/invoice-apply/:orderId', { orderId: '7' }],
  ['/mall_shop/invoice-confirm/7', '/mall_shop/invoice-confirm/:orderId', { orderId: '7' }],
  ['/mall_shop/invoice-detail/7', '/mall_shop/invoice-detail/:orderId', { orderId: '7' }],
];

/** They open only with what is passed beside the location. */
const withExtra = [
  '/mall_shop/apply-refund',
  '/mall_shop/select-refund-product',
  '/mall_shop/choose-refund-way',
  '/mall_shop/order-logistics',
  '/mall_shop/refund-shipping-detail',
];

const redirected: readonly (readonly [location: string, pattern: string])[] = [
  ['/mall_shop', '/mall_shop/orders'],
  ['/mall_shop/', '/mall_shop/orders'],
  ['/mall_shop/order-logistics', '/mall_shop/orders'],
  ['/mall_shop/refund-shipping-detail', '/mall_shop/after-sales'],
  ['/youth-mode/education', '/youth-mode/education/player/:videoId'],
];

it.each([...plain.map((path) => [path, path, {}] as const), ...withParameters])(
  '%s opens %s with %j',
  (location, pattern, params) => {
    expect(pageAt(location)).toEqual([pattern, params]);
  },
);

it.each(redirected)('%s leads to %s', (location, pattern) => {
  expect(pageAt(location)?.[0]).toBe(pattern);
});

it.each(withExtra)('%s opens with its extra', (location) => {
  expect(pageAt(location, { order: 1 })).toEqual([location, {}]);
});

it.each([
  '/nowhere',
  '/mine/wallet/more',
  '/share',
  '/live/room',
  '/live/room/',
  '/live/room/%E0%A4%A',
  '/drama/detail/7/play',
  '/sys/rich-text?title=a',
  '/mine/followers',
  '/mine/gifts',
  '/private_chat',
  '/mine/fan-club/abc',
  '/mine/fan-club/member-search/level-rules',
  '/mine/personal-real-name-verification?force-form=yes',
  '/mine/real-name-verification-status',
  '/mine/real-name-verification-status?status=rejected',
  '/mall_shop/addresses?select-for-checkout=1',
  '/mall_shop/invoice-edit?station-id=x',
  '/mall_shop/apply-refund',
  '/mall_shop/select-refund-product',
  '/mall_shop/choose-refund-way',
])('%s leads to the error page', (location) => {
  const stack = open(location);
  expect(stack.view.top?.route).toBeNull();
  expect(stack.view.top?.location?.text).toBe(location);
  expect(stack.canPop).toBe(true);
});

it('no page for users is missing from these tables', () => {
  const listed = [...plain, ...withParameters.map(([, pattern]) => pattern), ...withExtra];
  const leadingOn = ['/mall_shop', '/youth-mode/education'];
  const patterns = routeList.map(({ route }) => route.pattern);
  expect(new Set([...listed, ...leadingOn])).toEqual(
    new Set(patterns.filter((pattern) => !pattern.startsWith('/workshop/'))),
  );
});

/** Where two patterns fit the same location the earlier plain word wins; only these may leave it to that. */
it('no other patterns can mean the same location', () => {
  const patterns = routeList.map(({ route }) => route.pattern).filter((pattern) => !pattern.endsWith('*'));
  const overlap = (a: string, b: string) => {
    const [left, right] = [a.split('/'), b.split('/')];
    const isOpen = (part?: string) => part?.startsWith(':');
    return (
      left.length === right.length &&
      left.every((part, at) => part === right[at] || isOpen(part) || isOpen(right[at]))
    );
  };
  const pairs = patterns.flatMap((a, at) =>
    patterns.slice(at + 1).flatMap((b) => (overlap(a, b) ? [[a, b].sort()] : [])),
  );
  expect(pairs).toEqual([['/mine/fan-club/:anchorId/level-rules', '/mine/fan-club/member-search/:anchorId']]);
});

it('a live room stands directly on the main shell, and a new one takes its place', () => {
  const stack = open('/live/room/7');
  stack.push('/user-profile?user-id=1');
  stack.push('/live/room/8');
  expect(stack.pages.map(({ location }) => location)).toEqual([
    '/',
    '/user-profile?user-id=1',
    '/live/room/8',
  ]);
});

it.each([
  '/splash',
  '/login',
  '/login/sms',
  '/app/update',
  '/mine/youth-mode/password/unlock',
  '/youth-mode/education/player/default',
])('%s stands alone: nothing is beneath it', (location) => expect(open(location).canPop).toBe(false));

it.each([
  ['signedOut', '/login?redirect-to=%2Fmall_shop%2Forder-logistics%3Ftab%3D2'],
  ['loading', '/mall_shop/order-logistics?tab=2'],
  ['signedIn', '/mall_shop/order-logistics?tab=2'],
] as const)('deliveries ask for a signed-in user (%s)', (signIn, location) => {
  expect(open('/mall_shop/order-logistics?tab=2', { order: 1 }, signIn).location.text).toBe(location);
});
