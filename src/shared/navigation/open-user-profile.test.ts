/*
 * Checks what opening a profile does to the pages already there when the service fails, stays
 * silent or answers late. Each case swaps in a repository with just the one method that is asked,
 * then looks at the stack. Where waiting matters a fake clock is moved by hand, and it is put back
 * in a finally block so that a failed expectation doesn't leave it to later tests.
 */
import { expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { sleep } from '@/core/async/sleep';
import { Log } from '@/core/log/log';
import { override } from '@/core/state/container';
import { type AuthRepository, authRepositoryProvider } from '../ports/auth';
import { openTestStack } from './open-test-stack';
import { openUserProfile } from './open-user-profile';

it('takes the place of a follow list, and of nothing beneath it, which may be a live room', async () => {
  // A rejected request counts as not deactivated, so the profile opens all the same. The error is
  // no time-out and is therefore logged, which is why the log is silenced below.
  const home: Partial<AuthRepository> = { getUserHomePage: () => Promise.reject(new Error('offline')) };
  vi.spyOn(Log, 'e').mockImplementation(() => {});
  const { stack } = openTestStack('/live/room/5', [
    override(authRepositoryProvider, () => home as AuthRepository),
  ]);
  // Not awaited, because a push ends only when its page is closed.
  void stack.push('/mine/followers?user-id=1');
  await openUserProfile(stack.screen, '42');
  expect(stack.pages.map(({ location }) => location)).toEqual([
    '/',
    '/live/room/5',
    '/user-profile?user-id=42',
  ]);
});

it('opens one profile soon, however long the service takes and however often somebody taps', async () => {
  const clock = FakeClock.install();
  try {
    const silent: Partial<AuthRepository> = { getUserHomePage: () => new Promise(() => {}) };
    const { stack, screen } = openTestStack('/mine/about-us', [
      override(authRepositoryProvider, () => silent as AuthRepository),
    ]);
    const before = stack.pages.length;
    // The taps come at 0 and 200 ms and are waited for until 600 and 800 ms. The first then opens
    // the profile; the second finds another page on top than when it began, and gives up.
    for (let tap = 0; tap < 2; tap++) {
      void openUserProfile(screen, '42');
      await clock.pass(200);
    }
    await clock.pass(1000);
    expect(stack.pages.length).toBe(before + 1);
  } finally {
    clock.restore();
  }
});

it('comes over nothing that was opened while the service was asked', async () => {
  const clock = FakeClock.install();
  try {
    // The answer comes after 300 ms, within the 600 that are allowed, and its missing status means
    // the account exists. So it is the live room pushed meanwhile that keeps the profile from
    // opening.
    const slow: Partial<AuthRepository> = { getUserHomePage: () => sleep(300).then(() => ({}) as never) };
    const { stack, screen } = openTestStack('/mine/about-us', [
      override(authRepositoryProvider, () => slow as AuthRepository),
    ]);
    void openUserProfile(screen, '42');
    void screen.push('/live/room/5');
    await clock.pass(1000);
    expect(stack.location.text).toBe('/live/room/5');
  } finally {
    clock.restore();
  }
});
