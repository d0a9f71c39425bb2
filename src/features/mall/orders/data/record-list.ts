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
  private pageSize = 1;
  /** How many records have left what was shown, so that all that followed have moved up to pages which were read before. */
  private left = 0;
  /** How many of them the last page knew of, and the last one that is shown. */
  private known = 0;
  private madeUpFor = 0;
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
      for (;;) {
        if (page > 1) await this.acts;
        const { left } = this;
        const since = this.missed.length;
        const first = Math.max(1, page - Math.ceil((left - this.madeUpFor) / this.pageSize));
        const numbers = Array.from({ length: page - first + 1 }, (_, at) => first + at);
        const pages = await Promise.all(numbers.map((number) => this.askForPage(number)));
        if (page > 1) await this.acts;
        const read = pages.flatMap(({ items }) => items);
        const items = this.missed.slice(since).reduce<readonly T[]>((all, change) => change(all), read);
        this.pageSize = Math.max(this.pageSize, pages[0]?.items.length ?? 0);
        this.left += read.length - items.length;
        // Nobody knows whether the page was written before a record left or after it.
        if (page > 1 && this.left > left) continue;
        this.known = left;
        return { items, hasMore: pages.at(-1)?.hasMore ?? false };
      }
    } finally {
      if (--this.pagesUnderWay === 0) this.missed = [];
    }
  };

  protected get isReading(): boolean {
    return this.pagesUnderWay > 0;
  }

  protected override changeItems(change: Change<T>): void {
    if (this.pagesUnderWay > 0) this.missed.push(change);
    const before = this.state.items.length;
    super.changeItems(change);
    this.left += Math.max(0, before - this.state.items.length);
  }

  protected override build(): PagedListState<T> {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.isOutdated && this.state.status === 'ready') void this.load();
    });
    return super.build();
  }

  protected override join(shown: readonly T[], next: readonly T[]): readonly T[] {
    this.madeUpFor = this.known;
    return super.join(shown, next);
  }

  override async load(forceRefresh = false): Promise<boolean> {
    const load = ++this.loads;
    const hasAnswered = await super.load(forceRefresh);
    if (load !== this.loads) return hasAnswered;
    if (hasAnswered) this.madeUpFor = this.known;
    this.isOutdated = !hasAnswered;
    return hasAnswered;
  }
}
