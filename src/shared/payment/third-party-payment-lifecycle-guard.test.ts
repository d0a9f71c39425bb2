/*
 * Plays sequences of lifecycle states and waiting times against the guard on a fake clock, and
 * checks whether its fallback has come. Each row builds its own container and guard.
 */
import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { type AppLifecycleState, appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Container } from '@/core/state/container';
import { ThirdPartyPaymentLifecycleGuard } from './third-party-payment-lifecycle-guard';

// Strings are states to report, numbers are milliseconds to let pass; the optional third entry is
// the state before the guard exists.
it.each<[(AppLifecycleState | number)[], boolean, AppLifecycleState?]>([
  [['paused', 60_000], false],
  [['paused', 'resumed', 2999], false],
  [['paused', 'resumed', 3000], true],
  [['detached', 'resumed', 3000], true],
  [['inactive', 'resumed', 60_000], false],
  [['paused', 'resumed', 1000, 'inactive', 2000], true],
  [['paused', 'resumed', 2000, 'paused', 60_000], false],
  [['paused', 'resumed', 2000, 'hidden', 1000, 'resumed', 2999], false],
  [['paused', 'resumed', 2000, 'hidden', 1000, 'resumed', 3000], true],
  // The user had left already when the payment app was to open.
  [['resumed', 2999], false, 'paused'],
  [['resumed', 3000], true, 'paused'],
])('after %j the wait has ended: %j', async (steps, hasEnded, before = 'resumed') => {
  const clock = FakeClock.install();
  const container = new Container();
  // Has to come before the guard is made, which looks at the current state at once.
  container.handle(appLifecycleProvider).report(before);
  const guard = new ThirdPartyPaymentLifecycleGuard(container, 'cancelled');
  let result: string | null = null;
  void guard.result.then((fallback) => {
    result = fallback;
  });
  for (const step of steps)
    if (typeof step === 'number') await clock.pass(step);
    else container.handle(appLifecycleProvider).report(step);
  expect(result).toBe(hasEnded ? 'cancelled' : null);
  guard.dispose();
  // Rows that stop at 2999 still have a countdown running, so this proves that `dispose` cancels
  // it.
  expect(clock.waiting).toBe(0);
  clock.restore();
});
