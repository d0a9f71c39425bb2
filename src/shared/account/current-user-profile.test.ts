/*
 * Tests how a profile is built from the signed-in user's record or from a home page, and when its
 * premium number counts as active.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { CurrentUserProfile } from './current-user-profile';
import { anna } from './open-test-account';
import type { UserHomePage } from './user-home-page';

const clock = testClock();

test('a user’s own profile takes its names from the record', () => {
  expect(CurrentUserProfile.ofUser(anna)).toMatchObject({
    userId: 'anna',
    followCount: 4,
    fansCount: 5,
    hasIntimacyRankTop: true,
    intimacyRankTopAvatarUrl: null,
    hasContributionRankTop: false,
  });
});

// Letters and digits both occur, and the match is case-sensitive: `m` gives 0, like null and
// unknown values.
test.each([
  ['M', 1],
  ['1', 1],
  ['F', 2],
  ['0', 2],
  ['m', 0],
  ['2', 0],
  [null, 0],
])('on a home page the sex %j is %d', (sex, gender) => {
  const home = { userId: null, pic: '/ben.svg', sex, intimacyRankTop: null, contributionRankTop: null };
  const profile = CurrentUserProfile.ofHomePage(home as UserHomePage);
  expect(profile).toMatchObject({ gender, userId: '', avatarUrl: '/ben.svg', muted: false, muteDetails: [] });
});

test.each<[string | null, number | null, boolean]>([
  ['8888', null, true],
  ['8888', 0, true],
  ['8888', -1, false],
  ['  ', null, false],
  [null, 1, false],
])('the premium number %j that ends in %j ms is active: %s', (prettyNo, left, isActive) => {
  // The end is set relative to the test clock. A number is still active in the very millisecond it
  // ends, and without an end it stays active, unless it is blank.
  const prettyNoExpireTimeMillis = left === null ? null : clock.now() + left;
  const profile = CurrentUserProfile.ofUser({ ...anna, prettyNo, prettyNoExpireTimeMillis });
  expect(CurrentUserProfile.hasActivePrettyNo(profile)).toBe(isActive);
});
