/*
 * Runs the start-up work on a phone made of fakes: consent, connection, SDKs, prewarm and update
 * check can each be set or made to fail. The coordinator and the gate are the real ones, so a task
 * runs only if consent and connection hold at the moment it is asked for. Results, counts of calls
 * and logged lines then show whether work ran, waited, was joined or failed.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { deviceConnectivityProvider } from '@/core/network/device-connectivity';
import { AsyncValue } from '@/core/state/async-value';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { type ImService, imServiceProvider } from '../im/im-service';
import { appUpdateControllerProvider } from '../ports/app-update';
import { oneClickLoginPrewarmProvider } from '../ports/auth';
import { appBootstrapProvider } from './app-bootstrap';
import {
  OnlineBootstrapCoordinator,
  onlineBootstrapCoordinatorProvider,
} from './online-bootstrap-coordinator';
import { OnlineBootstrapGate, onlineBootstrapGateProvider } from './online-bootstrap-gate';
import { PRIVACY_CONSENT_KEY } from './privacy-consent';
import { startupInitializationProvider } from './startup-initialization';

testClock();
afterEach(() => {
  // The spies sit on the shared Log object. Left in place, the second run of the last test would
  // also count the warnings of the first.
  vi.restoreAllMocks();
});

function phone({ consent = true, connection = 'wifi' }: { consent?: boolean; connection?: string } = {}) {
  // An object, so that a test can change the connection after the container is built; `read` looks
  // at it anew on each call.
  const device = { connection };
  const preferences = new PreferencesStore([], async () => {});
  const im = vi.fn(async () => {});
  const prewarm = vi.fn(async () => {});
  const checkOnStartup = vi.fn(async () => {});
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => preferences),
      override(deviceConnectivityProvider, () => ({
        // The cast only satisfies the type: 'none' passes through here as well.
        read: async () => [device.connection as 'wifi'],
        listen: () => () => {},
      })),
      override(imServiceProvider, () => ({ ensureInitialized: im }) as unknown as ImService),
      override(oneClickLoginPrewarmProvider, () => ({ getOrPrefetch: prewarm })),
      override(appUpdateControllerProvider, () => ({ ...AsyncValue.loading(), checkOnStartup })),
    ],
  });
  const agree = () => preferences.set(PRIVACY_CONSENT_KEY, true);
  if (consent) void agree();
  const coordinator = container.read(onlineBootstrapCoordinatorProvider);
  return { container, device, agree, coordinator, im, prewarm, checkOnStartup };
}

it('asks for consent before anything else, then for a connection', async () => {
  const { container, device, agree } = phone({ consent: false, connection: 'none' });
  const gate = container.read(onlineBootstrapGateProvider);
  // Consent and connection are both missing; the gate stops at the first check that doesn't hold,
  // so it names consent.
  expect(await gate.evaluate()).toBe('waitingPrivacyConsent');
  await agree();
  expect(await gate.evaluate()).toBe('noNetwork');
  device.connection = 'wifi';
  expect(await gate.evaluate()).toBe('ready');
});

it('keeps what can’t run yet, and runs it once by its weight when it can', async () => {
  const { coordinator, device } = phone({ connection: 'none' });
  const ran: string[] = [];
  // `says` is what the action writes down, so that two actions under one name can be told apart.
  const run = (name: string, priority: Parameters<typeof coordinator.runTask>[1], says = name) =>
    coordinator.runTask(name, priority, async () => ran.push(says));
  await run('lazy', 'featureLazy');
  await run('app-update-auto-check', 'postFirstFrameWarmup');
  // Waits under the same name as the later 'login', which takes its place; 'old login' must
  // therefore never turn up in `ran`.
  await run('login', 'onlineCritical', 'old login');
  await run('app-bootstrap', 'onlineCritical');
  expect(await run('login', 'onlineCritical')).toEqual({ status: 'deferred' });

  // Five calls but four names, so four results. Still without a connection, each task goes back to
  // waiting and none is lost.
  expect(await coordinator.retryDeferredTasks()).toHaveLength(4);
  expect(ran).toEqual([]);
  device.connection = 'wifi';
  coordinator.cancelDeferredTask();
  // The first call empties the waiting list before it awaits anything, so the second finds nothing
  // and no task runs twice.
  await Promise.all([coordinator.retryDeferredTasks(), coordinator.retryDeferredTasks()]);
  await coordinator.retryDeferredTasks();
  // The two critical tasks come first, in the order in which their names first waited, and the
  // lazy one last although it was asked for first. The update check was dropped before the retry.
  expect(ran).toEqual(['login', 'app-bootstrap', 'lazy']);
});

it('joins a task that runs, and forgets one that has failed', async () => {
  const { coordinator } = phone();
  const error = new Error('no');
  const action = vi.fn(() => Promise.reject(error));
  // The second call is made while the first is still under way, so it joins it: one action, and
  // the same failure for both.
  const results = await Promise.all([1, 2].map(() => coordinator.runTask('login', 'onlineCritical', action)));
  expect(results).toEqual([
    { status: 'failure', error },
    { status: 'failure', error },
  ]);
  // Only tasks that the gate held back are kept; one that ran and failed has to be asked for again
  // by its caller.
  expect(await coordinator.retryDeferredTasks()).toEqual([]);
  expect(action).toHaveBeenCalledOnce();
});

it('a check that fails keeps the task, and those that come after it', async () => {
  let check = (): Promise<boolean> => Promise.reject(new Error('broken'));
  const yes = async () => true;
  const coordinator = new OnlineBootstrapCoordinator(
    new OnlineBootstrapGate({
      privacyConsentCheck: yes,
      networkPermissionCheck: yes,
      // Looks `check` up on each call. Passing `check` itself would tie the gate to the failing
      // one for good.
      connectionCheck: () => check(),
      networkProbe: yes,
    }),
  );
  const ran = vi.fn(async () => {});
  await coordinator.runTask('first', 'onlineCritical', ran);
  await coordinator.runTask('second', 'featureLazy', ran);
  // A check that throws counts as one that doesn't hold, so each task is deferred again, and the
  // first doesn't stop the second from getting its turn.
  expect(await coordinator.retryDeferredTasks()).toEqual([{ status: 'deferred' }, { status: 'deferred' }]);
  check = yes;
  await coordinator.retryDeferredTasks();
  expect(ran).toHaveBeenCalledTimes(2);
});

it('makes the SDKs ready once, and tries again after a failure when somebody needs them', async () => {
  const { container, im } = phone();
  const bootstrap = container.read(appBootstrapProvider);
  im.mockRejectedValueOnce(new Error('no SDK'));
  const logged = vi.spyOn(Log, 'e');
  // Both calls share one task, so the SDKs are asked once and the failure is logged once. `init`
  // resolves all the same.
  await Promise.all([bootstrap.init(), bootstrap.init()]);
  expect(logged.mock.calls.map(([line]) => line)).toEqual(['Failed to initialize SDKs']);
  await bootstrap.init();
  await bootstrap.init();
  // One failed attempt and one that worked; the last `init` returns early because the SDKs are
  // ready by then.
  expect(im).toHaveBeenCalledTimes(2);
});

it.each([true, false])(
  'starts once; the number of a guest is fetched ahead (signed in: %s)',
  async (isSignedIn) => {
    const { container, im, prewarm, checkOnStartup } = phone();
    const warned = vi.spyOn(Log, 'w');
    // Neither failure may reach the caller: the prewarm's comes back as a task result, the update
    // check's is caught, and both end as warnings.
    prewarm.mockRejectedValue(new Error('no card'));
    checkOnStartup.mockRejectedValue(new Error('no service'));
    const startup = container.read(startupInitializationProvider);
    await Promise.all([
      startup.start(Promise.resolve(isSignedIn)),
      startup.start(Promise.resolve(isSignedIn)),
    ]);
    // Called only after `start` has ended, which fixes the order of the warnings below.
    await Promise.all([startup.checkUpdateAfterSplash(), startup.checkUpdateAfterSplash()]);
    expect([im, prewarm, checkOnStartup].map(({ mock }) => mock.calls.length)).toEqual([
      1,
      isSignedIn ? 0 : 1,
      1,
    ]);
    expect(warned.mock.calls.map(([line]) => line)).toEqual([
      ...(isSignedIn ? [] : ['开屏阶段一键登录预热失败，登录页将按需重试']),
      '开屏关闭后启动更新检查失败',
    ]);
  },
);
