/*
 * Drives the update controller together with its real repository and platform service, and
 * replaces only what surrounds them: transport, host, preferences, files and the online gate. A
 * Phone holds what outlives a run of the app, so two calls of run with the same phone act as a
 * restart. Surroundings say how the service and the host behave, and a test may change some of
 * them while the app runs. The tests call the controller as the app would, then look at its state,
 * the requests sent, the installations begun and what is left on the phone.
 */
import { describe, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { transportProvider } from '@/core/network/transport';
import { Container, override } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError } from '@/host/host-errors';
import { requiresForceGate } from '@/shared/start-up/app-update-state';
import { OnlineBootstrapGate, onlineBootstrapGateProvider } from '@/shared/start-up/online-bootstrap-gate';
import { appUpdateControllerProvider } from './app-update-controller';

const DIGEST = 'ab12';
/**
 * The address names no host, so the controller has to put the CDN prefix before it; the tests
 * compare only the path of the request.
 */
const optional = {
  hasUpdate: true,
  updateType: 1,
  latestVersionCode: 7,
  downloadUrl: '/new.apk',
  fileHash: DIGEST,
};
/**
 * Build 3, which phone() starts with, is below the 7 asked for here, and build 7 meets it.
 */
const forced = { ...optional, updateType: 2, minSupportedBuild: 7 };

const clock = testClock();

/** What outlives a run of the app. */
interface Phone {
  /**
   * Setting this between two runs stands for an installation that went through.
   */
  build: string;
  /**
   * A run starts from a copy of these entries and writes each change back, so the next run finds
   * them.
   */
  readonly preferences: Map<string, string>;
  /** The digest of the package that lies on the device; null without one. */
  file: string | null;
}
const phone = (): Phone => ({ build: '3', preferences: new Map(), file: null });

interface Surroundings {
  /** What the service answers, perhaps late; null when it can't be reached. */
  answer?: object | null | Promise<object>;
  /** So often the host fails to name the installed version. */
  failures?: number;
  /** Of what comes from the CDN. */
  digest?: string;
  isOnline?: boolean;
  installs?: boolean;
  whileDownloading?: () => void;
}

/** The answer may change while the app runs. */
function run(device: Phone, surroundings: Surroundings = {}) {
  // These three are fixed when the run starts. The answer, the failures and whileDownloading are
  // read at each use, which is what lets a test change them midway.
  const { digest = DIGEST, isOnline = true, installs = true } = surroundings;
  const requests: string[] = [];
  const installed: string[] = [];
  const transport = async (request: Request) => {
    requests.push(new URL(request.url).pathname);
    // The bytes don't matter: the digest that the host reports later is whatever write has put
    // into device.file.
    if (request.url.endsWith('.apk')) {
      surroundings.whileDownloading?.();
      return new Response('package');
    }
    // The answer is picked when the request comes in. A request that waits for a promise keeps
    // that promise, even if the test sets another answer meanwhile.
    const data = await surroundings.answer;
    // The kind of error that fetch gives when there is no connection.
    if (!data) throw new TypeError('no network');
    return Response.json({ code: '00000', success: true, data });
  };
  const bridge = new HostBridge({
    listen: () => {},
    async call(channel, method) {
      // Counts down only while above zero: with 2, the first two questions fail and the third is
      // answered.
      if (channel === 'morvane/package_info' && surroundings.failures && surroundings.failures-- > 0)
        throw new HostReportedError('busy');
      if (channel === 'morvane/package_info') return { version: '1.0', buildNumber: device.build };
      if (channel === 'morvane/permissions') return { installPackages: 'granted' };
      // Null without a file, which equals no digest that is wanted.
      if (method === 'sha256') return device.file;
      // Whatever method is left at this point counts as an installation, to be refused or
      // recorded.
      if (!installs) throw new HostReportedError('refused');
      installed.push(method);
      return null;
    },
  });
  const store = new PreferencesStore([...device.preferences], async (key, value) => {
    if (value === null) device.preferences.delete(key);
    else device.preferences.set(key, value);
  });
  const container = new Container({
    overrides: [
      override(transportProvider, () => transport),
      override(apiHttpClientProvider, () => new ApiHttpClient('https://api.test', { transport })),
      override(hostBridgeProvider, () => bridge),
      override(preferencesStoreProvider, () => store),
      override(deviceFilesProvider, () => ({
        size: async () => null,
        write: async () => {
          device.file = digest;
        },
        delete: async () => {
          device.file = null;
        },
      })),
      override(onlineBootstrapGateProvider, () => {
        // One check stands for all four conditions, so the gate is open or shut as a whole.
        const check = async () => isOnline;
        return new OnlineBootstrapGate({
          privacyConsentCheck: check,
          networkPermissionCheck: check,
          connectionCheck: check,
          networkProbe: check,
        });
      }),
    ],
  });
  const controller = container.handle(appUpdateControllerProvider);
  // A function, because publishing replaces the state object and one read earlier would be out of
  // date.
  const state = () => container.read(appUpdateControllerProvider).data;
  return { container, controller, state, requests, installed };
}

