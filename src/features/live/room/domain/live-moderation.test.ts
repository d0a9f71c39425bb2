/*
 * Checks whom a moderation notice is about and how a punishment status turns into the end of a
 * mute, with the clock held still.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { LivePunishStatusVo } from '@/core/network/api/live/live-audience-dto';
import {
  isLiveModerationSelfTarget,
  isSessionMuteFromPunishStatus,
  normalizeLiveModerationUserId,
  resolveMutedUntilFromPunishStatus,
} from './live-moderation';

// Months count from 0, so this is midnight UTC on 1 May.
testClock(Date.UTC(2026, 4, 1));

it.each([
  [' u_ab ', 'ab'],
  ['U_ 7', '7'],
  ['u_', 'u_'],
  ['ua7', 'ua7'],
])('knows "%s" as %s', (id, known) => expect(normalizeLiveModerationUserId(id)).toBe(known));

it('is about nobody when it names nobody', () => {
  expect([isLiveModerationSelfTarget('u_7', null, '7'), isLiveModerationSelfTarget(' ', '', null)]).toEqual([
    true,
    false,
  ]);
});

// 09:00 in the backend's text is 01:00 UTC and still to come; 07:00 is 23:00 UTC the day before,
// so it is over.
it.each([
  [{ banned: true }, '2026-05-01 09:00:00', null, true],
  [{ banned: true, timeBanned: true }, '2026-05-01 09:00:00', Date.UTC(2026, 4, 1, 1), false],
  [{ timeBanned: true }, '2026-05-01 07:00:00', null, false],
  [{ banned: true, timeBanned: true }, '2026-05-01 07:00:00', null, true],
  [{}, null, null, false],
])('with %j until %s mutes until %s, for the broadcast: %s', (flags, endTime, until, isSession) => {
  // The entry without an end counts as 0 and can't outlast a dated one.
  const status = LivePunishStatusVo.fromJson({ ...flags, activePunishList: [{ endTime }, {}] });
  expect([resolveMutedUntilFromPunishStatus(status), isSessionMuteFromPunishStatus(status)]).toEqual([
    until,
    isSession,
  ]);
});
