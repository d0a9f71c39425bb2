/*
 * Loads the signed-in user's sent gifts in pages and hands them on grouped by month, either for
 * one month or for all. readPage fetches the records, groups them by send time and keeps a chosen
 * month visible when it is empty. join then merges a new page into the months already shown, since
 * a page can end in the middle of one.
 */
import { type GiftReceiveRecordVo, giftApiProvider } from '@/core/network/api/gift/gift-api';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { type ListPage, listPage, PagedList } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import { byMonths, joinMonths, type MonthOf } from '@/shared/months/month-of';
import type { YearMonth } from '@/shared/months/year-month';

/** A gift, or a ticket to a live room. */
export type MineSentGiftRecord = GiftReceiveRecordVo;
/**
 * Case and outer spaces don't matter: ' Ticket ' counts as one.
 */
export const isTicket = ({ recordType }: MineSentGiftRecord) => recordType.trim().toLowerCase() === 'ticket';

const SIZE = 20;
const words = serviceCall('获取送礼记录', 'load the gifts');

/** What the signed-in user has given away, month by month. Without a month, all of it. */
export class MineSentGiftRecordsController extends PagedList<MonthOf<MineSentGiftRecord>> {
  protected override readonly failure = '礼物清单加载失败';

  constructor(private readonly month: YearMonth | null) {
    super();
  }

  /**
   * The service counts single gifts but the items here are months, so `hasMore` is taken from the
   * page and not from the number of items. The empty month is added on the first page alone; later
   * pages have nothing to stand in for.
   */
  protected override async readPage(current: number): Promise<ListPage<MonthOf<MineSentGiftRecord>>> {
    const { container } = this.ref;
    const { month } = this;
    const page = await new ServiceCalls(this.ref).make(words, () =>
      container
        .read(giftApiProvider)
        .pageSendGiftRecords({ current, size: SIZE, ...(month ? timesOf(month) : always) }),
    );
    const months = byMonths(page.records, ({ sendTime }) => parseBackendDateTime(sendTime));
    // A chosen month without any is shown, so that another one can be chosen.
    const isEmptyMonth = month !== null && current === 1 && months.length === 0;
    return { items: isEmptyMonth ? [{ ...month, entries: [] }] : months, hasMore: listPage(page).hasMore };
  }

  /**
   * Simply appending would show February twice if its gifts were spread over two pages. The id
   * lets a gift that comes again on the next page be dropped.
   */
  protected override join(
    shown: readonly MonthOf<MineSentGiftRecord>[],
    next: readonly MonthOf<MineSentGiftRecord>[],
  ): readonly MonthOf<MineSentGiftRecord>[] {
    return joinMonths(shown, next, ({ id }: MineSentGiftRecord) => id);
  }
}

/**
 * Takes the place of the month's bounds, so the request has both fields either way.
 */
const always = { startTime: '', endTime: '' };

/** From the first second of a month to its last. */
export function timesOf({ year, month }: YearMonth): { startTime: string; endTime: string } {
  // Months count from 1 here and from 0 in Date. For February 2024 the start is new Date(2024, 1,
  // 1), and the end is new Date(2024, 2, 0): day 0 of March, which is 29 February. For December,
  // month 12 rolls into January and day 0 leads back to 31 December.
  return {
    startTime: `${formatAbsoluteDate(new Date(year, month - 1, 1))} 00:00:00`,
    endTime: `${formatAbsoluteDate(new Date(year, month, 0))} 23:59:59`,
  };
}

/**
 * Bound to the account, so that signing in as somebody else starts with an empty list.
 */
export const mineSentGiftRecordsControllerProvider = provideControllerFamily(
  'mineSentGiftRecordsControllerProvider',
  (month: YearMonth | null) => new MineSentGiftRecordsController(month),
  { of: 'account' },
);
