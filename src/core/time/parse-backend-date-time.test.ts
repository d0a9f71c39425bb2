/*
 * Feeds one moment to the parser in many forms, then values that are no time and must give null.
 */
import { expect, test } from 'vitest';
import { parseBackendDateTime } from './parse-backend-date-time';

/**
 * This is 10:00 in Beijing, eight hours ahead of UTC, so the rows that say 10:00 without a zone
 * mean the same moment.
 */
const AT = '2024-05-01T02:00:00.000Z';

test.each<[unknown, string | null]>([
  [1714528800, AT],
  [1714528800000, AT],
  [1714528800.9, AT],
  ['1714528800', AT],
  [new Date(AT), AT],
  ['2024-05-01 10:00:00', AT],
  [' 2024-05-01   10:00 ', AT],
  ['2024-05-01T10:00:00', AT],
  ['20240501T100000', AT],
  ['2024-05-01T02:00:00Z', AT],
  ['2024-05-01 02:00:00z', AT],
  ['2024-05-01 10:00:00 +0800', AT],
  ['2024-05-01T11:00:00+09', AT],
  ['2024-05-01T00:30:00-01:30', AT],
  ['2024-05-01T10:00:00.1234567', '2024-05-01T02:00:00.123Z'],
  ['2024-05-01', new Date(2024, 4, 1).toISOString()],
  [999_999_999, null],
  ['9223372036854775807', null],
  [0, null],
  ['', null],
  ['soon', null],
  ['2024-13-01 10:00:00', null],
  [{}, null],
  [null, null],
])('%j is %s', (value, expected) => {
  // `toBe` tells undefined from null, so a missing date is turned into null first.
  expect(parseBackendDateTime(value)?.toISOString() ?? null).toBe(expected);
});
