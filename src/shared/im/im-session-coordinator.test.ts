import { expect, test } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { ImSessionCoordinator } from './im-session-coordinator';

const clock = testClock();

/** A phone whose service and cloud answer when the test lets them. */
function open() {
  const calls: string[] = [];
  const answer = deferred<{ uid: string; userSig: string }>();
  const im = {
    addConnectionStatusListener() {},
    ensureInitialized: async () => {},
    login: async ({ userId }: { userId: string }) => calls.push(`login ${userId}`) > 0,
    logout: async () => void calls.push('logout'),
  };
  const api = {
    registerOrLogin() {
      calls.push('registerOrLogin');
      return answer.promise;
    },
  };
  return { coordinator: new ImSessionCoordinator(im as never, api as never), calls, answer };
}

test('who has signed out isn’t signed in again by what had to wait its turn', async () => {
  const { coordinator, calls, answer } = open();
  const asked = [coordinator.ensureUserSession(), coordinator.ensureUserSession()];
  await clock.pass(0);
  void coordinator.logoutUserSession();
  answer.resolve({ uid: 'u_1', userSig: 's' });
  const ends = await Promise.allSettled(asked);
  await clock.pass(10_000);
  expect(ends.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(calls).toEqual(['registerOrLogin', 'logout']);
});
