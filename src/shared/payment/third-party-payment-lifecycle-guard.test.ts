import { expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { type AppLifecycleState, appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Container } from '@/core/state/container';
import { ThirdPartyPaymentLifecycleGuard } from './third-party-payment-lifecycle-guard';

const script = (...steps: (AppLifecycleState | number)[]) => steps;

it.each([
  [script('paused', 60_000), false],
  [script('paused', 'resumed', 2999), false],
  [script('paused', 'resumed', 3000), true],
  [script('detached', 'resumed', 3000), true],
  [script('inactive', 'resumed', 60_000), false],
  [script('paused', 'resumed', 1000, 'inactive', 2000), true],
  [script('paused', 'resumed', 2000, 'paused', 60_000), false],
  [script('paused', 'resumed', 2000, 'hidden', 1000, 'resumed', 2999), false],
  [script('paused', 'resumed', 2000, 'hidden', 1000, 'resumed', 3000), true],
])('after %j the wait has ended: %j', async (steps, hasEnded) => {
  const clock = FakeClock.install();
  const container = new Container();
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
  expect(clock.waiting).toBe(0);
  clock.restore();
});
