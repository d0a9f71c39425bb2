/*
 * Checks where openLive leads the user and how long its loading overlay stays. The helper builds a
 * test stack with a user who can change midway and an auth checker that answers only when told to.
 * That lets a test put a second tap, a sign-out or a link between the question and its answer.
 */
import { expect, it } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { ApiException } from '@/core/network/api-exception';
import { override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { type AnchorAuth, liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import { openLive } from './open-live';

testClock();

function open(userId: string | null) {
  // Assigned when the user provider is first built, so a test can call signIn only after openLive
  // has read the user.
  let signIn!: (id: string | null) => void;
  const user = provide<string | null>('user', (ref) => {
    signIn = (id) => ref.set(id);
    return userId;
  });
  // One entry for each question, in the order asked; the length also tells whether the checker was
  // asked at all.
  const answers: ReturnType<typeof deferred<AnchorAuth>>[] = [];
  const { stack, screen } = openTestStack('/', [
    override(currentUserIdProvider, (ref) => ref.watch(user)),
    override(liveAnchorAuthCheckerProvider, () => ({
      checkAuthStatus: () => {
        const answer = deferred<AnchorAuth>();
        answers.push(answer);
        return answer.promise;
      },
      submitAnchorAuth: async () => {},
    })),
  ]);
  const answer = (authStatus: number | null, at = 0) =>
    answers[at]?.resolve({ authStatus, rejectReason: null });
  // An overlay on its way out may still be among the entries, and no longer counts as loading.
  const isLoading = () => stack.view.entries.some(({ kind, isLeaving }) => kind === 'overlay' && !isLeaving);
  // signIn is wrapped because the variable may still be unassigned here; it is looked up at the
  // call.
  return { stack, screen, answers, answer, signIn: (id: string | null) => signIn(id), isLoading };
}

it('leads a guest to the login page at once', async () => {
  const { stack, screen, answers } = open(null);
  await openLive(screen);
  expect([stack.location.path, answers.length]).toEqual(['/login', 0]);
});

it.each([
  [1, '/live'],
  [0, '/mine/certification-center'],
  [null, '/mine/certification-center'],
])('leads an anchor whose status is %j to %s', async (status, path) => {
  const { stack, screen, answer, isLoading } = open('anna');
  const opening = openLive(screen);
  // openLive runs up to its first await within the call, so the overlay is there before any
  // answer.
  expect(isLoading()).toBe(true);
  answer(status);
  await opening;
  expect([stack.location.path, isLoading()]).toEqual([path, false]);
});

it('leads on when nobody can tell', async () => {
  const { stack, screen, answers } = open('anna');
  const opening = openLive(screen);
  // A failed check becomes a null status, which leads to the same page as a user without one.
  answers[0]?.reject(new ApiException('', 'A00001'));
  await opening;
  expect(stack.location.path).toBe('/mine/certification-center');
});

it('follows the last of two taps only', async () => {
  const { stack, screen, answer, isLoading } = open('anna');
  const taps = [openLive(screen), openLive(screen)];
  answer(1, 0);
  await taps[0];
  // The first answer says verified, yet the second tap has made it stale: the path stays, and the
  // second tap's overlay is still up.
  expect([stack.location.path, isLoading()]).toEqual(['/', true]);
  answer(0, 1);
  await taps[1];
  expect([stack.location.path, isLoading()]).toEqual(['/mine/certification-center', false]);
});

it('lets go when the user signs out meanwhile', async () => {
  const { stack, screen, answer, signIn, isLoading } = open('anna');
  const opening = openLive(screen);
  signIn(null);
  // The overlay goes with the change of user, without waiting for the answer.
  expect(isLoading()).toBe(false);
  answer(1);
  await opening;
  expect(stack.location.path).toBe('/');
});

it('leaves the user where a link has led them meanwhile', async () => {
  const { stack, screen, answer } = open('anna');
  const opening = openLive(screen);
  // openLive compares the location with the one it noted at the start, so this alone stops it from
  // leading on.
  stack.openLink('/live/room/7');
  answer(1);
  await opening;
  expect(stack.location.path).toBe('/live/room/7');
});
