/*
 * Plays a buyer's acts against a make-believe shop whose messages arrive late or get lost, and
 * checks that the lists end up showing what the shop holds. Time comes from a test clock, and the
 * shop and the walk draw from one seeded random, so a walk that fails can be played again by its
 * seed. A shop is opened with a list for each tab, then the tests act, let the clock run and
 * compare what is shown with what belongs there. The last test changes the account under open
 * pages instead.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { MallOrderDetailDto } from '@/core/network/api/mall/mall-order-detail-dto';
import { MallOrderSummaryDto } from '@/core/network/api/mall/mall-order-page-dto';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container, override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { Random } from '../../../../../service/random';
import { checkoutRepositoryProvider } from '../../checkout/data/checkout-repository';
import { mallOrderTabs } from '../../shop/domain/order';
import type { CheckoutRepository, OrderRepository } from '../../shop/domain/repositories';
import { mallOrderActionsProvider } from './mall-order-actions';
import { mallOrderDetailProvider } from './mall-order-detail-provider';
import { mallOrderListControllerProvider, type OrderTab } from './order-lists';
import { orderRepositoryProvider } from './order-repository';

const clock = testClock();
// Every lost answer would write a line.
for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
const tabs = Object.keys(mallOrderTabs).filter((tab) => tab !== 'afterSales') as OrderTab[];
const PAGE = 5;
const [UNPAID, SENT, RECEIVED, CANCELLED] = [1, 3, 5, 6];

interface Order {
  readonly orderNumber: string;
  status: number;
  commSts: number;
}

/** A buyer's orders, newest first, behind a line that takes its time and loses what is said, on either way. */
class Shop {
  weather = 0;
  asked = 0;
  orders: Order[] = [];
  readonly container: Container;

  constructor(private readonly random: Random) {
    // Each one is placed in front, so 19 goes in first and 10 ends up on top. Ten orders make two
    // pages of five in the list of all.
    for (let number = 19; number >= 10; number--) this.place(String(number), random.pick([1, 2, 3, 5]));
    const orderRepository: Partial<OrderRepository> = {
      loadOrderPage: (current, status) =>
        this.say(() => {
          const found = this.orders.filter((order) => !status || order.status === status);
          // Pages count from 1, so page 2 takes places 5 to 9 of what is there at this moment, not
          // of what was there when page 1 was read.
          const records = found.slice((current - 1) * PAGE, current * PAGE).map((order) => recordOf(order));
          return { records, current, pages: Math.ceil(found.length / PAGE) };
        }) as never,
      loadOrderDetail: (number) =>
        this.say(() => {
          // Says nothing of commSts, so a list that takes this in has to keep what it knew of the
          // review.
          const { orderNumber, status } = this.find(number);
          return MallOrderDetailDto.fromJson({ orderNumber, status, orderItemDtos: [{}] });
        }),
      confirmReceipt: (number) => this.move(number, SENT, RECEIVED),
      deleteOrder: (number) =>
        this.say(() => {
          // Throws for an order that is gone, so a second try after a lost answer is refused.
          const gone = this.find(number);
          this.orders = this.orders.filter((order) => order !== gone);
          return '';
        }),
      submitProductReviews: ({ lines: [line] }) =>
        this.say(() => {
          this.find(line?.orderItemId ?? '').commSts = 1;
        }),
    };
    const checkoutRepository: Partial<CheckoutRepository> = {
      cancelOrder: (number) => this.move(number, UNPAID, CANCELLED),
    };
    this.container = new Container({
      overrides: [
        override(orderRepositoryProvider, () => orderRepository as OrderRepository),
        override(checkoutRepositoryProvider, () => checkoutRepository as CheckoutRepository),
      ],
    });
  }

  place(orderNumber: string, status = UNPAID): void {
    this.orders.unshift({ orderNumber, status, commSts: 0 });
  }

  find(number: string): Order {
    const order = this.orders.find(({ orderNumber }) => orderNumber === number);
    if (!order) throw new ApiException('订单不存在');
    return order;
  }

  list(tab: OrderTab) {
    return this.container.handle(mallOrderListControllerProvider({ tab, keyword: '' }));
  }

  /** What is looked at, as far as somebody has scrolled. */
  shown(tab: OrderTab) {
    return this.list(tab).state.items.map(({ orderNumber, status, orderItemDtos }) => [
      orderNumber,
      status,
      orderItemDtos[0]?.commSts,
    ]);
  }

  belonging(tab: OrderTab) {
    return this.orders
      .filter(({ status }) => tab === 'all' || status === mallOrderTabs[tab])
      .map(({ orderNumber, status, commSts }) => [orderNumber, status, commSts]);
  }

  private move(number: string, from: number, to: number): Promise<void> {
    return this.say(() => {
      const order = this.find(number);
      // A second cancel finds 6 where it wants 1 and is refused, even if the first one's answer
      // was lost.
      if (order.status !== from) throw new ApiException('订单状态已变化');
      order.status = to;
    });
  }

