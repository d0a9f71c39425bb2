/*
 * Checks the redirects in two steps: first the rules' answers for single locations, with both
 * switches set by overrides, then a page stack that has to apply them to a page already open. Each
 * test runs on a fake clock, which is put back afterwards.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { Container, override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { type ParsedLocation, parseLocation } from '@/router/location';
import { PageStack } from '@/router/page-stack';
import { requiresForceGateProvider, youthModeEnabledProvider } from '@/shared/navigation/feature-answers';
import { keepRedirecting, redirectEverywhere } from './redirects';
import { routeList } from './route-list';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

/**
 * Where youth mode sends the locations that it doesn't allow.
 */
const player = '/youth-mode/education/player/default';

// Null means that the location stays. Youth mode lets exactly one segment stand after `player`:
// `abc` passes, while none at all, or `abc/def`, leads to the default player.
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
          override(requiresForceGateProvider, () => gate),
          override(youthModeEnabledProvider, () => youth),
        ],
      }),
      at,
    );
  expect(redirect(false, false)).toBeNull();
  expect(redirect(true, false)).toBe(gated);
  expect(redirect(false, true)).toBe(locked);
  // The update goes first: for '/' both rules have an answer and '/app/update' wins. On
  // '/app/update' itself neither has one, which keeps the redirect from going round in a circle.
  expect(redirect(true, true)).toBe(gated ?? locked);
});

it('applies the rules to the open page when their answer changes, and only then', () => {
  // Filled in when the provider is made; before that a report does nothing.
  let report: (update: { isForced: boolean; progress: number }) => void = () => {};
  const update = provide('update', (ref) => {
    report = (next) => ref.set(next);
    return { isForced: false, progress: 0 };
  });
  // Only `isForced` is picked out of the update, so a change of progress leaves the gate's answer
  // as it was.
  const container = new Container({
    overrides: [override(requiresForceGateProvider, (ref) => ref.watch(update, ({ isForced }) => isForced))],
  });
  const stack = new PageStack({
    container,
    routes: routeList,
    start: '/splash',
    redirect: (at) => redirectEverywhere(container, at),
  });
  keepRedirecting(stack);
  stack.go('/mine/wallet');
  // The dialog is the witness: it has to stay on top after a report that changes the progress
  // alone.
  stack.screen.open({ draw: () => null, enterMs: 0, exitMs: 0 });
  const dialog = stack.view.top;
  report({ isForced: false, progress: 1 });
  expect(stack.view.top).toBe(dialog);
  report({ isForced: true, progress: 1 });
  // The update page has taken the wallet's place, and there is no way back past it.
  expect([stack.view.top?.location?.text, stack.canPop]).toEqual(['/app/update', false]);
});
