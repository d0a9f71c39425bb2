import { provide, provideControllerFamily } from '@/core/state/provider';
import {
  type MallOrderDetail,
  type MallOrderSummary,
  type MallOrderTab,
  mallOrderTabs,
} from '../../shop/domain/order';
import { newOrdersProvider } from '../../shop/domain/order-news';
import { mergeOrder, reviewed } from '../domain/merge-order';
import { orderRepositoryProvider } from './order-repository';
import { RecordList } from './record-list';

export type OrderTab = Exclude<MallOrderTab, 'afterSales'>;

export interface OrderQuery {
  readonly tab: OrderTab;
  /** Part of a product's name; empty for all orders. */
  readonly keyword: string;
}

const UNPAID = 1;
const PAID = 2;

/** A status that has a list of its own, and the one after sending, which the service knows by two numbers. */
const belongsTo = (tab: OrderTab, status: number) =>
  tab === 'all' || mallOrderTabs[tab] === (status === 4 ? 3 : status);

export class MallOrderListController extends RecordList<MallOrderSummary> {
  protected override readonly failure = '订单列表加载失败';

  constructor(private readonly query: OrderQuery) {
    super();
  }

  protected override build() {
    const lists = this.ref.container.read(openOrderListsProvider);
    lists.add(this);
    this.ref.onDispose(() => lists.delete(this));
    if (!this.query.keyword && mallOrderTabs[this.query.tab] <= PAID)
      this.ref.onDispose(this.ref.container.read(newOrdersProvider).listen(() => void this.load()));
    return super.build();
  }

  protected override async askForPage(page: number) {
    const { tab, keyword } = this.query;
    const orders = this.ref.container.read(orderRepositoryProvider);
    const { records, pages } = await orders.loadOrderPage(page, mallOrderTabs[tab], keyword);
    return { items: records, hasMore: page < pages };
  }

  protected override keyOf = ({ orderNumber }: MallOrderSummary) => orderNumber;

  /** Answers whether the order is in another state than was shown here. */
  take(order: MallOrderDetail): boolean {
    const known = this.find(order.orderNumber);
    if (belongsTo(this.query.tab, order.status)) this.changeOne(order, (one) => mergeOrder(one, order));
    else this.drop(order.orderNumber);
    return known !== undefined && known.status !== order.status;
  }

  shows(orderNumber: string): boolean {
    return this.find(orderNumber) !== undefined;
  }

  mayShow(orderNumber: string): boolean {
    return this.isReading || this.shows(orderNumber);
  }

  misses({ orderNumber, status }: MallOrderDetail): boolean {
    const { tab, keyword } = this.query;
    return !keyword && belongsTo(tab, status) && !this.find(orderNumber);
  }

  /** Down to the last order, or so it seemed. */
  get isWhole(): boolean {
    return this.state.status === 'ready' && !this.state.hasMore;
  }

  drop(orderNumber: string): void {
    this.changeItems((shown) => shown.filter((order) => order.orderNumber !== orderNumber));
  }

  markReviewed(orderNumber: string): void {
    this.changeOne({ orderNumber }, reviewed);
  }

  private changeOne(
    { orderNumber }: Pick<MallOrderSummary, 'orderNumber'>,
    change: (order: MallOrderSummary) => MallOrderSummary,
  ): void {
    this.changeItems((shown) => shown.map((one) => (one.orderNumber === orderNumber ? change(one) : one)));
  }

  private find(orderNumber: string): MallOrderSummary | undefined {
    return this.state.items.find((order) => order.orderNumber === orderNumber);
  }
}

/** One for each tab, and one for each search. */
export const mallOrderListControllerProvider = provideControllerFamily(
  'mallOrderListControllerProvider',
  (query: OrderQuery) => new MallOrderListController(query),
  { of: 'account' },
);

/** Those that somebody looks at, or has beneath another page. */
export const openOrderListsProvider = provide(
  'openOrderListsProvider',
  () => new Set<MallOrderListController>(),
  { keep: 'app' },
);

/** Shows in all lists what has been read of one order. Only those that it has come into since look for it. */
export function tellOrderLists(lists: ReadonlySet<MallOrderListController>, order: MallOrderDetail): void {
  const hasMoved = [...lists].map((list) => list.take(order)).includes(true);
  // One that waits for its payment is new.
  const mayBeNew = hasMoved || order.status === UNPAID;
  for (const list of lists) if (list.misses(order) && (mayBeNew || list.isWhole)) void list.load();
}
