import type { Page } from '@/core/network/page';
import { type ListPage, PagedList } from '@/core/state/paged-list';
import { hasFurther, type LiveStreamingPaidSettingsUserItem, withFurther } from '../../domain/ticket-person';

/** People who have paid, or who come in for nothing, or who could. */
export abstract class PeopleList extends PagedList<LiveStreamingPaidSettingsUserItem> {
  /** What names hold; whoever changes it loads the list anew. */
  query = '';

  protected abstract read(page: number): Promise<Page<LiveStreamingPaidSettingsUserItem>>;

  protected override async readPage(page: number): Promise<ListPage<LiveStreamingPaidSettingsUserItem>> {
    const reply = await this.read(page);
    return { items: reply.records.filter(({ isGranted }) => !isGranted), hasMore: hasFurther(reply, page) };
  }

  protected override join = withFurther;

  override async load(forceRefresh?: boolean): Promise<boolean> {
    const hasAnswered = await super.load(forceRefresh);
    // A page of people who are in already shows nothing that could be scrolled.
    for (let page = 0; this.isEmptySoFar && page < this.state.page; ) {
      page = this.state.page;
      await this.loadMore();
    }
    return hasAnswered;
  }

  keepOnly(isKept: (person: LiveStreamingPaidSettingsUserItem) => boolean): void {
    this.changeItems((people) => people.filter(isKept));
  }

  private get isEmptySoFar(): boolean {
    return this.ref.isCurrent && this.state.items.length === 0 && this.state.hasMore;
  }
}
