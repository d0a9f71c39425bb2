/*
 * Drives the beauty controller through the live service against a fake media host, on a clock that
 * moves only when a test lets it. Calls to the controller are mostly started with `void` and not
 * awaited, since their timers and answers need `pass` to go on. `effects` empties the host's
 * record, so each look covers what came after the one before.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { sleep } from '@/core/async/sleep';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { hostBridgeProvider } from '@/host/host-bridge';
import { FakeMediaHost } from '@/shared/media/fake-media-host';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { testUserProvider } from '../../../room/state/open-test-room';
import {
  type LiveTencentBeautyController,
  liveTencentBeautyControllerProvider,
} from './live-tencent-beauty-controller';

let clock: ReturnType<typeof FakeClock.install>;
let host: FakeMediaHost;
let container: Container;
let beauty: LiveTencentBeautyController;

beforeEach(async () => {
  clock = FakeClock.install();
  host = new FakeMediaHost();
  host.answers.initXmagic = () => true;
  // One test lowers this to 2, where `beautyBlack` is put to 0.
  host.answers.getDeviceLevel = () => 4;
  host.answers.read = () => ({ version: '1', buildNumber: '1' });
  container = new Container({
    account: testUserProvider,
    overrides: [
      override(hostBridgeProvider, () => host.bridge),
      override(preferencesStoreProvider, () => new PreferencesStore()),
    ],
  });
  // The anchor's devices are opened before any test prepares beauty.
  await container.handle(liveServiceProvider).openAnchorLocalDevices(true);
  beauty = container.handle(liveTencentBeautyControllerProvider);
});
afterEach(() => clock.restore());

async function pass(ms: number): Promise<void> {
  // In 20 small steps, so that a timer set by a promise that settles on the way can still run
  // within the same `pass`.
  for (let step = 0; step < 20; step++) await clock.pass(ms / 20);
}

/** What the engine was given since the last look. */
const effects = () =>
  host
    .take()
    .filter((call) => call.startsWith('setEffect '))
    .map((call) => call.replace(/^setEffect |xmagic.*\//g, ''));

it('gives the engine each item that was moved, once it rests, and switches beauty on for it', async () => {
  void beauty.prepare();
  await pass(10);
  // Each value cancels the timer of the one before, so 10 and 80 never reach the engine, and 150
  // is clamped to 130. After 100 ms the 160 ms of rest aren't over; after 300 they are.
  for (const value of [10, 80, 150]) beauty.changeValue('whiten', value);
  beauty.changeValue('smooth', 40);
  await pass(100);
  expect(effects()).toEqual([]);
  await pass(200);
  // Both timers find beauty off and share one switching on, which sends all that is set. Neither
  // sends its item a second time.
  expect(effects().sort()).toEqual(['beauty.lutFoundationAlpha 130', 'smooth.smooth 40']);
  expect(beauty.state).toMatchObject({ enabled: true, busy: false, values: { whiten: 130 } });
});

it('puts a group back without switching beauty on', async () => {
  void beauty.prepare();
  await pass(10);
  beauty.changeValue('chin', 50);
  beauty.selectGroup('generalFaceShape');
  // Also cancels the waiting timer of `chin`; otherwise it would fire within the 500 ms and switch
  // beauty on.
  void beauty.resetCurrentGroup();
  await pass(500);
  expect(effects()).toEqual([]);
  expect(beauty.state).toMatchObject({ enabled: false, values: { chin: 0 } });
});

it('makes the next filter as strong as the last, until filters are cleared', async () => {
  void beauty.prepare();
  await pass(10);
  beauty.selectFilter('filterBaixi');
  await pass(10);
  beauty.changeValue('filterBaixi', 75);
  await pass(200);
  beauty.selectFilter('filterMoren');
  await pass(10);
  // The first filter starts at its default of 60 and is moved to 75. The second was never touched,
  // so it takes over 75.
  expect(effects()).toEqual(['lut 60 baixi_lf.png', 'lut 75 baixi_lf.png', 'lut 75 moren_lf.png']);
  void beauty.clearFilter();
  await pass(10);
  // Clearing has set the remembered strength to 0, so the filter's own default counts again.
  expect(beauty.resolveFilterSelectValue('filterZiran')).toBe(60);
});

it('takes over kept settings, as far as the phone can, once the engine is ready', async () => {
  host.answers.getDeviceLevel = () => 2;
  void beauty.restorePersistedConfig({
    enabled: true,
    selectedEffectId: 'beautyBlack',
    selectedFilterId: 'filterMoren',
    selectedGroup: null,
    touchedIds: ['beautyBlack'],
    values: { beautyBlack: 80, rosy: 30, filterBaixi: 20, filterMoren: 40 },
    updatedAtMs: 5,
  });
  await pass(10);
  expect(effects()).toEqual([]);
  void beauty.prepare();
  await pass(10);
  // `beautyBlack` fell to 0 when the device became known, and `filterBaixi` is skipped, though it
  // stands at 20, because `filterMoren` is the chosen filter.
  expect(effects()).toEqual(['smooth.rosy 30', 'lut 40 moren_lf.png']);
  // No group was kept, so it follows from the selected effect.
  expect(beauty.state).toMatchObject({ selectedGroup: 'skinBeauty', values: { beautyBlack: 0 } });
});

const switchedOff = {
  enabled: false,
  selectedEffectId: 'rosy',
  selectedFilterId: 'filterMoren',
  selectedGroup: null,
  touchedIds: ['rosy'],
  values: { rosy: 30, filterMoren: 40 },
  updatedAtMs: 5,
} as const;

it('shows all that is set once a change has switched beauty on', async () => {
  void beauty.restorePersistedConfig(switchedOff);
  void beauty.prepare();
  await pass(10);
  expect(effects()).toEqual([]);
  beauty.changeValue('smooth', 20);
  await pass(200);
  expect(effects().sort()).toEqual(['lut 40 moren_lf.png', 'smooth.rosy 30', 'smooth.smooth 20']);
});

it('ends with what was set last, though the engine is still hearing of the rest', async () => {
  void beauty.restorePersistedConfig(switchedOff);
  void beauty.prepare();
  await pass(10);
  // With 200 ms for each effect, the round that sends everything is still under way when the
  // filter moves to 90. Values are read when an item's turn comes, so the old 40 can't arrive
  // after the 90.
  host.answers.setEffect = () => sleep(200);
  beauty.changeValue('smooth', 20);
  beauty.changeValue('rosy', 50);
  await pass(200);
  beauty.changeValue('filterMoren', 90);
  await pass(2000);
  expect(effects().at(-1)).toBe('lut 90 moren_lf.png');

  void beauty.setEnabled(true);
  await pass(100);
  // Comes in the middle of a round. The round has to stop there, since its next item would switch
  // beauty on again.
  void beauty.setEnabled(false);
  await pass(2000);
  expect(beauty.state.enabled).toBe(false);
});

it('leaves nothing of one anchor’s face to the next who signs in', async () => {
  void beauty.prepare();
  await pass(10);
  beauty.changeValue('chin', 50);
  container.handle(testUserProvider).become('carl');
  await pass(500);
  expect(effects()).toEqual([]);
  // Read from the container again, because `beauty` still holds the controller of the account
  // before.
  const { touchedIds, values } = container.read(liveTencentBeautyControllerProvider);
  expect([touchedIds.size, values.chin]).toEqual([0, 0]);
});

it('says what went wrong, and offers a filter that failed no more', async () => {
  void beauty.prepare();
  await pass(10);
  // The switching on succeeds; it is the filter, sent right after it, that fails.
  host.answers.setEffect = () => new Error('no table');
  beauty.selectFilter('filterBaixi');
  await pass(10);
  expect(beauty.state).toMatchObject({ errorMessage: 'no table', busy: false });
  expect([...beauty.state.failedFilterIds]).toEqual(['filterBaixi']);
});

// Each row names a host call that hangs, and whether beauty still becomes ready without its
// answer.
it.each([
  ['setResourcePath', false],
  ['initXmagic', false],
  ['read', true],
])('is no longer getting ready after a while, though %s never answers', async (call, ready) => {
  host.answers[call] = () => new Promise(() => {});
  void beauty.prepare();
  await pass(30_000);
  expect(beauty.state).toMatchObject({ preparing: false, ready });
});
