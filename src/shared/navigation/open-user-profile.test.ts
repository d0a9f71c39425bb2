import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { override } from '@/core/state/container';
import { type AuthRepository, authRepositoryProvider } from '../ports/auth';
import { openTestStack } from './open-test-stack';
import { openUserProfile } from './open-user-profile';

it('opens one profile soon, however long the service takes and however often somebody taps', async () => {
  const clock = FakeClock.install();
  try {
    const silent: Partial<AuthRepository> = { getUserHomePage: () => new Promise(() => {}) };
    const { stack, screen } = openTestStack('/mine/about-us', [
      override(authRepositoryProvider, () => silent as AuthRepository),
    ]);
    const before = stack.pages.length;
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
