import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller } from '@/core/state/provider';
import type { Watching } from '../data/home-repository';

export interface HomeFeedPage<T> {
  readonly items: readonly T[];
  /** Counted from 1. */
  readonly current: number;
  readonly pages: number;
}

export interface HomeFeedState<T> {
  /** `failed`: there is nothing to show, since nothing could be had. */
  readonly status: 'loading' | 'failed' | 'ready';
  readonly items: readonly T[];
  /** The last page that was read. */
  readonly page: number;
  readonly hasMore: boolean;
  readonly isLoadingMore: boolean;
}

const unread = { status: 'loading', items: [], page: 0, hasMore: false, isLoadingMore: false } as const;

/** Nothing is wrong, there just isn't anything. */
export const isEmptyFeed = ({ status, items }: HomeFeedState<unknown>) =>
  status === 'ready' && items.length === 0;

/**
 * A list of the home page: what the device has of it comes first, then what the service says, and further pages as they
 * are asked for. What is shown stays until something newer is there.
 */
export abstract class HomeFeed<T> extends Controller<HomeFeedState<T>> {
  private readonly readings = new Generations();
  private reading = this.readings.next();
  private isReadingFirstPage = false;
  /** The list's end was reached while its first page was still being read. */
  private isMoreWanted = false;

  /** What the log says when the first page, or a further one, can't be had. */
  protected abstract readonly failure: string;
  protected readonly furtherFailure: string = '';
  protected abstract watchFirstPage(how: Watching): AsyncIterable<HomeFeedPage<T>>;
  protected readPage(_page: number): Promise<HomeFeedPage<T>> {
    return Promise.reject(new Error('This list has a single page'));
  }

  /** Whether an answer without anything may take away what is shown while a newer one may still come. */
  protected readonly emptiesAtOnce: boolean = true;

  protected override build(): HomeFeedState<T> {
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
    const keepsItems = !this.emptiesAtOnce && this.state.items.length > 0;
    this.change({ status: this.state.status === 'ready' ? 'ready' : 'loading', isLoadingMore: false });
    let hasAnswered = true;
    let last: HomeFeedPage<T> | null = null;
    let hasShown = false;
    const onError = () => {
      hasAnswered = false;
    };
    try {
      for await (const page of this.watchFirstPage({ forceRefresh, onError })) {
        if (!isWanted()) return true;
        last = page;
        if (keepsItems && page.items.length === 0) continue;
        this.show(page);
        hasShown = true;
      }
      if (isWanted() && last && !hasShown) this.show(last);
    } catch (error) {
      hasAnswered = false;
      if (isWanted()) {
        Log.w(this.failure, error);
        if (this.state.status === 'loading') this.change({ status: 'failed' });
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
    const { status, hasMore, isLoadingMore, page } = this.state;
    this.isMoreWanted = this.isReadingFirstPage;
    if (status !== 'ready' || !hasMore || isLoadingMore || this.isReadingFirstPage) return;
    const { reading } = this;
    const isWanted = () => reading.isCurrent && this.ref.isCurrent;
    this.change({ isLoadingMore: true });
    try {
      const { items, pages } = await this.readPage(page + 1);
      if (isWanted())
        this.change({ items: [...this.state.items, ...items], page: page + 1, hasMore: page + 1 < pages });
    } catch (error) {
      Log.w(this.furtherFailure, error);
    } finally {
      if (isWanted()) this.change({ isLoadingMore: false });
    }
  }

  private show({ items, current, pages }: HomeFeedPage<T>): void {
    this.change({ status: 'ready', items, page: current, hasMore: current < pages });
  }

  private change(part: Partial<HomeFeedState<T>>): void {
    this.update((now) => ({ ...now, ...part }));
  }
}
