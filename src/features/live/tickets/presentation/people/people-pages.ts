import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import type { Page } from '@/core/network/page';
import type { Ref } from '@/core/state/provider';
import { hasFurther, type LiveStreamingPaidSettingsUserItem, withFurther } from '../../domain/ticket-person';

export interface PeopleList {
  readonly people: readonly LiveStreamingPaidSettingsUserItem[];
  /** The first page is on its way, maybe to take the place of what is there. */
  readonly isLoading: boolean;
  readonly hasMore: boolean;
  /** The first page couldn't be had. */
  readonly hasFailed: boolean;
}

export const emptyList: PeopleList = { people: [], isLoading: true, hasMore: false, hasFailed: false };

export interface PeopleSource {
  /** For the log. */
  readonly name: string;
  readonly read: (page: number) => Promise<Page<LiveStreamingPaidSettingsUserItem>>;
  /** Told the list whenever it has changed. */
  readonly tell: (list: PeopleList) => void;
}

/** A list of people that comes page by page. Of several requests, the answer to the last one counts. */
export class PeoplePages {
  private readonly requests = new Generations();
  private list = emptyList;
  private page = 0;
  private isLoadingMore = false;

  constructor(
    ref: Ref,
    private readonly source: PeopleSource,
  ) {
    ref.onDispose(() => this.requests.end());
  }

  /** From the first page on. What is there stays until the answer has come. Never fails. */
  async refresh(): Promise<void> {
    this.isLoadingMore = false;
    this.change({ isLoading: true, hasFailed: false });
    await this.load(1);
  }

  async loadMore(): Promise<void> {
    if (this.list.isLoading || this.isLoadingMore || !this.list.hasMore) return;
    this.isLoadingMore = true;
    await this.load(this.page + 1);
  }

  keepOnly(isKept: (person: LiveStreamingPaidSettingsUserItem) => boolean): void {
    this.change({ people: this.list.people.filter(isKept) });
  }

  private async load(page: number): Promise<void> {
    const request = this.requests.next();
    const { name, read } = this.source;
    try {
      const reply = await read(page);
      if (!request.isCurrent) return;
      const found = reply.records.filter(({ isGranted }) => !isGranted);
      this.page = page;
      this.isLoadingMore = false;
      this.change({
        people: withFurther(page === 1 ? [] : this.list.people, found),
        hasMore: hasFurther(reply, page),
        isLoading: false,
      });
    } catch (error) {
      Log.e(`[PaidSettings] 加载${name}失败`, error);
      if (!request.isCurrent) return;
      this.isLoadingMore = false;
      this.change({ isLoading: false, hasFailed: page === 1 });
      return;
    }
    // A page of people who are in already shows nothing that could be scrolled.
    if (this.list.people.length === 0) await this.loadMore();
  }

  private change(part: Partial<PeopleList>): void {
    this.list = { ...this.list, ...part };
    this.source.tell(this.list);
  }
}
