/*
 * Pins the clock to one local evening and compares the labels for messages and posts in Chinese
 * and English. The rows sit close to the limits between one wording and the next.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { testClock } from '../async/test-clock';
import { setLanguage } from '../l10n/pick';
import { formatChatMessageTime, formatFriendlyRelativeTime } from './relative-time';

/** What the labels say at half past nine in the evening of 20 May 2026, local time. */
const NOW = [2026, 4, 20, 21, 30] as const;

testClock(new Date(...NOW).getTime());
// The language is shared state: a formatter that throws halfway would else leave Chinese set for
// the next test.
afterEach(() => {
  setLanguage('en');
});

/**
 * Takes a function, not a finished text, because the label has to be made anew after each change
 * of language. The result is Chinese first, then English.
 */
function inBoth(format: () => string): string[] {
  return (['zh', 'en'] as const).map((language) => {
    setLanguage(language);
    return format();
  });
}

describe('a message', () => {
  // Elapsed time goes before the calendar: 22:00 the day before is 23.5 hours ago and still counts
  // in hours, while 01:05 that day is past 24 hours and reads as yesterday. Days are rounded down,
  // so 46.5 hours make 1 day.
  test.each<[Date, string, string]>([
    [new Date(2026, 4, 21), '刚刚', 'Just now'],
    [new Date(2026, 4, 20, 21, 29, 1), '刚刚', 'Just now'],
    [new Date(2026, 4, 20, 21, 28, 30), '1分钟前', '1 minute ago'],
    [new Date(2026, 4, 20, 20, 30, 1), '59分钟前', '59 minutes ago'],
    [new Date(2026, 4, 19, 22, 0), '23小时前', '23 hours ago'],
    [new Date(2026, 4, 19, 1, 5), '昨天01:05', 'Yesterday 01:05'],
    [new Date(2026, 4, 18, 23, 0), '1天前', '1 day ago'],
    [new Date(2026, 4, 13, 21, 31), '6天前', '6 days ago'],
    [new Date(2026, 4, 10, 8, 0), '05-10 08:00', '05-10 08:00'],
    [new Date(2025, 11, 31, 8, 0), '2025-12-31 08:00', '2025-12-31 08:00'],
  ])('of %s: %s, %s', (at, zh, en) => {
    expect(inBoth(() => formatChatMessageTime(at))).toEqual([zh, en]);
  });
});

describe('a post', () => {
  // A time ten minutes ahead still reads as 1 second ago, but one 3.5 hours ahead shows its date.
  test.each<[Date | null, string, string]>([
    [null, '--', '--'],
    [new Date(2026, 4, 20, 21, 40), '1秒前', '1 second ago'],
    [new Date(2026, 4, 21, 1, 0), '2026-05-21', '2026-05-21'],
    [new Date(...NOW), '1秒前', '1 second ago'],
    [new Date(2026, 4, 20, 21, 29, 30), '30秒前', '30 seconds ago'],
    [new Date(2026, 4, 20, 20, 31), '59分钟前', '59 minutes ago'],
    [new Date(2026, 4, 20, 20, 30), '1小时前', '1 hour ago'],
    [new Date(2026, 4, 19, 1, 5), '昨天', 'Yesterday'],
    [new Date(2026, 4, 18, 23, 0), '2026-05-18', '2026-05-18'],
  ])('of %s: %s, %s', (at, zh, en) => {
    expect(inBoth(() => formatFriendlyRelativeTime(at))).toEqual([zh, en]);
  });
});