describe('a forced update', () => {
  it('holds without the network, until the build that it asks for is installed', async () => {
    const device = phone();
    // This run is there to leave the forced version in the phone's preferences.
    await run(device, { answer: forced }).controller.checkOnStartup();

    // No answer is given, so requests fail and what the state shows can only come from the
    // preferences.
    const offline = run(device);
    await offline.container.future(appUpdateControllerProvider);
    expect(offline.state()).toMatchObject({ status: 'forceUpdate', info: { latestVersionCode: 7 } });
    await offline.controller.checkManually();
    const state = offline.state();
    expect(state && requiresForceGate(state)).toBe(true);

    // The remembered version is still in the preferences, but build 7 satisfies it, so load leaves
    // it out.
    device.build = '7';
    const updated = run(device);
    await updated.container.future(appUpdateControllerProvider);
    expect(updated.state()).toMatchObject({ status: 'idle', info: null });
  });

  it('is lifted when the service takes it back', async () => {
    const device = phone();
    await run(device, { answer: forced }).controller.checkManually();
    const later = run(device, { answer: { hasUpdate: false } });
    await later.controller.checkManually();
    expect(later.state()).toMatchObject({ status: 'upToDate', info: null });
    expect(device.preferences.has('app_update_force_info')).toBe(false);
  });

  it('is not kept from the device by a broken memory of it', async () => {
    const device = phone();
    // JSON for a string that holds a lone brace, which is no JSON itself. Reading it back must end
    // in null, not in a failed load.
    device.preferences.set('app_update_force_info', '"{"');
    const { container, state } = run(device);
    await container.future(appUpdateControllerProvider);
    expect(state()).toMatchObject({ status: 'idle' });
  });
});

describe('looking for an update', () => {
  it('happens by itself every half hour, and at once after a clock that went wrong', async () => {
    const { controller, requests } = run(phone(), { answer: optional });
    const look = async (ms: number) => {
      await clock.pass(ms);
      await controller.checkOnResume();
      return requests.length;
    };
    // The first look asks. After 29 minutes the pause still holds; one minute more makes exactly
    // 30, which is no longer below the limit.
    expect([await look(0), await look(29 * 60_000), await look(60_000)]).toEqual([1, 1, 2]);
    // The time of the last check now lies ahead, its age is negative, and so it doesn't hold back
    // the next one.
    clock.setBack(24 * 60 * 60_000);
    expect(await look(0)).toBe(3);
  });

  it('forgets nothing when it fails', async () => {
    const surroundings: Surroundings = { answer: optional };
    const { controller, state } = run(phone(), surroundings);
    await controller.checkManually();
    surroundings.answer = null;
    await controller.checkManually();
    expect(state()).toMatchObject({ status: 'optionalUpdate', errorMessage: expect.any(String) });
  });

  it('works as soon as the host can name the installed version', async () => {
    // Two failures use up the first load and one retry. The next attempt succeeds, and the two
    // calls made together below share it.
    const { controller, state, requests } = run(phone(), { answer: optional, failures: 2 });
    await expect(controller.checkOnStartup()).rejects.toThrow();
    await expect(controller.checkManually()).rejects.toThrow();
    await Promise.all([controller.checkOnResume(), controller.checkManually()]);
    expect(state()).toMatchObject({ status: 'optionalUpdate', currentBuildNumber: 3 });
    expect(requests).not.toEqual([]);
  });

  it('believes the newest answer, though an older one comes after it', async () => {
    const device = phone();
    const late = deferred<object>();
    const surroundings: Surroundings = { answer: late.promise };
    const { controller, state, requests } = run(device, surroundings);
    const first = controller.checkOnResume();
    // The first request must have taken the late promise before the answer is replaced, or both
    // checks would get the new one.
    await vi.waitFor(() => expect(requests).toHaveLength(1));
    surroundings.answer = { hasUpdate: false };
    await controller.checkManually();
    // This answer belongs to question 1 while question 2 is already settled, so the repository
    // returns the newer result and stores nothing of the forced one.
    late.resolve(forced);
    await first;
    expect(state()).toMatchObject({ status: 'upToDate', info: null });
    expect(device.preferences.has('app_update_force_info')).toBe(false);
  });

  it('asks nobody while the app must not go online', async () => {
    const { controller, requests, state } = run(phone(), { answer: optional, isOnline: false });
    await controller.checkManually();
    expect(state()).toMatchObject({ status: 'idle', isOnlineGateNotReady: true });
    expect(requests).toEqual([]);
  });

  it('offers each version once, and none that the user has been told of on asking', async () => {
    const found = run(phone(), { answer: optional });
    await found.controller.checkOnStartup();
    // Both calls start before either is awaited. The first notes the build before the second
    // compares, so just one gets true.
    const offers = [1, 2].map(() => found.controller.consumeOptionalPromptIfNeeded());
    expect(await Promise.all(offers)).toEqual([true, false]);
    const asked = run(phone(), { answer: optional });
    await asked.controller.checkManually();
    expect(await asked.controller.consumeOptionalPromptIfNeeded()).toBe(false);
  });
});

