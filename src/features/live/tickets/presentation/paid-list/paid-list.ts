import { Page } from '@/core/network/page';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { buyerItem } from '../../domain/ticket-person';
import { emptyList, type PeopleList, PeoplePages } from '../people/people-pages';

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

export interface PaidListState {
  /** Null until they are known: nobody has earned 0 because a call has failed. */
  readonly totals: PaidListTotals | null;
  readonly buyers: PeopleList;
}

/** Who has paid for the running broadcast, and how much they have paid together. */
export class PaidList extends Controller<PaidListState> {
  private pages!: PeoplePages;

  constructor(private readonly asked: PaidListAsked) {
    super();
  }

  protected override build(): PaidListState {
    const { roomId } = this.asked;
    this.pages = new PeoplePages(this.ref, {
      name: `本场付费列表 roomId=${roomId}`,
      read: (page) => this.readPage(page),
      tell: (buyers) => this.update((state) => ({ ...state, buyers })),
    });
    return { totals: null, buyers: emptyList };
  }

  protected override start(): void {
    void this.refresh();
  }

  refresh = (): Promise<void> => this.pages.refresh();
  loadMore = (): Promise<void> => this.pages.loadMore();

  /** The totals come with the first page: either both are shown, or neither. */
  private async readPage(current: number) {
    const { roomId, isMonthly } = this.asked;
    const tickets = this.ref.handle(liveTicketRepositoryProvider);
    const read = isMonthly ? tickets.listSessionMonthlyPaidUsers : tickets.listSessionTicketPaidUsers;
    const totals = current === 1 ? await this.readTotals() : this.state.totals;
    const page = await read({ roomId, current });
    this.update((state) => ({ ...state, totals }));
    return Page.convert(page, buyerItem);
  }

  private async readTotals(): Promise<PaidListTotals> {
    const { roomId, isMonthly } = this.asked;
    const tickets = this.ref.handle(liveTicketRepositoryProvider);
    if (isMonthly) {
      const { monthlyBuyerCount, monthlyRevenue } = await tickets.getSessionMonthlyStatistics({ roomId });
      return { buyerCount: monthlyBuyerCount, revenue: monthlyRevenue };
    }
    const { ticketBuyerCount, ticketRevenue } = await tickets.getSessionTicketStatistics({ roomId });
    return { buyerCount: ticketBuyerCount, revenue: ticketRevenue };
  }
}

export const paidListProvider = provideControllerFamily(
  'paidList',
  (asked: PaidListAsked) => new PaidList(asked),
);
