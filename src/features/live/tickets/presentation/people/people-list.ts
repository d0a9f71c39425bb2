import type { Page } from '@/core/network/page';
import { type ListPage, PagedList } from '@/core/state/paged-list';
import { hasFurther, keyOf, type LiveStreamingPaidSettingsUserItem } from '../../domain/ticket-person';

/** People who have paid, or who come in for nothing, or who could. */
export abstract class PeopleList extends PagedList<LiveStreamingPaidSettingsUserItem> {
  /** What names hold; whoever changes it loads the list anew. */
  query = '';

  /** For a list that is loaded anew in a moment: nobody is told before that there is nobody. */
  lookFor(query: string): void {
    this.query = query;
    this.patch({ status: 'loading' });
  }

  protected abstract read(page: number): Promise<Page<LiveStreamingPaidSettingsUserItem>>;

  protected override async readPage(page: number): Promise<ListPage<LiveStreamingPaidSettingsUserItem>> {
    const reply = await this.read(page);
    return { items: reply.records.filter(({ isGranted }) => !isGranted), hasMore: hasFurther(reply, page) };
  }

  protected override keyOf = keyOf;

  keepOnly(isKept: (person: LiveStreamingPaidSettingsUserItem) => boolean): void {
    this.changeItems((people) => people.filter(isKept));
  }
}
