import { Generations } from '../async/generations';
import { Log } from '../log/log';
import { NetworkException } from '../network/network-exception';
import { networkReachabilityRecoveryProvider } from '../network/reachability/network-reachability-recovery';
import { Controller } from './provider';

export interface ListPage<T> {
  readonly items: readonly T[];
  readonly hasMore: boolean;
  /** How many have left it since it was asked for. */
  readonly left?: number;
}

interface NumberedPage<T> extends ListPage<T> {
  readonly page: number;
}

/** For endpoints that count all that there is. */
export const listPage = <T>(page: {
  readonly records: readonly T[];
  readonly total: number;
  readonly size: number;
  readonly current: number;
}): ListPage<T> => ({ items: page.records, hasMore: page.size > 0 && page.current * page.size < page.total });

export interface PagedListState<T> {
  /** `failed`: there is nothing to show, since nothing could be had. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: readonly T[];
  /** The last page that was read. */
  readonly page: number;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
}

/** How the first page is watched. */
export interface Watching {
  /** Asks the service although the last answer is fresh. */
  readonly forceRefresh?: boolean;
  /** Also told when there was an old answer to show. */
  readonly onError?: (error: unknown) => void;
}

/** So many pages in a row may have nothing to show. */
const MOST_EMPTY = 10;

const unread = { status: 'loading', items: [], page: 0, hasMore: false, isLoadingMore: false } as const;

/** Nothing is wrong, there just isn't anything. */
export const isEmptyList = ({ status, items }: PagedListState<unknown>) =>
  status === 'ready' && items.length === 0;

/**
 * A list that comes page by page: where the device has some of it, that comes first, then what the service says, and further
 * pages as they are asked for. What is shown stays until something newer is there; of several readings the last one counts.
 *
 *     class Bills extends PagedList<Bill> {
 *       protected override readonly failure = '账单加载失败';
 *       protected override readPage = async (current: number) => listPage(await this.repository.getBills({ current }));
 *     }
 */
export abstract class PagedList<T> extends Controller<PagedListState<T>> {
  private readonly readings = new Generations();
  private reading = this.readings.next();
  private isReadingFirstPage = false;
  /** The list's end was reached while its first page was still being read. */
  private isMoreWanted = false;
  /** How many pages all that is shown fills: when something goes, what follows moves up into them. */
  private filled = 0;
  /** The keys of what has gone, of which the service may not know yet. */
  private readonly gone = new Set<string | null>();
  /** Whether the service couldn't be reached when the first page was last asked for. */
  isCutOff = false;

  /** What the log says when a page can't be had. */
  protected abstract readonly failure: string;
  protected abstract readPage(page: number): Promise<ListPage<T>>;

  /**
   * Where items can be told apart, each is shown once: whatever has come in since the last page was read moves all others
   * on, so that some come again with the next. An empty key tells nobody apart.
   */
  protected keyOf(_item: T): string | null {
    return null;
  }

  /** For a list of which the device keeps the first page. */
  protected async *watchFirstPage(_how: Watching): AsyncIterable<ListPage<T>> {
    yield await this.readPage(1);
  }

  /** Whether an answer without anything may take away what is shown while a newer one may still come. */
  protected readonly emptiesAtOnce: boolean = true;

