import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { type ListPage, PagedList, type PagedListState } from '@/core/state/paged-list';

type Change<T> = (items: readonly T[]) => readonly T[];

/**
 * A list of records that other screens show and change, too. What is read of a single one there comes in here, so that
 * nobody has to read the whole list again.
 */
export abstract class RecordList<T> extends PagedList<T> {
  /** What is shown may be wrong, and the service couldn't be asked. */
  private isOutdated = false;
  private loads = 0;
  private pagesUnderWay = 0;
  /** What came in while pages were under way, which may have been written before it. */
  private missed: Change<T>[] = [];
  private acts: Promise<unknown> = Promise.resolve();

  protected abstract override keyOf(record: T): string;
  protected abstract askForPage(page: number): Promise<ListPage<T>>;

  /** No further page is shown before an act that may take a record away has ended. */
  waitFor(act: Promise<unknown>): void {
    this.acts = Promise.allSettled([this.acts, act]);
  }

  protected override readPage = async (page: number): Promise<ListPage<T>> => {
    this.pagesUnderWay++;
    try {
      if (page > 1) await this.acts;
      const since = this.missed.length;
      const { items: read, hasMore } = await this.askForPage(page);
      if (page > 1) await this.acts;
      const items = this.missed.slice(since).reduce((all, change) => change(all), read);
      return { items, hasMore, left: read.length - items.length };
    } finally {
      if (--this.pagesUnderWay === 0) this.missed = [];
    }
  };

  protected get isReading(): boolean {
    return this.pagesUnderWay > 0;
  }

  protected override changeItems(change: Change<T>): void {
    if (this.pagesUnderWay > 0) this.missed.push(change);
    super.changeItems(change);
  }

  protected override build(): PagedListState<T> {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.isOutdated && this.state.status === 'ready') void this.load();
    });
    return super.build();
  }

  override async load(forceRefresh = false): Promise<boolean> {
    const load = ++this.loads;
    const hasAnswered = await super.load(forceRefresh);
    if (load !== this.loads) return hasAnswered;
    this.isOutdated = !hasAnswered;
    return hasAnswered;
  }
}