describe('the package', () => {
  // The spread copies the surroundings, so fields set on the caller's object afterwards have no
  // effect here. The answer object itself stays shared, and a change inside it is seen by the next
  // check.
  async function update(device: Phone, surroundings: Surroundings = {}) {
    const app = run(device, { answer: optional, ...surroundings });
    await app.controller.checkManually();
    // The second call has to join the first; otherwise the package would be requested or installed
    // twice.
    await Promise.all([app.controller.startUpdate(), app.controller.startUpdate()]);
    return { ...app, downloads: app.requests.filter((path) => path === '/new.apk').length };
  }

  it('is fetched once and installed, however many ask for it', async () => {
    const { downloads, installed, state } = await update(phone());
    expect([downloads, installed]).toEqual([1, ['installApk']]);
    expect(state()).toMatchObject({ status: 'downloadCompleted', progress: 1 });
  });

  it.each([
    ['before it is fetched', 0],
    ['while it is fetched', 1],
  ])('is not installed when it is withdrawn %s', async (_, downloads) => {
    const surroundings: Surroundings = { answer: optional };
    const app = run(phone(), surroundings);
    await app.controller.checkManually();
    const withdraw = () => {
      surroundings.answer = { hasUpdate: false };
    };
    // Withdrawn first, it is caught by the check that opens startUpdate, with 0 downloads.
    // Withdrawn during the download, it is caught by the second look before installing, with 1.
    if (downloads === 0) withdraw();
    else surroundings.whileDownloading = withdraw;
    await app.controller.startUpdate();
    expect(app.requests.filter((path) => path === '/new.apk')).toHaveLength(downloads);
    expect(app.installed).toEqual([]);
    expect(app.state()).toMatchObject({ status: 'upToDate', info: null });
  });

  it('is not fetched again when it is there', async () => {
    // The digest already matches, so the update goes straight to the installation.
    const { downloads, installed } = await update({ ...phone(), file: DIGEST });
    expect([downloads, installed]).toEqual([0, ['installApk']]);
  });

  it('is thrown away when it is another than the one announced', async () => {
    const device = phone();
    const { installed, state } = await update(device, { digest: 'ff' });
    expect([installed, device.file]).toEqual([[], null]);
    expect(state()).toMatchObject({
      status: 'downloadFailed',
      errorMessage: 'The package is damaged. Please download it again',
    });
  });

  it('is asked about again when it can’t be had as it was announced', async () => {
    // The download yields ab12, not the announced digest, so the file is deleted and nothing is
    // installed. Correcting the digest is enough for the next startUpdate, since that asks the
    // service again before it fetches.
    const answer = { ...forced, fileHash: 'wrong' };
    const { controller, installed } = await update(phone(), { answer });
    expect(installed).toEqual([]);
    answer.fileHash = DIGEST;
    await controller.startUpdate();
    expect(installed).toEqual(['installApk']);
  });

  it.each([
    ['without a digest to compare with', { ...optional, fileHash: null }, 'downloadFailed'],
    ['without an address', { ...optional, downloadUrl: '' }, 'optionalUpdate'],
  ])('is never installed %s', async (_, answer, status) => {
    // With a null digest the comparison fails before the download and again after it, so even a
    // complete package is turned down.
    const { installed, state } = await update(phone(), { answer });
    expect(installed).toEqual([]);
    expect(state()).toMatchObject({ status, errorMessage: expect.any(String) });
  });

  it('stays when the system does not take it', async () => {
    const device = phone();
    const { state } = await update(device, { installs: false });
    expect(state()).toMatchObject({
      status: 'downloadFailed',
      errorMessage: 'Couldn’t start the installation. Please try again later',
    });
    // The file passed its comparison, so it is kept and another try needs no second download.
    expect(device.file).toBe(DIGEST);
  });
});
