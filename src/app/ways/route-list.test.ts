/*
 * Checks the route list within a page stack: what opens for a location, what lies beneath it and
 * who is let in. For this `open` builds a fresh stack at the splash page, goes to the location and
 * hands the stack back to be read. One test looks at the patterns alone.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { goRouterProvider } from '@/router/go-router-provider';
import { PageStack } from '@/router/page-stack';
import type { SignInState } from '@/shared/account/sign-in-state';
import { signInStateProvider } from '@/shared/account/sign-in-state';
import { redirectEverywhere } from './redirects';
import { routeList } from './route-list';

testClock();

/**
 * The user is signed in unless a test says otherwise, since a page for users would lead a guest to
 * the login page.
 */
function open(location: string, extra?: unknown, signIn: SignInState = 'signedIn'): PageStack {
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => new PreferencesStore()),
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

it('a location that no page has leads to the error page, from which one can go back', () => {
  const stack = open('/nowhere');
  expect([stack.view.top?.route, stack.location.text, stack.canPop]).toEqual([null, '/nowhere', true]);
});

/** Where two patterns fit the same location the earlier plain word wins; only these may leave it to that. */
it('no other patterns can mean the same location', () => {
  // Patterns that end in `*` are left out, as the comparison below goes part by part and needs
  // equal lengths.
  const patterns = routeList.map(({ route }) => route.pattern).filter((pattern) => !pattern.endsWith('*'));
  const overlap = (a: string, b: string) => {
    const [left, right] = [a.split('/'), b.split('/')];
    const isOpen = (part?: string) => part?.startsWith(':');
    return (
      left.length === right.length &&
      left.every((part, at) => part === right[at] || isOpen(part) || isOpen(right[at]))
    );
  };
  // `slice(at + 1)` takes each pair once and no pattern with itself; sorting makes a pair read the
  // same whichever pattern is listed first.
  const pairs = patterns.flatMap((a, at) =>
    patterns.slice(at + 1).flatMap((b) => (overlap(a, b) ? [[a, b].sort()] : [])),
  );
  // Both fit `/mine/fan-club/member-search/level-rules`: in the third part and in the fourth, one
  // pattern has a plain word where the other is open.
  expect(pairs).toEqual([['/mine/fan-club/:anchorId/level-rules', '/mine/fan-club/member-search/:anchorId']]);
});

it('a live room stands directly on the main shell, and a new one takes its place', () => {
  const stack = open('/live/room/7');
  stack.push('/user-profile?user-id=1');
  stack.push('/live/room/8');
  // Room 7 is gone from beneath the profile, which keeps its place, and room 8 lies on top.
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
  // While sign-in is `loading` the page opens; a guest is sent to login with the whole location
  // encoded, its query included.
  expect(open('/mall_shop/order-logistics?tab=2', { order: 1 }, signIn).location.text).toBe(location);
});
