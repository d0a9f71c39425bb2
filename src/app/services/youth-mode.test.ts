/*
 * Starts the service on a test stack and flips the stored youth mode keys, reading after each step
 * which room is being visited and whether banners are held back. The steps build on each other:
 * without a visit begun before the lock, there would be none to end.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentVisitProvider } from '@/features/live/room/visit/current-visit';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { youthModeKeys } from '@/shared/navigation/youth-mode-state';
import { inAppNotificationBannerSuppressedProvider } from '@/shared/notifications/quiet-banners';
import { start } from './youth-mode';

testClock();

it('no room plays on and no notification slides in while the phone is locked', async () => {
  // With no user, `remind` returns before it fetches the prompt's code.
  const { stack } = openTestStack('/mall', [override(currentUserIdProvider, () => null)]);
  const { container } = stack;
  const preferences = container.handle(preferencesStoreProvider);
  const state = () => [
    container.read(currentVisitProvider)?.roomId ?? null,
    container.read(inAppNotificationBannerSuppressedProvider).isQuiet,
  ];
  start(stack);
  container.handle(currentVisitProvider).begin('audience', '7');
  expect(state()).toEqual(['7', false]);
  await preferences.set(youthModeKeys.digest, 'of a password');
  await preferences.set(youthModeKeys.isOn, true);
  expect(state()).toEqual([null, true]);
  await preferences.remove(youthModeKeys.isOn);
  // Unlocking lets banners come again, but the room stays away: its visit was ended, not paused.
  expect(state()).toEqual([null, false]);
});
