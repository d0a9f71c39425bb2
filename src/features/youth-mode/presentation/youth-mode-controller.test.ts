/*
 * Tests the youth mode controller with preferences held in memory and a made-up service. The
 * helper phone builds both, records what the service is asked and can make it fail, so a test can
 * compare three things: the controller's result, whether the lock is on, and what is left in
 * storage. Time comes from a test clock or is passed in as a date.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Env } from '@/core/config/env';
import { Log } from '@/core/log/log';
import { userTeenModeApiProvider } from '@/core/network/api/user/user-teen-mode-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { youthModeEnabledProvider, youthModeKeys } from '@/shared/navigation/youth-mode-state';
import { youthModeControllerProvider } from './youth-mode-controller';

const clock = testClock();

beforeEach(() => {
  vi.spyOn(Log, 'w').mockReturnValue();
});

/**
 * Takes stored key and value pairs, to begin as a phone that was used before.
 */
function phone(stored: readonly (readonly [string, string])[] = []) {
  const preferences = new PreferencesStore(stored);
  const calls: string[] = [];
  const passwords: (string | null)[] = [];
  const line: { failure: Error | null } = { failure: null };
  // The call is recorded before it fails, as with a request that went out and whose answer was
  // lost.
  const answer = (name: string) => async (ask: { password: string | null }) => {
    calls.push(name);
    passwords.push(ask.password);
    if (line.failure) throw line.failure;
  };
  const container = new Container({
    overrides: [
      override(preferencesStoreProvider, () => preferences),
      override(
        userTeenModeApiProvider,
        () => ({ setTeen: answer('setTeen'), setTeenPassword: answer('setTeenPassword') }) as never,
      ),
    ],
  });
  return {
    preferences,
    calls,
    passwords,
    line,
    controller: container.handle(youthModeControllerProvider),
    // Read through the shared provider, not from the controller, so the tests see the lock as the
    // rest of the app does.
    isOn: () => container.read(youthModeEnabledProvider),
  };
}

it('begins with a password typed twice and ends with the same', async () => {
  const { controller, calls, isOn, preferences } = phone();
  expect(await controller.enable('12', '12')).toBe('invalidFormat');
  expect(await controller.enable('1243', '1234')).toBe('confirmationMismatch');
  // Both entries were refused on the phone itself, without a call to the service.
  expect([calls, isOn()]).toEqual([[], false]);
  expect(await controller.enable('1234', '1234')).toBe('success');
  // splice also empties the list, so the check after the wrong password sees new calls alone. The
  // order matters too: the password is set before the mode is turned on.
  expect([calls.splice(0), isOn()]).toEqual([['setTeenPassword', 'setTeen'], true]);
  // What is stored is a digest of 64 hex digits, not the four digits themselves.
  expect(preferences.get(youthModeKeys.digest)).toMatch(/^[0-9a-f]{64}$/);

  expect(await controller.disable('1243')).toBe('incorrectPassword');
  expect([calls, isOn()]).toEqual([[], true]);
  expect(await controller.disable('1234')).toBe('success');
  // Leaving removes the keys altogether, including the digest.
  expect([isOn(), preferences.keys]).toEqual([false, []]);
});

// The last column says whether the lock goes although the service failed. Refusals that concern
// the session or a missing password let the guardian out; a lost network or a 503 keeps the lock
// on.
it.each([
  ['a session that has ended', new ApiException('登录已过期', 'A00004'), true],
  ['a session that nobody answers for', new NetworkException('Bad response', 401), true],
  ['an account that the service has no password of', new ApiException('请先设置监护密码', '409'), true],
  ['no network', new NetworkException('offline', null, 'connection'), false],
  ['a service that is broken', new NetworkException('Bad response', 503), false],
])('%s: the guardian gets out or not', async (_, failure, isOut) => {
  const { controller, line, isOn } = phone();
  // Turned on while the service still answers, so that the failure set next meets disable alone.
  await controller.enable('1234', '1234');
  line.failure = failure;
  // A rejection becomes 'failed', so that both outcomes can be compared in one line.
  const result = await controller.disable('1234').catch(() => 'failed');
  expect([result, isOn()]).toEqual(isOut ? ['success', false] : ['failed', true]);
});

it('goes out once for the service as well, when the answer was lost', async () => {
  const { controller, line, passwords } = phone();
  const turnOff = async () => {
    // Time moves on between the tries, so a value made anew from the clock at each try would show
    // up as a difference.
    await clock.pass(1000);
    await controller.disable('1234').catch(() => {});
    return passwords.at(-1);
  };
  await controller.enable('1234', '1234');
  line.failure = new NetworkException('offline');
  const first = await turnOff();
  line.failure = null;
  // The second try repeats what the first one sent. After youth mode has been turned on again, the
  // next way out sends something else.
  expect(await turnOff()).toBe(first);
  await controller.enable('1234', '1234');
  expect(await turnOff()).not.toBe(first);
});

it('a failure on the way in leaves the phone as it was', async () => {
  const { controller, line, isOn, preferences } = phone();
  line.failure = new NetworkException('offline');
  await expect(controller.enable('1234', '1234')).rejects.toThrow('offline');
  // The very first call failed, and neither the lock nor a digest may remain from it.
  expect([isOn(), preferences.keys]).toEqual([false, []]);
});

it('a lock without a password is none, and goes', async () => {
  const { isOn, preferences } = phone([
    [youthModeKeys.isOn, 'true'],
    [youthModeKeys.digest, '"  "'],
  ]);
  // The flag says true, but the digest holds just blanks between its quotes, and no password could
  // ever open such a lock.
  expect(isOn()).toBe(false);
  // The keys are removed shortly after the reading, not during it, so the test lets pending
  // promises run first.
  await Promise.resolve();
  expect(preferences.keys).toEqual([]);
});

it('knows passwords that were stored by earlier versions', async () => {
  // Fixed here so that the stored digest does not depend on how the app is configured.
  vi.spyOn(Env.instance, 'guardianDigestPrefix', 'get').mockReturnValue('morvane-guard-keys-k7');
  const digest = '"164062ab550f67faeda3b4f53874074e1b5aeec117407ac6e8db7b24b99b1b25"';
  const { controller, isOn } = phone([
    [youthModeKeys.isOn, 'true'],
    [youthModeKeys.digest, digest],
  ]);
  expect(isOn()).toBe(true);
  expect(await controller.disable('1234')).toBe('success');
});

it('reminds once each local day, and never under the lock', async () => {
  const { controller } = phone();
  // Months count from 0, so this is 5 March, one minute before midnight.
  const evening = new Date(2026, 2, 5, 23, 59);
  expect(controller.shouldShowDailyPrompt(evening)).toBe(true);
  await controller.markDailyPromptShown(evening);
  // Earlier on the same day is refused and one minute after the evening is allowed: the calendar
  // day counts, not the hours gone by.
  expect(controller.shouldShowDailyPrompt(new Date(2026, 2, 5, 0, 1))).toBe(false);
  expect(controller.shouldShowDailyPrompt(new Date(2026, 2, 6, 0, 0))).toBe(true);
  await controller.enable('1234', '1234');
  // 7 March would be due by its date, so it is the lock that holds the reminder back.
  expect(controller.shouldShowDailyPrompt(new Date(2026, 2, 7))).toBe(false);
});
