/*
 * Loads bills page by page and joins the pages into months, with one controller for each choice of
 * account, asset and filters. The user's id is taken first, because the key of the cached first
 * page is built from it. That first page comes through the cache when somebody is signed in; pages
 * read through readPage come straight from the service. Both ways share one request and one
 * conversion, which also decides whether another page is worth asking for.
 */
import type { AppAssetAccountTypeCode, AssetCode } from '@/core/network/api/asset/asset-account-type-code';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { MineWalletBillPageDto } from '@/core/network/api/asset/asset-wallet-dto';
import { type ServiceCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { type ListPage, PagedList, type Watching } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import { cacheManagerProvider } from '@/core/storage/cache-manager';
import { currentUserIdProvider } from '../../account/current-user-id';
import { joinMonths } from '../../months/month-of';
import type { YearMonth } from '../../months/year-month';
import { type Bill, type BillMonth, billMonthOf, monthWithoutBills } from './bill';

/** Which bills of the signed-in user. What isn't named isn't asked for. */
export interface BillsWanted {
  readonly accountType: AppAssetAccountTypeCode;
  /** Nothing stands for whatever the account holds. */
  readonly assetCode: AssetCode | '';
  readonly flowTab?: 'ALL' | 'INCOME' | 'EXPENSE';
  readonly month?: YearMonth | null;
  /** A code of the service's dictionary; 0 stands for all. */
  readonly transactionType?: number;
}

/**
 * Stands in the request, in the decoder and at the end of the cache key, so that a page kept under
 * another size is never read as one of this size.
 */
const SIZE = 20;
const FRESH_MS = 5 * 60_000;

const words = serviceCall('获取交易明细', 'load the transactions');
/**
 * March 2026 becomes "2026-03", in the request as well as in the cache key.
 */
const monthText = ({ year, month }: YearMonth) => `${year}-${String(month).padStart(2, '0')}`;

/** The newest bills first, month by month. Those that were there last time are shown until the service has answered. */
class AssetBills extends PagedList<BillMonth> {
  protected override readonly failure = '[AssetBills] 账单加载失败';
  private readonly api = this.ref.handle(assetWalletApiProvider);
  private readonly cache = this.ref.handle(cacheManagerProvider);
  private readonly calls = new ServiceCalls(this.ref);
  /**
   * Whose bills these are, as of the last build; null while nobody is signed in.
   */
  private userId: string | null = null;

  constructor(private readonly wanted: BillsWanted) {
    super();
  }

  protected override build() {
    // Has to come before super.build(): watchFirstPage looks at the id, and with null it would go
    // past the cache.
    this.userId = this.ref.container.read(currentUserIdProvider);
    return super.build();
  }

  protected override async readPage(current: number): Promise<ListPage<BillMonth>> {
    return this.listPageOf(await this.fetch(current, words));
  }

  /** The list shows by itself when its first page can't be had. */
  protected override async *watchFirstPage({ onError }: Watching): AsyncIterable<ListPage<BillMonth>> {
    const fetcher = () => this.fetch(1, { ...words, quiet: 'always' });
    // Without an id there is no key to keep the page under, so the service's answer is the only
    // one and a failure goes to whoever reads the pages.
    if (this.userId === null) {
      yield this.listPageOf(await fetcher());
      return;
    }
    // The service is asked even if the kept page is still fresh. So two pages may come one after
    // the other, first the kept one and then the answer.
    const pages = this.cache.watchRefreshIntervalCache({
      key: this.cacheKey(this.userId),
      forceRefresh: true,
      refreshInterval: FRESH_MS,
      // The place and size of the page are handed in here because listPageOf reckons with both to
      // tell whether there is more.
      decoder: (json) => MineWalletBillPageDto.fromJson(json, { current: 1, size: SIZE }),
      encoder: MineWalletBillPageDto.toJson,
      fetcher,
      ...(onError && { onRefreshError: onError }),
    });
    for await (const page of pages) yield this.listPageOf(page);
  }

  /**
   * New bills push older ones onto the next page, so one may come twice; by its id it is listed
   * once. A month that runs across two pages becomes one entry.
   */
  protected override join(shown: readonly BillMonth[], next: readonly BillMonth[]): readonly BillMonth[] {
    return joinMonths<Bill, BillMonth>(shown, next, ({ id }) => id);
  }

  private fetch(current: number, call: ServiceCall): Promise<MineWalletBillPageDto> {
    // The month is taken out since it travels as text, or as null for no particular month; the
    // other filters go as they are.
    const { month, ...wanted } = this.wanted;
    return this.calls.make(call, () =>
      this.api.pageTransactionBills({
        ...wanted,
        month: month ? monthText(month) : null,
        current,
        size: SIZE,
      }),
    );
  }

  /**
   * With a total of 40 and a size of 20, the first full page gives 20, which isn't 40, so there is
   * more; the second gives 40 and ends the list. A page of 12 ends it whatever the total says.
   * Without a total, full pages go on until one comes that isn't full.
   */
  private listPageOf({ monthGroups, total, size, current }: MineWalletBillPageDto): ListPage<BillMonth> {
    // The size counts bills and not months, so the bills of all groups are added up: 5 in April
    // and 15 in March fill a page of 20.
    const count = monthGroups.reduce((sum, { billItems }) => sum + billItems.length, 0);
    const months = monthGroups.map(billMonthOf);
    const { month } = this.wanted;
    return {
      // A month without bills stays there, so that another can be chosen.
      items: month && months.length === 0 && current === 1 ? [monthWithoutBills(month)] : months,
      // The total may be missing. A page that isn't full is the last one.
      hasMore: size > 0 && count >= size && current * size !== total,
    };
  }

  private cacheKey(userId: string): string {
    const { accountType, assetCode, flowTab = '', month, transactionType } = this.wanted;
    const monthPart = month ? monthText(month) : '';
    if (assetCode === 'DIAMOND')
      return `mine:wallet:diamond_bill:v1:${userId}:DIAMOND:${accountType}:ALL:tt${transactionType ?? 0}:m${monthPart}:c1:s${SIZE}`;
    // A type of 0 and a missing one give the same key, as both mean all. Type 7 in March 2026 adds
    // ":tt7:m2026-03".
    const filters = (transactionType ? `:tt${transactionType}` : '') + (month ? `:m${monthPart}` : '');
    return `mine:wallet:asset_bill:v2:${userId}:${assetCode}:${accountType}:${flowTab}${filters}:c1:s${SIZE}`;
  }
}

export const assetBillsProvider = provideControllerFamily(
  'assetBillsProvider',
  (wanted: BillsWanted) => new AssetBills(wanted),
  { of: 'account' },
);
