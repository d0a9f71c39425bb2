/*
 * Lists the withdrawals of one account by month, and reads a single one by its number. Each page
 * of orders from the repository is grouped into months, which `join` adds to those already shown.
 * `renew` puts a fresher order into the list without reading it again.
 */
import { type ListPage, listPage, PagedList } from '@/core/state/paged-list';
import { provideAsyncFamily, provideControllerFamily } from '@/core/state/provider';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';
import type { IncomeAccountType } from '@/shared/asset/own-balance';
import { byMonths, joinMonths, type MonthOf } from '@/shared/months/month-of';
import type { MineWithdrawOrder } from '../domain/withdraw-order';
import { incomeRepositoryProvider } from './income-repository';

const SIZE = 20;

/** What was taken out of one account, or is on its way, month by month. */
class WithdrawOrders extends PagedList<MonthOf<MineWithdrawOrder>> {
  protected override readonly failure = '[WithdrawOrders] 加载提现记录失败';

  constructor(private readonly accountTypeCode: IncomeAccountType) {
    super();
  }

  protected override async readPage(current: number): Promise<ListPage<MonthOf<MineWithdrawOrder>>> {
    const { accountTypeCode } = this;
    const repository = this.ref.container.read(incomeRepositoryProvider);
    // `hasMore` is settled here, while the items are still orders. After the grouping their number
    // says nothing about a full page: 20 orders of one month become a single item.
    const { items, hasMore } = listPage(
      await repository.pageWithdrawOrders({ accountTypeCode, current, size: SIZE }),
    );
    return { items: byMonths(items, ({ createTime }) => parseBackendDateTime(createTime || null)), hasMore };
  }

  protected override join(
    shown: readonly MonthOf<MineWithdrawOrder>[],
    next: readonly MonthOf<MineWithdrawOrder>[],
  ) {
    // A page ends after 20 orders, not with a month, so the first month of `next` may be the last
    // one of `shown`.
    return joinMonths(shown, next);
  }

  /** Somebody has looked at one, which may have come further since the list was read. */
  renew(order: MineWithdrawOrder): void {
    // The order is replaced where it stands and keeps its month. One that the list hasn't loaded
    // matches nothing and isn't added.
    this.changeItems((months) =>
      months.map((month) => ({
        ...month,
        entries: month.entries.map((one) => (one.orderNo === order.orderNo ? order : one)),
      })),
    );
  }
}

export const withdrawOrdersProvider = provideControllerFamily(
  'withdrawOrdersProvider',
  (accountTypeCode: IncomeAccountType) => new WithdrawOrders(accountTypeCode),
  { of: 'account' },
);

/** Null if the service answers with none. */
export const withdrawDetailProvider = provideAsyncFamily<string, MineWithdrawOrder | null>(
  'withdrawDetailProvider',
  async (ref, orderNo) => {
    const order = await ref.handle(incomeRepositoryProvider).getWithdrawDetail({ orderNo });
    // An answer without a number, or with a blank one, counts as no order.
    return order.orderNo?.trim() ? order : null;
  },
  { of: 'account' },
);
