/*
 * Tests when a chat's connection signs in again by itself, with a fake messaging service and a
 * clock that the test moves. The `phone` object is both the switch and the record: tests cut the
 * line or report a status through it, then read how many tries and returns it has counted.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { Container, override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import type { ImConnectionStatus } from '@/shared/im/im-connection-status';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { ChatConnection } from './chat-connection';

const clock = testClock(1_700_000_000_000);

/** A phone on which nobody has ever been signed in to the messaging cloud. */
function openPhone() {
  // `tell` does nothing until the connection puts its own listener there.
  const phone = { isCut: true, isIn: false, tries: 0, returns: 0, tell: (_: ImConnectionStatus) => {} };
  const coordinator = {
    // Reports the status before it answers, and resolves even when the line is cut, so a failed
    // try shows in `isIn` and not as an error.
    ensureUserSession: async () => {
      phone.tries++;
      phone.isIn = !phone.isCut;
      phone.tell(phone.isIn ? 'connected' : 'failed');
      return { uid: 'u_1', userSig: 's' };
    },
    get hasActiveUserSession() {
      return phone.isIn;
    },
    get currentUid() {
      return phone.isIn ? 'u_1' : null;
    },
  };
  const im = {
    addConnectionStatusListener: (_: string, hear: typeof phone.tell) => {
      phone.tell = hear;
    },
    removeConnectionStatusListener: () => {},
  };
  const container = new Container({
    overrides: [
      override(networkReachabilityFeedbackProvider as never, () => null),
      override(imServiceProvider as never, () => im),
      override(imSessionCoordinatorProvider as never, () => coordinator),
    ],
  });
  const timeline = { connectionLost: () => {}, failAll: () => {} };
  const provider = provide(
    'connection',
    (ref) => new ChatConnection(ref, { key: 'test', timeline, isBack: () => phone.returns++ }),
    { keep: 'app' },
  );
  // Reading the provider runs the constructor, which sets `phone.tell`. Before that no status
  // would reach the connection.
  return { phone, connection: container.read(provider) };
}

test('a first sign-in that the line was cut for is tried again until it stands', async () => {
  const { phone, connection } = openPhone();
  await connection.signIn();
  await clock.pass(12_000);
  // One try at once, then one after 5 and one after 10 seconds make three within 12.
  expect([phone.tries, phone.returns, connection.isConnected]).toEqual([3, 0, false]);
  phone.isCut = false;
  await clock.pass(30_000);
  // The fourth try, at 15 seconds, succeeds. It counts one return, and no further try follows in
  // the rest of the time.
  expect([phone.tries, phone.returns, connection.isConnected]).toEqual([4, 1, true]);
});

test('nobody takes a session back by itself from the phone that has taken it over', async () => {
  const { phone, connection } = openPhone();
  await connection.signIn();
  // The failed sign-in has left a try waiting for 5 seconds later. This status has to cancel it,
  // so the count stays at 1.
  phone.tell('kickedOffline');
  await clock.pass(30_000);
  expect(phone.tries).toBe(1);
});
