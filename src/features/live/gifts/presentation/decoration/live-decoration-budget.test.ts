/*
 * Runs the rule for entry effects against a faked source of device events and a test clock. Each
 * case is a list of steps, where a word is a thermal level told to the watchers and a number is
 * seconds that pass; at the end the switch for entry effects is compared.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import type { DeviceEnvironmentEvent, DeviceThermalLevel } from '@/shared/device/device-environment-event';
import { deviceEnvironmentSourceProvider } from '@/shared/device/device-environment-source';
import { entryEffectsProvider } from '../../../room/state/entry-effects';
import { openTestRooms } from '../../../room/state/open-test-room';
import { entryEffectsRuleProvider } from './live-decoration-budget';

const clock = testClock();

// Heat counts after 15 seconds and calm after 30. In the third case calm lasts 20, so the return
// of heat cancels the release; in the last, an unknown level starts no timer and the limit stays.
it.each<[string, (DeviceThermalLevel | number)[], isOn: boolean]>([
  ['short heat', ['serious', 10, 'nominal', 60], true],
  ['lasting heat', ['serious', 16], false],
  ['heat that comes back', ['serious', 16, 'nominal', 20, 'serious', 40], false],
  ['heat that is over', ['critical', 'fair', 31], true],
  ['great heat', ['critical'], false],
  ['heat that nobody knows any more', ['critical', 'unknown', 60], false],
])('after %s', async (_, steps, isOn) => {
  const watchers: ((event: DeviceEnvironmentEvent) => void)[] = [];
  const watch = (tell: (event: DeviceEnvironmentEvent) => void) => {
    watchers.push(tell);
    return () => {};
  };
  const { container, inside } = openTestRooms([
    override(preferencesStoreProvider, () => new PreferencesStore()),
    override(deviceEnvironmentSourceProvider, () => ({ watch })),
  ]);
  inside();
  // Nothing else here reads the rule, and without it nobody would set the switch.
  container.read(entryEffectsRuleProvider);
  for (const step of steps) {
    if (typeof step === 'number') await clock.pass(step * 1000);
    else
      for (const tell of watchers)
        tell({ kind: 'thermal', sequence: 0, availability: 'available', level: step });
  }
  expect(container.read(entryEffectsProvider)).toBe(isOn);
});
