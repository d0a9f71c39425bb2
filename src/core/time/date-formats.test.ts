/*
 * Checks the written forms of one local time, and the labels made from whole, padded, damaged or
 * absent date texts.
 */
import { expect, test } from 'vitest';
import {
  formatAbsoluteDateLabel,
  formatBackendDateTime,
  formatChineseDateTime,
  formatChineseDateTimeFromBackend,
  formatChineseDateTimeWithColon,
} from './date-formats';

test('dates are written as they are where the user is', () => {
  // Months count from 0, so this is January. Local parts keep the expected texts true in every
  // time zone.
  const at = new Date(2026, 0, 5, 9, 7, 3);
  expect(formatBackendDateTime(at)).toBe('2026-01-05 09:07');
  expect(formatChineseDateTime(at)).toBe('2026年1月5日 9点07分03秒');
  expect(formatChineseDateTimeWithColon(at)).toBe('2026年1月5日 09:07:03');
  // The ISO text is in UTC; formatting brings it back to local time.
  expect(formatChineseDateTimeFromBackend(at.toISOString())).toBe('2026年1月5日 9点07分03秒');
  expect(formatChineseDateTimeFromBackend('soon')).toBeNull();
});

test.each([
  ['2024-05-01 10:00:00', '2024-05-01'],
  [' 2024-05-01 ', '2024-05-01'],
  ['2024-05-01ab', '2024-05-01'],
  ['abc', 'abc'],
  [null, ''],
])('the label of %j is %j', (text, label) => {
  expect(formatAbsoluteDateLabel(text)).toBe(label);
});
