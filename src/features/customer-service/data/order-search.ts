import { PagedList } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import type { MallOrderSummary } from '@/features/mall/shop/domain/order';
import { readOrderPageProvider } from '@/shared/ports/mall';

class OrderSearch extends PagedList<MallOrderSummary> {
  protected override readonly failure = '订单列表加载失败';

  constructor(private readonly keyword: string) {
    super();
  }

  protected override readPage = (page: number) =>
    this.ref.container.read(readOrderPageProvider)(page, this.keyword);

  /** An order that was placed meanwhile moves all others on, so that the last ones come again. */
  protected override join(shown: readonly MallOrderSummary[], next: readonly MallOrderSummary[]) {
    const known = new Set(shown.map(({ orderNumber }) => orderNumber));
    return [...shown, ...next.filter(({ orderNumber }) => !known.has(orderNumber))];
  }
}

/** The user's orders with a product of that name; with an empty one all. */
export const orderSearchProvider = provideControllerFamily(
  'customerServiceOrderSearchProvider',
  (keyword: string) => new OrderSearch(keyword),
);
