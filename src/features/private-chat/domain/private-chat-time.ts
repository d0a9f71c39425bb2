import { clock } from '@/core/async/clock';
import { isChinese, pick } from '@/core/l10n/pick';
import { formatAbsoluteDate, formatMonthAndDay, formatTimeOfDay } from '@/core/time/date-formats';
import type { TimelineMessage } from '@/shared/chat/timeline/timeline-message';

/** Messages that are closer than this stand under one time. */
const TOGETHER_MS = 5 * 60_000;
const DAY_MS = 24 * 60 * 60_000;

/** Whether the time is said above a message; `older` is the one before it, if there is any. */
export function shouldShowPrivateChatMessageTime(
  { timestamp }: Pick<TimelineMessage, 'timestamp'>,
  older: Pick<TimelineMessage, 'timestamp'> | undefined,
): boolean {
  return timestamp > 0 && (!older || timestamp - older.timestamp >= TOGETHER_MS);
}

/** The day, unless it is today's, and the time. */
export function formatPrivateChatSeparator(timestamp: number): string {
  const at = new Date(timestamp);
  return [dayOf(at), formatTimeOfDay(at)].filter(Boolean).join(' ');
}

function dayOf(at: Date): string {
  const now = new Date(clock.now());
  // Days begin at midnight where the user is; some of them are an hour longer or shorter.
  const days = Math.round((midnightOf(now) - midnightOf(at)) / DAY_MS);
  if (days === 0) return '';
  if (days === 1) return pick('昨天', 'Yesterday');
  if (days > 1 && days < 7)
    return at.toLocaleDateString(isChinese() ? 'zh-CN' : 'en-US', { weekday: 'long' });
  return at.getFullYear() === now.getFullYear() ? formatMonthAndDay(at) : formatAbsoluteDate(at);
}

const midnightOf = (at: Date) => new Date(at).setHours(0, 0, 0, 0);
