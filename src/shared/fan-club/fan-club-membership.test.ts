/*
 * Pins down when a membership is without end or over, which names a club may have, and that
 * request numbers differ from call to call. The cases for the end of a membership depend on the
 * clock set below.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { FanClubClubNameValidator } from './fan-club-club-name-validator';
import { isFanClubExpiredMember, isFanClubPermanentMember } from './fan-club-membership';
import { newFanClubRequestNo } from './new-fan-club-request-no';

// Months count from 0, so this is midnight UTC on the first of May. Read as UTC+8, 07:59:59 of
// that day is one second earlier, hence already over.
testClock(Date.UTC(2026, 4, 1));

// A status of 1 or 2 outweighs the date: 1 keeps a membership whose time has passed, 2 ends even
// one without end. A time that can't be read proves neither.
it.each([
  ['2099-01-01 00:00:00', null, true, false],
  ['2098-12-31 23:59:59', null, false, false],
  ['2026-05-01 07:59:59', null, false, true],
  ['2026-05-01 07:59:59', 1, false, false],
  ['2099-01-01 00:00:00', 2, true, true],
  ['soon', null, false, false],
  [null, null, false, false],
])('%s with status %s is for ever: %s, over: %s', (expireTime, status, isPermanent, isExpired) => {
  expect([isFanClubPermanentMember(expireTime), isFanClubExpiredMember(expireTime, status)]).toEqual([
    isPermanent,
    isExpired,
  ]);
});

it.each([
  [' 星星团 ', true],
  ['星星', false],
  ['星星团团', false],
  ['abc', false],
])('takes "%s" for a club’s name: %s', (name, isValid) => {
  expect(FanClubClubNameValidator.isValid(name)).toBe(isValid);
});

it('names each join anew', () => {
  const [a, b] = [newFanClubRequestNo(), newFanClubRequestNo()];
  expect(a).toMatch(/^[\da-f]{8}-[\da-f]{4}-4[\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/);
  expect(a).not.toBe(b);
});
