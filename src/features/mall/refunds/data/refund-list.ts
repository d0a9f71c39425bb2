/*
 * Keeps the paged refunds for one keyword and lets a single card be renewed without reading a page
 * again. A list enters the shared set of open lists when it is built and leaves it when disposed.
 * Whoever reads a refund anew goes through that set and calls take.
 */
import { provide, provideControllerFamily } from '@/core/state/provider';
import { RecordList } from '../../orders/data/record-list';
import type { MallRefundSummary } from '../../shop/domain/refund';
import { refundRepositoryProvider } from './refund-repository';

/** The service may look for a refund's number alone, or for more than was asked. */
function matchesKeyword({ refundSn, orderNumber, items }: MallRefundSummary, keyword: string): boolean {
  // An empty keyword is contained in every text, so the unsearched list keeps all its records.
  const wanted = keyword.toLowerCase();
  return [refundSn, orderNumber, ...items.map(({ prodName }) => prodName)].some((text) =>
    text.toLowerCase().includes(wanted),
  );
}

export class RefundList extends RecordList<MallRefundSummary> {
  protected override readonly failure = '售后列表加载失败';

  constructor(private readonly keyword: string) {
    super();
  }

  protected override build() {
    const lists = this.ref.container.read(openRefundListsProvider);
    lists.add(this);
    this.ref.onDispose(() => lists.delete(this));
    return super.build();
  }

  /**
   * Whether there is more goes by the service's page count, not by what the filter leaves: an
   * emptied page 1 of 3 doesn't end the list.
   */
  protected override async askForPage(page: number) {
    const refunds = this.ref.container.read(refundRepositoryProvider);
    const { records, pages } = await refunds.loadRefundOrderPage(page, this.keyword);
    return {
      items: records.filter((refund) => matchesKeyword(refund, this.keyword)),
      hasMore: page < pages,
    };
  }

  protected override keyOf = ({ refundSn }: MallRefundSummary) => refundSn;

  /**
   * Replaces in place and adds nothing, so a new refund shows up only after a load.
   */
  take(refund: MallRefundSummary): void {
    this.changeItems((shown) => shown.map((one) => (one.refundSn === refund.refundSn ? refund : one)));
  }
}

/** The user's refunds, or those that were searched for. */
export const refundListProvider = provideControllerFamily(
  'refundListProvider',
  (keyword: string) => new RefundList(keyword),
  { of: 'account' },
);

export const openRefundListsProvider = provide('openRefundListsProvider', () => new Set<RefundList>(), {
  keep: 'app',
});
