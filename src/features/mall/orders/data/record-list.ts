import { Log } from '@/core/log/log';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { PagedList, type PagedListState } from '@/core/state/paged-list';

/**
 * A list of records that other screens show and change, too. What is read of a single one there comes in here, so that
 * nobody has to read the whole list again.
 */
export abstract class RecordList<T> extends PagedList<T> {
  /** What is shown may be wrong, and the service couldn't be asked. */
  private isOutdated = false;

  protected abstract keyOf(record: T): string;

  protected override build(): PagedListState<T> {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (this.isOutdated) void this.readAnew();
    });
    return super.build();
  }

  /** A record that has come since moves all others on, so that the last ones come again. */
  protected override join(shown: readonly T[], next: readonly T[]): readonly T[] {
    const known = new Set(shown.map(this.keyOf));
    return [...shown, ...next.filter((record) => !known.has(this.keyOf(record)))];
  }

  /** After something that may have happened or not. Without a line it waits for one. */
  async readAnew(): Promise<void> {
    this.isOutdated = !(await this.load());
  }

  /** Puts on top what has come since. All others stay, however far somebody has scrolled. */
  async readNewest(): Promise<void> {
    if (this.state.status !== 'ready') return;
    try {
      const { items } = await this.readPage(1);
      const newest = new Set(items.map(this.keyOf));
      this.changeItems((shown) => [...items, ...shown.filter((record) => !newest.has(this.keyOf(record)))]);
    } catch (error) {
      Log.w(this.failure, error);
      this.isOutdated = true;
    }
  }
}
