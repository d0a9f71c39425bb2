/*
 * Tests how the level on display is chosen from the recorded one and the one told live, and when
 * the live one is given up.
 */
import { expect, test } from 'vitest';
import {
  displayAnchorLevelProvider,
  resolveDisplayAnchorLevel,
  runtimeSyncedAnchorLevelProvider,
} from './anchor-level';
import { anna, openTestAccount } from './open-test-account';

// Null and negative levels count as unknown, but 0 is a known level.
test.each([
  [[null, 4], 4],
  [[3, -1], 3],
  [[0, null], 0],
  [[2, 5, 4], 5],
  [[null, -1], null],
])('of the levels %j %j is shown', (levels, shown) => {
  expect(resolveDisplayAnchorLevel(...levels)).toBe(shown);
});

test('the level of the live session rises, until the record has caught up', () => {
  const { container, signIn } = openTestAccount({ ...anna, anchorLevel: 4 });
  const level = () => container.handle(runtimeSyncedAnchorLevelProvider);
  level().apply(6);
  level().apply(5);
  expect(container.read(displayAnchorLevelProvider)).toBe(6);
  // A record of 5 is still behind the live 6, and 0 counts as no record. Only a recorded level of
  // at least 6 clears it.
  signIn({ ...anna, anchorLevel: 5 });
  expect(level().state).toBe(6);
  signIn({ ...anna, anchorLevel: 0 });
  expect(level().state).toBe(6);
  signIn({ ...anna, anchorLevel: 6 });
  expect(level().state).toBeNull();
});

test('another account begins without it', () => {
  const { container, signIn } = openTestAccount(anna);
  container.handle(runtimeSyncedAnchorLevelProvider).apply(6);
  signIn({ ...anna, id: 'ben' });
  expect(container.read(runtimeSyncedAnchorLevelProvider)).toBeNull();
});
