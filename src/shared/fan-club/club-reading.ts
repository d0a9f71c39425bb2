import { freshReadings } from '@/core/async/fresh-readings';
import { Log } from '@/core/log/log';
import { AsyncValue } from '@/core/state/async-value';
import { Controller } from '@/core/state/provider';
import { currentUserIdProvider } from '../account/current-user-id';

/** So long what was read of a club stays for who opens its sheet again. */
export const CLUB_GRACE_MS = 30_000;

/**
 * What the service says of one anchor's club, read again whenever something may have changed. Messages may be ahead of it: an
 * answer that was on its way when one came is asked for anew.
 */
export abstract class ClubReading<T> extends Controller<AsyncValue<T>> {
  private news = 0;
  private readonly readings = freshReadings(() => this.read());

  constructor(protected readonly anchorId: string) {
    super();
  }

  /** `silent` from the second time on: the user has something to look at and needn't hear of a failure. */
  protected abstract ask(how: { readonly silent: boolean }): Promise<T>;

  protected override build(): AsyncValue<T> {
    // Another user begins with nothing.
    this.ref.watch(currentUserIdProvider);
    return AsyncValue.loading();
  }

  protected override start(): void {
    void this.readings();
  }

  /** What is shown stays until there is an answer. Never fails. */
  refreshSilently(): Promise<void> {
    return this.readings();
  }

  /** Something that a message has told. Does nothing while there is nothing to change. */
  protected hear(change: (data: NonNullable<T>) => NonNullable<T>): void {
    this.news++;
    this.update((now) => (now.data ? AsyncValue.data(change(now.data)) : now));
  }

  private async read(): Promise<void> {
    const silent = this.state.status !== 'loading';
    // Whoever looks at a failure sees that it is tried again.
    this.update((now) => (now.status === 'error' ? AsyncValue.loading() : now));
    try {
      while (this.ref.isCurrent) {
        const { news } = this;
        const data = await this.ask({ silent });
        if (news !== this.news) continue;
        this.state = AsyncValue.data(data);
        return;
      }
    } catch (error) {
      Log.w(`[${this.constructor.name}] anchorId=${this.anchorId}`, error);
      this.update((now) => (now.status === 'loading' ? AsyncValue.error(error) : now));
    }
  }
}
