/*
 * Drives the connectivity service with a fake device and a test clock. Each test builds its own
 * container; `set` changes what the device answers and pushes it to the service's listener, `show`
 * moves the app to the front or the background, and `told` collects what the service passes on.
 */
import { expect, it } from 'vitest';
import { testClock } from '../async/test-clock';
import { appLifecycleProvider } from '../lifecycle/app-lifecycle';
import { Container, override } from '../state/container';
import { connectivityServiceProvider } from './connectivity-service';
import { type ConnectionKind, deviceConnectivityProvider } from './device-connectivity';

const clock = testClock();

function device() {
  let kinds: readonly ConnectionKind[] | Error = ['wifi'];
  let tell: (kinds: readonly ConnectionKind[]) => void = () => {};
  const container = new Container({
    overrides: [
      override(deviceConnectivityProvider, () => ({
        async read() {
          if (kinds instanceof Error) throw kinds;
          return kinds;
        },
        listen(listener) {
          tell = listener;
          return () => {};
        },
      })),
    ],
  });
  const told: unknown[] = [];
  container.listen(connectivityServiceProvider, (now) => told.push(now?.join()));
  return {
    told,
    service: container.handle(connectivityServiceProvider),
    set(next: typeof kinds) {
      kinds = next;
      // An error can't be pushed, it only makes later reads throw. Kinds reach the service by both
      // ways, push and read.
      if (!(next instanceof Error)) tell(next);
    },
    show: (isInFront: boolean) =>
      container.handle(appLifecycleProvider).report(isInFront ? 'resumed' : 'paused'),
  };
}

it('tells what the device says, asks it soon after the start, and again when the app comes back', async () => {
  const { told, set, show } = device();
  await clock.pass(1999);
  expect(told).toEqual([]);
  await clock.pass(1);
  set(['mobile', 'vpn']);
  show(false);
  // Both pushes are dropped in the background, and nothing is read in the minute after. The read
  // on return finds 'ethernet', so 'none' never gets into `told`.
  set(['none']);
  set(['ethernet']);
  await clock.pass(60_000);
  expect(told).toEqual(['wifi', 'mobile,vpn']);
  show(true);
  await clock.pass(0);
  expect(told).toEqual(['wifi', 'mobile,vpn', 'ethernet']);
});

it('takes only a clear no for being offline', async () => {
  const { service, set, show } = device();
  set(new Error('busy'));
  expect(await service.hasConnection()).toBe(true);
  set([]);
  expect(await service.hasConnection()).toBe(true);
  set(['vpn', 'none']);
  expect(await service.hasConnection()).toBe(false);
  // The failed read leaves ['vpn', 'none'] as the latest, so the answer stays false. At the first
  // failure nothing was known yet, which counts as online.
  set(new Error('busy'));
  expect(await service.hasConnection()).toBe(false);
  show(false);
  set(['wifi']);
  expect(await service.hasConnection()).toBe(false);
  show(true);
  expect(await service.hasConnection()).toBe(true);
});
