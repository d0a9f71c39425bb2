/*
 * Follows notifications from the center to the overlay queue, and checks where their targets lead.
 * Most tests publish events on a test stack, let the clock run and look at the queue's calls or at
 * the overlays shown. The last one leaves the cards out and opens targets directly.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import {
  type InAppNotificationEvent,
  inAppNotificationCenterProvider,
} from '@/shared/notifications/in-app-notification-center';
import { openNotificationTarget } from '@/shared/notifications/open-notification-target';
import { inAppNotificationBannerSuppressedProvider } from '@/shared/notifications/quiet-banners';
import { MvOverlayQueue } from '@/uikit/core/overlay/mv-overlay-queue';
import { shownOverlays } from '@/uikit/core/overlay/shown-overlays';
import { showNotifications } from './show-notifications';

const clock = testClock();
afterEach(() => {
  vi.restoreAllMocks();
});

const event = (id: string, body: string | null = null): InAppNotificationEvent => ({
  id,
  title: 'Hello',
  body,
  variant: 'info',
  action: null,
});

it('shows each notification once, in its order, and a repeat only after four seconds', async () => {
  const { stack } = openTestStack('/mall');
  const center = stack.container.handle(inAppNotificationCenterProvider);
  const show = vi.spyOn(MvOverlayQueue.prototype, 'show');
  center.publish(event('0'));
  center.publish(event('1'));
  // '0' and '1' are already in the center, so the immediate call of the listener has to show them.
  showNotifications(stack);
  // An empty body gives the same signature as none, 'info|1||Hello', so this is a repeat and is
  // dropped.
  center.publish(event('1', ''));
  center.publish(event('2'));
  await clock.pass(3999);
  // One millisecond too early, so it is dropped. A dropped repeat doesn't start the four seconds
  // anew, and the next one, at 4000, is shown.
  center.publish(event('2'));
  await clock.pass(1);
  center.publish(event('2'));
  expect(show.mock.calls.map(([, , signature]) => signature)).toEqual([
    'info|0||Hello',
    'info|1||Hello',
    'info|2||Hello',
    'info|2||Hello',
  ]);
  // Dropped repeats have been taken from the center too, not only those that were shown.
  expect(stack.container.read(inAppNotificationCenterProvider)).toEqual([]);
});

it('shows the newest of many', async () => {
  const { stack } = openTestStack('/mall');
  showNotifications(stack);
  // All nine come before the clock moves. With at most three waiting, the older ones give way to
  // 7, 8 and 9.
  for (let at = 1; at <= 9; at++)
    stack.container.handle(inAppNotificationCenterProvider).publish(event(`many ${at}`));
  const shown: string[] = [];
  // Five turns for three cards, so that a fourth would be noticed. Each card is dismissed by hand
  // to let the next one come.
  for (let turn = 0; turn < 5; turn++) {
    await clock.pass(100);
    const entry = shownOverlays.entries.find(({ key }) => key.startsWith('info|many'));
    if (entry) shown.push(entry.key);
    void entry?.dismiss();
    await clock.pass(1000);
  }
  expect(shown).toEqual(['info|many 7||Hello', 'info|many 8||Hello', 'info|many 9||Hello']);
});

it('forgets what waits when somebody else signs in, and when it has to be quiet', async () => {
  // Does nothing until the `user` provider is built, which puts the function that sets the user in
  // its place.
  let signIn = (_: string) => {};
  const user = provide<string | null>('user', (ref) => {
    signIn = (id) => ref.set(id);
    return 'zoe';
  });
  const { stack } = openTestStack('/mall', [override(currentUserIdProvider, (ref) => ref.watch(user))]);
  const { container } = stack;
  const shown = () => shownOverlays.entries.filter(({ key }) => key.startsWith('info|waiting'));
  // The code that shows it may come later than the next user.
  container.handle(inAppNotificationCenterProvider).publish(event('waiting 0'));
  // The user changes before `showNotifications` listens, so its own `dismissAll` can't be what
  // removes 'waiting 0'.
  signIn('anna');
  showNotifications(stack);
  await clock.pass(100);
  expect(shown()).toEqual([]);
  const quiet = container.read(inAppNotificationBannerSuppressedProvider);
  for (const end of [() => signIn('ben'), () => void quiet.hold()]) {
    for (const id of ['waiting 1', 'waiting 2'])
      container.handle(inAppNotificationCenterProvider).publish(event(id));
    await clock.pass(100);
    // Two were published, but cards come one at a time: one is up and the other waits when `end`
    // is called.
    expect(shown()).toHaveLength(1);
    end();
    await clock.pass(10_000);
    expect(shown()).toHaveLength(0);
  }
});

// Browsers read `//` and `/\` at the start of a path as another host. Such locations, full
// addresses given as a route, and anything but a web address for `openH5` leave the stack at
// '/mall'. An accepted web address is encoded into the query of '/webview'.
it.each([
  ['routeLocation', '/mine/wallet', '/mine/wallet'],
  ['routeLocation', '/message', '/message'],
  ['routeLocation', '//evil.test/x', '/mall'],
  ['routeLocation', '/\\evil.test', '/mall'],
  ['routeLocation', 'https://evil.test/', '/mall'],
  ['openH5', 'https://news.test/a?b=1', '/webview?url=https%3A%2F%2Fnews.test%2Fa%3Fb%3D1'],
  ['openH5', 'javascript:alert(1)', '/mall'],
  ['openH5', '/mine', '/mall'],
] as const)('leads from %s %s to %s', async (kind, location, end) => {
  const { stack, screen } = openTestStack('/mall');
  void openNotificationTarget(screen, { kind, location, notificationId: '1' });
  await clock.pass(1000);
  expect(stack.location.text).toBe(end);
});
