/*
 * Pins down how a message's time is worded, and when it is shown at all, against a clock set to
 * one fixed moment.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { setLanguage } from '@/core/l10n/pick';
import type { PrivateChatMessageEntity } from './private-chat-message';
import { formatPrivateChatSeparator, shouldShowPrivateChatMessageTime } from './private-chat-time';

// A Wednesday, one minute after midnight where the user is.
const now = new Date(2026, 6, 15, 0, 1).getTime();
// Two minutes separate this moment from 23:59 on the 14th, yet that reads Yesterday: midnights are
// compared, not elapsed hours.
testClock(now);

test.each([
  [new Date(2026, 6, 15, 0, 0), '00:00'],
  [new Date(2026, 6, 14, 23, 59), 'Yesterday 23:59'],
  [new Date(2026, 6, 13, 9, 5), 'Monday 09:05'],
  [new Date(2026, 6, 9, 12, 0), 'Thursday 12:00'],
  [new Date(2026, 6, 8, 12, 0), '07-08 12:00'],
  [new Date(2025, 11, 31, 8, 0), '2025-12-31 08:00'],
  // The cloud's clock may be ahead.
  [new Date(2026, 6, 16, 8, 0), '07-16 08:00'],
])('%s reads %s', (at, text) => {
  setLanguage('en');
  expect(formatPrivateChatSeparator(at.getTime())).toBe(text);
});

test('messages within five minutes stand under one time', () => {
  const at = (timestamp: number) => ({ timestamp }) as PrivateChatMessageEntity;
  const minute = 60_000;
  expect(shouldShowPrivateChatMessageTime(at(now), undefined)).toBe(true);
  // The gap here is 299,999 ms, one short of the 300,000 threshold; the next line hits it exactly,
  // and that already earns a new time.
  expect(shouldShowPrivateChatMessageTime(at(now), at(now - 5 * minute + 1))).toBe(false);
  expect(shouldShowPrivateChatMessageTime(at(now), at(now - 5 * minute))).toBe(true);
});
