/*
 * Checks how bans are read from JSON, written back, and judged to have run out. The first group
 * feeds raw values through fromJson and compares the results; the second puts a fake clock in
 * place and builds bans relative to its time.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { isMutePeriodExpiredLocally, UserMuteDetail } from './user-mute-detail';

/**
 * Adds a scope, since fromJson answers null without one and the other fields could not be looked
 * at.
 */
const read = (json: object) => UserMuteDetail.fromJson({ muteScope: 'CHAT', ...json });

describe('A ban', () => {
  test('without a scope is dropped from the list', () => {
    const list = [{ muteScope: ' chat ' }, { muteScope: ' ' }, {}, null, 'CHAT', { muteScope: 'gift' }];
    // Of six entries two are left: ' chat ' is trimmed and put in capitals, while the blank scope,
    // the empty object, null and the bare string are dropped.
    expect(UserMuteDetail.listFromJson(list).map(({ muteScope }) => muteScope)).toEqual(['CHAT', 'GIFT']);
    expect(UserMuteDetail.listFromJson('CHAT')).toEqual([]);
  });

  // Numbers up to 9_999_999_999 are seconds, larger ones milliseconds. Text without a zone is
  // Beijing time, so 10:00 becomes 02:00 UTC. Lists are local time: 'x' falls back to January, 7.9
  // to 7 and null to 0, while month 13 rolls over into the next year.
  test.each<[unknown, Date | null]>([
    [1_700_000_000, new Date(1_700_000_000_000)],
    [1_700_000_000_000, new Date(1_700_000_000_000)],
    [9_999_999_999, new Date(9_999_999_999_000)],
    ['2024-05-01 10:00:00', new Date('2024-05-01T02:00:00Z')],
    [[2024, 5, 6], new Date(2024, 4, 6)],
    [['2024', 'x', 6, 7.9, null, 8], new Date(2024, 0, 6, 7, 0, 8)],
    [[2024, 13, 1], new Date(2025, 0, 1)],
    [[2024, 5], null],
    [[999_999, 1, 1], null],
    ['9223372036854775807', null],
    ['soon', null],
  ])('ends at %j', (endAt, expected) => {
    expect(read({ endAt })?.endAt).toEqual(expected);
  });

  test.each([
    [[true, 1, 2, '1', ' TRUE '], true],
    [[false, 0, '0', 'yes', null, undefined], false],
  ])('with %j is permanent: %s', (values, expected) => {
    for (const permanent of values) expect(read({ permanent })?.permanent).toBe(expected);
  });

  test('is the same after it has been stored, whatever the zone', () => {
    // The list is read in the device's zone, but stored as UTC with a Z, so reading it back gives
    // the same instant in any zone.
    const detail = read({ endAt: [2024, 5, 6, 7, 8, 9], permanent: 1, reason: 'spam' });
    const stored = JSON.stringify(UserMuteDetail.toJson(detail as UserMuteDetail));
    expect(JSON.parse(stored).endAt).toMatch(/Z$/);
    expect(UserMuteDetail.fromJson(JSON.parse(stored))).toEqual(detail);
  });
});

describe('Bans have run out', () => {
  let clock: ReturnType<typeof FakeClock.install>;
  beforeEach(() => {
    clock = FakeClock.install();
  });
  afterEach(() => clock.restore());

  test.each<[string, object[], boolean]>([
    ['none', [], false],
    ['one that ended a minute ago', [{ in: -60_000 }], true],
    ['one that ends right now', [{ in: 0 }], true],
    ['one of two', [{ in: -60_000 }, { in: 60_000 }], false],
    ['one beside one without an end', [{ in: -60_000 }, {}], true],
    ['one without an end', [{}], false],
    ['one beside a permanent one', [{ in: -60_000 }, { permanent: true }], false],
  ])('%s: %s', (_, bans, expected) => {
    const muteDetails = bans.map((ban) => {
      const { in: ms, ...rest } = ban as { in?: number };
      // A ban without `in` gets no end at all, which is not the same as `in: 0`, an end at this
      // very moment.
      const endAt = ms === undefined ? null : new Date(clock.now() + ms).toISOString();
      return read({ ...rest, endAt }) as UserMuteDetail;
    });
    expect(isMutePeriodExpiredLocally({ muted: true, muteDetails })).toBe(expected);
    // Without the service's `muted` there is nothing to run out, whatever the bans say.
    expect(isMutePeriodExpiredLocally({ muted: false, muteDetails })).toBe(false);
  });
});