  protected override build(): PagedListState<T> {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.state.status === 'failed') void this.load();
    });
    return unread;
  }

  protected override start(): void {
    void this.load();
  }

  /** Reads the first page anew. Answers false when the service couldn't be asked, whatever is shown then. */
  async load(forceRefresh = false): Promise<boolean> {
    const reading = this.readings.next();
    const isWanted = () => reading.isCurrent && this.ref.isCurrent;
    this.reading = reading;
    this.isReadingFirstPage = true;
    this.isMoreWanted = false;
    this.gone.clear();
    const keepsItems = !this.emptiesAtOnce && this.state.items.length > 0;
    this.patch({ status: this.state.status === 'ready' ? 'ready' : 'loading', isLoadingMore: false });
    let hasAnswered = true;
    this.isCutOff = false;
    let last: NumberedPage<T> | null = null;
    let hasShown = false;
    const onError = (error: unknown) => {
      hasAnswered = false;
      this.isCutOff = error instanceof NetworkException;
    };
    try {
      for await (const first of this.watchFirstPage({ forceRefresh, onError })) {
        if (!isWanted()) return true;
        const page = await this.readOn({ ...first, page: 1 });
        if (!isWanted()) return true;
        last = page;
        if (keepsItems && page.items.length === 0) continue;
        this.show(page);
        hasShown = true;
      }
      if (isWanted() && last && !hasShown) this.show(last);
    } catch (error) {
      onError(error);
      if (isWanted()) {
        Log.w(this.failure, error);
        if (this.state.status === 'loading') this.patch({ status: 'failed' });
      }
    }
    if (isWanted()) {
      this.isReadingFirstPage = false;
      if (this.isMoreWanted) void this.loadMore();
    }
    return hasAnswered;
  }

  /** What fails is told by the repository; the next scroll tries again. */
  async loadMore(): Promise<void> {
    const { status, hasMore, isLoadingMore } = this.state;
    this.isMoreWanted = this.isReadingFirstPage;
    if (status !== 'ready' || !hasMore || isLoadingMore || this.isReadingFirstPage) return;
    const { reading } = this;
    const isWanted = () => reading.isCurrent && this.ref.isCurrent;
    this.patch({ isLoadingMore: true });
    try {
      // Of a page into which something has moved up most is shown already: the next one comes with it.
      for (let isPartlyShown = true; isPartlyShown && this.state.hasMore; ) {
        const { filled } = this;
        const page = Math.floor(filled) + 1;
        const next = await this.readOn({ ...(await this.readPage(page)), page }, this.state.items);
        if (!isWanted()) return;
        // What goes meanwhile may have others move up past the page that was asked for.
        if (this.filled < filled) continue;
        this.show(next, this.join(this.state.items, next.items));
        isPartlyShown = !Number.isInteger(filled);
      }
    } catch (error) {
      Log.w(this.failure, error);
    } finally {
      if (isWanted()) this.patch({ isLoadingMore: false });
    }
  }

  /** What the app leaves out, or shows already, may be all that a page has: nobody could scroll on from there. */
  private async readOn(read: NumberedPage<T>, shown: readonly T[] = []): Promise<NumberedPage<T>> {
    let page = read;
    const isEmpty = () => this.newAmong(page.items, shown).length === 0;
    for (let empty = 1; isEmpty() && page.hasMore && empty < MOST_EMPTY; empty++) {
      const next = page.left ? page.page : page.page + 1;
      page = { ...(await this.readPage(next)), page: next };
    }
    return page;
  }

  /** What is shown with a further page. For items that go on in it, as a month does. */
  protected join(shown: readonly T[], next: readonly T[]): readonly T[] {
    return [...shown, ...this.newAmong(next, shown)];
  }

  private newAmong(next: readonly T[], shown: readonly T[]): readonly T[] {
    const known = new Set(shown.map((item) => this.keyOf(item)).filter(Boolean));
    return next.filter((item) => !known.has(this.keyOf(item)) && !this.gone.has(this.keyOf(item)));
  }

  /** For what happens to single items while the list is shown. When the last of them goes, those that there still are come. */
  protected changeItems(change: (items: readonly T[]) => readonly T[]): void {
    const { items: shown, hasMore } = this.state;
    const items = change(shown);
    const isCutShort = shown.length > 0 && items.length === 0 && hasMore;
    // Nothing that comes again may be shown twice.
    if (items.length < shown.length && shown.every((item) => this.keyOf(item))) {
      this.filled *= items.length / shown.length;
      for (const item of this.newAmong(shown, items)) this.gone.add(this.keyOf(item));
    }
    this.patch({ items, ...(isCutShort && { status: 'loading' }) });
    if (isCutShort) void this.load(true);
  }

  private show(last: NumberedPage<T>, items = last.items): void {
    const { page, hasMore, left = 0 } = last;
    this.filled = page - (left && left / (left + last.items.length));
    this.patch({ status: 'ready', items, page, hasMore });
  }
}
