/*
 * Pages through the user's orders for one keyword. `PagedList` asks for pages, and each is read
 * through the mall's port.
 */
import { PagedList } from '@/core/state/paged-list';
import { provideControllerFamily } from '@/core/state/provider';
import type { MallOrderSummary } from '@/features/mall/shop/domain/order';
import { readOrderPageProvider } from '@/shared/ports/mall';

class OrderSearch extends PagedList<MallOrderSummary> {
  protected override readonly failure = '订单列表加载失败';

  /**
   * The keyword is fixed for the life of a list; another keyword gets its own controller from the
   * family.
   */
  constructor(private readonly keyword: string) {
    super();
  }

  protected override readPage = (page: number) =>
    this.ref.container.read(readOrderPageProvider)(page, this.keyword);

  protected override keyOf = ({ orderNumber }: MallOrderSummary) => orderNumber;
}

/** The user's orders with a product of that name; with an empty one all. */
export const orderSearchProvider = provideControllerFamily(
  'customerServiceOrderSearchProvider',
  (keyword: string) => new OrderSearch(keyword),
  { of: 'account' },
);