  private async say<T>(answer: () => T): Promise<T> {
    this.asked++;
    // Lost on the first way, a message leaves the shop as it was; lost on the second, it has
    // changed the shop already, though the caller hears of the same failure. Both ways take up to
    // 800 ms, so passing 1000 covers one call.
    const way = async () => {
      await new Promise<void>((done) => clock.after(this.random.int(5, 400), done));
      if (this.random.chance(this.weather)) throw new NetworkException('A message was lost');
    };
    await way();
    const said = answer();
    await way();
    return said;
  }
}

const recordOf = ({ orderNumber, status, commSts }: Order) =>
  MallOrderSummaryDto.fromJson({ orderNumber, status, shopId: '1', orderItemDtos: [{ commSts }] });

async function open(seed = 'a') {
  const random = new Random(seed);
  const shop = new Shop(random);
  // Listening builds each list and keeps it open, so that it is among those told of changed
  // orders.
  for (const tab of tabs)
    shop.container.listen(mallOrderListControllerProvider({ tab, keyword: '' }), () => {});
  await clock.pass(1000);
  return { shop, random, actions: shop.container.read(mallOrderActionsProvider) };
}

// In the last one a list learns by itself that an order has moved, before anybody can tell the others.
it.each([...Array.from({ length: 100 }, (_, seed) => String(seed)), '1974'])(
  'all lists say the same in the end, walk %s',
  async (seed) => {
    const { shop, random, actions } = await open(seed);
    shop.weather = 0.2;
    const acts: ((order: Order) => Promise<unknown>)[] = [
      ({ orderNumber }) => actions.cancelOrder(orderNumber),
      ({ orderNumber }) => actions.confirmReceipt(orderNumber),
      ({ orderNumber }) => actions.deleteOrder(orderNumber),
      ({ orderNumber, status }) =>
        status === RECEIVED
          ? actions.submitReviews(orderNumber, { lines: [{ orderItemId: orderNumber }] } as never)
          : Promise.resolve(),
      ({ orderNumber }) => actions.invalidateOrder(orderNumber),
      async () => shop.list(random.pick(tabs)).load(),
      async () => shop.list(random.pick(tabs)).loadMore(),
    ];
    for (let step = 0; step < 30 && shop.orders.length > 0; step++) {
      // Nobody waits for the act: the next begins up to 500 ms later, while this one may still be
      // under way. Lost and refused calls reject, which is expected here.
      void random
        .pick(acts)(random.pick(shop.orders))
        .catch(() => {});
      await clock.pass(random.int(0, 500));
    }
    // Acts under way end in calm weather first. The recovery then makes lists whose last load
    // failed read again.
    shop.weather = 0;
    await clock.pass(5000);
    shop.container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
    await clock.pass(5000);

    for (const tab of tabs) {
      while (shop.list(tab).state.hasMore) {
        void shop.list(tab).loadMore();
        await clock.pass(1000);
      }
      // Only what is shown gets sorted. The shop's orders run from 10 to 19 already, as the walk
      // adds none, so this compares contents and not their order on the screen.
      expect(shop.shown(tab).sort(), tab).toEqual(shop.belonging(tab));
    }
  },
);

it('an order that leaves while the next page is read takes no other along', async () => {
  const { shop, random, actions } = await open();
  // The page is asked for first, and written last.
  vi.spyOn(random, 'int').mockReturnValueOnce(300).mockReturnValue(5);
  // At first 10 to 14 are shown. The deletion reaches the shop after about 6 ms and the page
  // request after 300, when page 2 of the nine that remain begins with 16. Order 15 has slipped
  // onto page 1, which was read before, and must not be missing in the end.
  void shop.list('all').loadMore();
  // Lets the page draw its 300 before the deletion draws a 5.
  await clock.pass(1);
  void actions.deleteOrder('10');
  await clock.pass(1000);
  expect(shop.shown('all')).toEqual(shop.belonging('all'));
});

it('shows whoever signs in next none of the last user’s orders on a page that stayed open', async () => {
  let buyer = 'anna';
  const order = () => ({ orderNumber: `${buyer}’s`, status: UNPAID, orderItemDtos: [{}] });
  const orders: Partial<OrderRepository> = {
    loadOrderPage: async () =>
      ({ records: [MallOrderSummaryDto.fromJson(order())], current: 1, pages: 1 }) as never,
    loadOrderDetail: async () => MallOrderDetailDto.fromJson(order()),
  };
  const { container, signIn } = openTestAccount(anna, [
    override(orderRepositoryProvider, () => orders as OrderRepository),
  ]);
  const list = mallOrderListControllerProvider({ tab: 'all', keyword: '' });
  const detail = mallOrderDetailProvider('1');
  for (const shown of [list, detail]) container.listen<unknown>(shown, () => {});
  await clock.pass(100);
  // Set before signing in, as the change of account starts a new reading, which must find ben's
  // orders.
  buyer = 'ben';
  signIn({ ...anna, id: 'ben' });
  await clock.pass(100);
  expect([container.read(list).items, container.read(detail).data]).toMatchObject([
    [{ orderNumber: 'ben’s' }],
    { orderNumber: 'ben’s' },
  ]);
});
