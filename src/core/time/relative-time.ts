/** How long ago something was, as people say it. */
import { clock } from '../async/clock';
import { pick } from '../l10n/pick';
import {
  formatAbsoluteDate,
  formatBackendDateTime,
  formatMonthAndDay,
  formatTimeOfDay,
} from './date-formats';

/**
 * Spans of elapsed time, not calendar days; isOnDay compares dates instead.
 */
const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const ago = (count: number, zh: string, en: string) =>
  pick(`${count}${zh}前`, `${count} ${en}${count === 1 ? '' : 's'} ago`);
const minutesAgo = (passed: number) => ago(Math.floor(passed / MINUTE), '分钟', 'minute');
const hoursAgo = (passed: number) => ago(Math.floor(passed / HOUR), '小时', 'hour');

function isOnDay(at: Date, now: Date, daysBefore: number): boolean {
  // The Date constructor carries a day of 0 back into the month before: one day before 1 March is
  // the last of February.
  const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysBefore);
  return at.toDateString() === day.toDateString();
}

/** Between the messages of a chat. */
export function formatChatMessageTime(at: Date): string {
  const now = new Date(clock.now());
  const passed = now.getTime() - at.getTime();
  // A message stamped ahead of the device's clock gives a negative span and ends here too.
  if (passed < MINUTE) return pick('刚刚', 'Just now');
  if (passed < HOUR) return minutesAgo(passed);
  // Hours come before the calendar: 23:00 read at 01:00 is 2 hours ago, not yesterday.
  if (passed < DAY) return hoursAgo(passed);
  if (isOnDay(at, now, 1)) return pick('昨天', 'Yesterday ') + formatTimeOfDay(at);
  // Monday 23:00 read on Wednesday at 01:00 is 26 hours back but no longer yesterday, so it gives
  // 1 day ago.
  if (passed < 7 * DAY) return ago(Math.floor(passed / DAY), '天', 'day');
  if (at.getFullYear() !== now.getFullYear()) return formatBackendDateTime(at);
  return `${formatMonthAndDay(at)} ${formatTimeOfDay(at)}`;
}

/** For posts, comments and lists of talks. */
export function formatFriendlyRelativeTime(at: Date | null): string {
  if (!at) return '--';
  const now = new Date(clock.now());
  const passed = now.getTime() - at.getTime();
  // The service's clock may be ahead of the device's.
  if (passed < 0 && !isOnDay(at, now, 0)) return formatAbsoluteDate(at);
  // Less than a second, or a service clock slightly ahead on the same day, counts as 1 second.
  if (passed < MINUTE) return ago(Math.max(1, Math.floor(passed / SECOND)), '秒', 'second');
  if (passed < HOUR) return minutesAgo(passed);
  if (passed < DAY) return hoursAgo(passed);
  return isOnDay(at, now, 1) ? pick('昨天', 'Yesterday') : formatAbsoluteDate(at);
}
