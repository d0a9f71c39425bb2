import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import type { MallProdBrowseLogItemDto } from '@/core/network/api/mall/mall-browse-log-api';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

type Footprint = MallProdBrowseLogItemDto;

export interface FootprintDay {
  /** 2026-01-05, or what the service wrote where that is no date. */
  readonly day: string;
  readonly items: readonly Footprint[];
}

const WEEK = 7;
const DATE = /^(\d+)-(\d+)-(\d+)$/;

/** What was looked at on the same day, as the user's clock says it, in the order in which it comes. */
export function footprintDays(items: readonly Footprint[]): readonly FootprintDay[] {
  const days = new Map<string, Footprint[]>();
  for (const item of items) {
    const at = parseBackendDateTime(item.browseTime);
    const day = at ? formatAbsoluteDate(at) : item.browseTime;
    const same = days.get(day);
    if (same) same.push(item);
    else days.set(day, [item]);
  }
  return [...days].map(([day, same]) => ({ day, items: same }));
}

/** 今天, 一周内看过 or 3月5日. */
export function dayLabel(day: string): string {
  const [, year, month, date] = DATE.exec(day)?.map(Number) ?? [];
  if (!year || !month || !date) return day;
  const now = new Date(clock.now());
  // Noon, since days have 23 or 25 hours where clocks are changed.
  const noonOf = (...[y, m, d]: [number, number, number]) => new Date(y, m, d, 12).getTime();
  const ago = Math.round(
    (noonOf(now.getFullYear(), now.getMonth(), now.getDate()) - noonOf(year, month - 1, date)) / 86_400_000,
  );
  if (ago === 0) return pick('今天', 'Today');
  if (ago > 0 && ago < WEEK) return pick('一周内看过', 'Viewed within a week');
  return pick(`${month}月${date}日`, `${month}/${date}`);
}
