/*
 * Checks the update gate and youth mode's lock, each alone and both together, and then that an
 * open page follows when an answer changes. The table asks `redirectEverywhere` directly, with a
 * fresh container for each answer. The later tests write new states into overridden providers,
 * after `keepRedirecting` has begun to listen to them.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { AppUpdateInfo } from '@/core/network/api/app-update/app-update-info';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { type ParsedLocation, parseLocation } from '@/router/location';
import { PageStack } from '@/router/page-stack';
import { type SignInState, signInStateProvider } from '@/shared/account/sign-in-state';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { appUpdateControllerProvider } from '@/shared/ports/app-update';
import type { AppUpdateState } from '@/shared/start-up/app-update-state';
import { keepRedirecting, redirectEverywhere } from './redirects';
import { routeList } from './route-list';

testClock();

const upToDate: AppUpdateState = {
  status: 'upToDate',
  currentVersion: '1.0.0',
  currentBuildNumber: 1,
  info: null,
  progress: 0,
  errorMessage: null,
  isOnlineGateNotReady: false,
};
const forced: AppUpdateState = {
  ...upToDate,
  status: 'forceUpdate',
  info: AppUpdateInfo.fromJson({ updateType: 2 }),
};

/**
 * Where youth mode leads from a location that it doesn't leave open.
 */
const player = '/youth-mode/education/player/default';

// A player with exactly one id is open in youth mode: `/youth-mode/education/player/abc` stays,
// while the same path without an id, or with `/def` after it, leads to the default player.
it.each([
  // location, with an update that must be installed, in youth mode
  ['/splash', '/app/update', null],
  ['/', '/app/update', player],
  ['/login?redirect-to=%2F', '/app/update', player],
  ['/app/update', null, null],
  ['/mine/youth-mode', '/app/update', player],
  ['/mine/youth-mode/password', '/app/update', player],
  ['/mine/youth-mode/password/unlock', '/app/update', null],
  ['/youth-mode/education/player', '/app/update', player],
  ['/youth-mode/education/player/abc?x=1', '/app/update', null],
  ['/youth-mode/education/player/abc/def', '/app/update', player],
])('%s: the update gate leads to %s, youth mode to %s', (text, gated, locked) => {
  const at = parseLocation(text) as ParsedLocation;
  const redirect = (gate: boolean, youth: boolean) =>
    redirectEverywhere(
      new Container({
        overrides: [
          override(appUpdateControllerProvider, () => AsyncValue.data(gate ? forced : upToDate)),
          override(youthModeEnabledProvider, () => youth),
        ],
      }),
      at,
    );
  expect(redirect(false, false)).toBeNull();
  expect(redirect(true, false)).toBe(gated);
  expect(redirect(false, true)).toBe(locked);
  // The gate answers first. On `/app/update` it has no answer and the lock is asked, which must
  // leave that page open too, or the two rules would send the user to and fro.
  expect(redirect(true, true)).toBe(gated ?? locked);
});

it('applies the rules to the open page when their answer changes, and only then', () => {
  let report: (update: AppUpdateState) => void = () => {};
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => new PreferencesStore()),
      override(appUpdateControllerProvider, (ref) => {
        // Keeps hold of the provider's `ref`, so that the test can push in a state later; until
        // the provider is built, `report` does nothing.
        report = (next) => ref.set(AsyncValue.data(next));
        return AsyncValue.loading();
      }),
    ],
  });
  const stack = new PageStack({
    container,
    routes: routeList,
    start: '/splash',
    redirect: (at) => redirectEverywhere(container, at),
  });
  keepRedirecting(stack);
  stack.go('/mine/wallet');
  // This has no location of its own and lies over the wallet page, so its staying on top shows
  // that the stack was left alone.
  stack.screen.open({ draw: () => null, enterMs: 0, exitMs: 0 });
  const dialog = stack.view.top;
  // The state is new, but `isGated` still answers false, as it did while loading, so no refresh
  // follows.
  report({ ...upToDate, progress: 1 });
  expect(stack.view.top).toBe(dialog);
  report(forced);
  // The forced update takes away the dialog and leaves nothing to go back to.
  expect([stack.view.top?.location?.text, stack.canPop]).toEqual(['/app/update', false]);
});

it('leads a guest from a page for users to the login page, once it is known that they are one', () => {
  let tell: (state: SignInState) => void = () => {};
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => new PreferencesStore()),
      override(appUpdateControllerProvider, () => AsyncValue.data(upToDate)),
      override(signInStateProvider, (ref) => {
        tell = (state) => ref.set(state);
        return 'loading' as SignInState;
      }),
    ],
  });
  // No `redirect` is given here, so the way to the login page has to come from the route list
  // itself.
  const stack = new PageStack({ container, routes: routeList, start: '/mall_shop/orders' });
  keepRedirecting(stack);
  expect(stack.view.top?.location?.path).toBe('/mall_shop/orders');
  // The step from `loading` to `signedOut` is the one change of sign-in that `keepRedirecting`
  // refreshes for.
  tell('signedOut');
  expect(stack.view.top?.location?.text).toBe('/login?redirect-to=%2Fmall_shop%2Forders');
});
