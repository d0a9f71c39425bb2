import { Page } from '@/core/network/page';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { buyerItem } from '../../domain/ticket-person';
import { PeopleList } from '../people/people-list';

interface PaidListAsked {
  readonly roomId: string;
  /** Who bought a monthly pass in this broadcast, in place of those who bought a ticket for it. */
  readonly isMonthly: boolean;
}

export interface PaidListTotals {
  readonly buyerCount: number;
  /** In diamonds. */
  readonly revenue: number;
}

/** What all buyers have paid together. Null until it is known: nobody has earned 0 because a call has failed. */
class Totals extends Controller<PaidListTotals | null> {
  protected override build(): PaidListTotals | null {
    return null;
  }

  know(totals: PaidListTotals): void {
    this.state = totals;
  }
}

export const paidListTotalsProvider = provideControllerFamily(
  'paidListTotals',
  (_asked: PaidListAsked) => new Totals(),
  { of: 'account' },
);

/** Who has paid for the running broadcast. */
export class PaidList extends PeopleList {
  protected override readonly failure = '加载本场付费列表失败';

  constructor(private readonly asked: PaidListAsked) {
    super();
  }

  /** The totals come with the first page: either both are shown, or neither. */
  protected override async read(current: number) {
    const { roomId, isMonthly } = this.asked;
    const { tickets } = this;
    const totals = this.ref.handle(paidListTotalsProvider(this.asked));
    const read = isMonthly ? tickets.listSessionMonthlyPaidUsers : tickets.listSessionTicketPaidUsers;
    const known = current === 1 ? await this.readTotals() : null;
    const page = await read({ roomId, current });
    if (known && this.ref.isCurrent) totals.know(known);
    return Page.convert(page, buyerItem);
  }

  private async readTotals(): Promise<PaidListTotals> {
    const { roomId, isMonthly } = this.asked;
    if (isMonthly) {
      const { monthlyBuyerCount, monthlyRevenue } = await this.tickets.getSessionMonthlyStatistics({
        roomId,
      });
      return { buyerCount: monthlyBuyerCount, revenue: monthlyRevenue };
    }
    const { ticketBuyerCount, ticketRevenue } = await this.tickets.getSessionTicketStatistics({ roomId });
    return { buyerCount: ticketBuyerCount, revenue: ticketRevenue };
  }

  private get tickets() {
    return this.ref.handle(liveTicketRepositoryProvider);
  }
}

export const paidListProvider = provideControllerFamily(
  'paidList',
  (asked: PaidListAsked) => new PaidList(asked),
  { of: 'account' },
);
