/*
 * Runs the session coordinator against a made-up messaging service and sign-in API on a test
 * clock, to see which sign-ins happen around a sign-out, a wrong phone clock and a returning
 * network. `open` builds the phone: the fakes write their calls into one list in order, while a
 * test settles `answer`, sets `isCut` or reports a connection status through `tell`. The tests
 * then compare that list or look at the coordinator's state.
 */
import { expect, test } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { imSdkCodes } from '@/host/channels/im-sdk';
import type { ImConnectionStatus } from './im-connection-status';
import { imServiceProvider } from './im-service';
import { imSessionCoordinatorProvider } from './im-session-coordinator';

const clock = testClock();

/** A phone whose service answers when the test lets it. */
function open() {
  const calls: string[] = [];
  const phone = {
    answer: deferred<{ uid: string; userSig: string; userSigExpireAt?: number }>(),
    isCut: false,
  };
  // Does nothing until the coordinator registers its listener, which happens in its constructor.
  let tell: (status: ImConnectionStatus, code: number | null) => void = () => {};
  const im = {
    addConnectionStatusListener(_: string, hear: typeof tell) {
      tell = hear;
    },
    ensureInitialized: async () => {},
    async login({ userId }: { userId: string }) {
      calls.push(`login ${userId}`);
      // Comes before the answer, so that `hasActiveUserSession` is already true when the
      // coordinator checks it after `login`.
      tell('connected', null);
      return true;
    },
    logout: async () => void calls.push('logout'),
  };
  const api = {
    async registerOrLogin() {
      calls.push('registerOrLogin');
      if (phone.isCut) throw new Error('no network');
      return phone.answer.promise;
    },
  };
  const container = new Container({
    overrides: [
      override(imServiceProvider, () => im as never),
      override(wuKongImApiProvider, () => api as never),
    ],
  });
  // Extends the same object instead of copying it: `registerOrLogin` reads the `isCut` that a test
  // sets here.
  return Object.assign(phone, {
    calls,
    coordinator: container.read(imSessionCoordinatorProvider),
    tell: (...status: Parameters<typeof tell>) => tell(...status),
    async networkIsBack() {
      container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
      // Nobody can await the sign-in that the recovery starts, so the clock gives it room to run.
      await clock.pass(0);
    },
  });
}

const anna = { uid: 'u_1', userSig: 's' };

test('who has signed out isn’t signed in again by what had to wait its turn', async () => {
  const { coordinator, calls, answer } = open();
  // The first waits for the service's answer, the second for its turn behind the first.
  const asked = [coordinator.ensureUserSession(), coordinator.ensureUserSession()];
  await clock.pass(0);
  void coordinator.logoutUserSession();
  answer.resolve(anna);
  const ends = await Promise.allSettled(asked);
  // Longer than the 5000 ms a sign-in may take, so a late `login` would show up in `calls`.
  await clock.pass(10_000);
  expect(ends.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(calls).toEqual(['registerOrLogin', 'logout']);
});

test('a phone whose clock is wrong doesn’t take its session for over', async () => {
  const { coordinator, calls, answer } = open();
  // Expired a minute ago by this clock. The second call still asks for nothing, because a
  // connected session of the same uid is returned before the expiry is looked at.
  answer.resolve({ ...anna, userSigExpireAt: clock.now() / 1000 - 60 });
  await coordinator.ensureUserSession();
  await coordinator.ensureUserSession();
  expect(calls).toEqual(['registerOrLogin', 'login u_1']);
});

test.each([
  ['a signature that expired without a network is renewed', 'failed', true],
  ['a session that another phone has taken over stays there', 'kickedOffline', false],
] as const)('when the network is back, %s', async (_, status, isIn) => {
  const phone = open();
  phone.answer.resolve(anna);
  await phone.coordinator.ensureUserSession();
  phone.isCut = true;
  // An expired signature starts a renewal, which fails without a network but leaves the session
  // wanted. Being kicked offline makes it unwanted, so the recovery does nothing.
  phone.tell(status, status === 'failed' ? imSdkCodes.signatureExpired : null);
  await clock.pass(0);
  phone.isCut = false;
  expect(phone.coordinator.hasActiveUserSession).toBe(false);
  await phone.networkIsBack();
  expect(phone.coordinator.hasActiveUserSession).toBe(isIn);
});
