import { clock } from '@/core/async/clock';
import type { MallProdBrowseLogItemDto } from '@/core/network/api/mall/mall-browse-log-api';
import { type ListPage, PagedList, type PagedListState } from '@/core/state/paged-list';
import { Controller, provide, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import {
  type FootprintSnapshot,
  readFootprintSnapshot,
  writeFootprintSnapshot,
} from '../../data/footprint-snapshot';
import { goodsRepositoryProvider } from '../../data/goods-repository';

type Footprint = MallProdBrowseLogItemDto;

interface FootprintFacts {
  /** As many as the service has, loaded or not. */
  readonly total: number;
  /** Products that were found to be gone. */
  readonly offShelf: ReadonlySet<string>;
}

/** What is known of the footprints beside the list itself. */
class MallFootprintFacts extends Controller<FootprintFacts> {
  protected override build(): FootprintFacts {
    this.ref.watch(currentUserIdProvider);
    return { total: 0, offShelf: new Set() };
  }

  restore({ total, offShelfProdIds }: FootprintSnapshot): void {
    this.state = { total, offShelf: new Set(offShelfProdIds) };
  }

  count(total: number): void {
    this.update((now) => ({ ...now, total }));
  }

  markOffShelf(prodId: string, isGone: boolean): void {
    if (this.state.offShelf.has(prodId) === isGone) return;
    const offShelf = new Set(this.state.offShelf);
    if (isGone) offShelf.add(prodId);
    else offShelf.delete(prodId);
    this.update((now) => ({ ...now, offShelf }));
  }
}

export const mallFootprintFactsProvider = provideController(
  'mallFootprintFactsProvider',
  () => new MallFootprintFacts(),
);

/** The products that the user has looked at, the last one first: what the device remembers, then what the service says. */
class MallFootprintsController extends PagedList<Footprint> {
  protected override readonly failure = '足迹加载失败';
  protected override keyOf = ({ prodBrowseLogId }: Footprint) => prodBrowseLogId;
  private userId: string | null = null;

  protected override build(): PagedListState<Footprint> {
    this.userId = this.ref.watch(currentUserIdProvider);
    this.ref.handle(mallFootprintFactsProvider);
    return super.build();
  }

  protected override async *watchFirstPage(): AsyncIterable<ListPage<Footprint>> {
    const { userId } = this;
    if (userId === null) return yield { items: [], hasMore: false };
    const storage = this.ref.container.read(storageServiceProvider);
    const stored = this.state.items.length === 0 ? readFootprintSnapshot(storage, userId) : null;
    if (stored) {
      this.facts.restore(stored);
      yield { items: stored.items, hasMore: false };
    }
    yield await this.readPage(1);
  }

  protected override async readPage(page: number): Promise<ListPage<Footprint>> {
    const answer = await this.ref.container.read(goodsRepositoryProvider).loadProductBrowseLogs(page);
    this.facts.count(answer.total);
    return { items: answer.records, hasMore: answer.current < answer.pages };
  }

  private get facts(): MallFootprintFacts {
    return this.ref.container.handle(mallFootprintFactsProvider);
  }
}

export const mallFootprintsControllerProvider = provideController(
  'mallFootprintsControllerProvider',
  () => new MallFootprintsController(),
);

/** The whole list is written each time, so it waits for further pages. */
const WRITE_AFTER_MS = 2000;

/** Keeps on the device what is shown, for as long as somebody holds it and once more at the end. */
export const keptFootprintsProvider = provide('keptFootprintsProvider', (ref) => {
  const userId = ref.watch(currentUserIdProvider);
  const { container } = ref;
  let cancel: (() => void) | null = null;
  const write = () => {
    cancel?.();
    cancel = null;
    const list = container.peek(mallFootprintsControllerProvider);
    const facts = container.peek(mallFootprintFactsProvider);
    if (!userId || list?.status !== 'ready' || !facts) return;
    writeFootprintSnapshot(container.read(storageServiceProvider), userId, {
      total: facts.total,
      items: list.items,
      offShelfProdIds: [...facts.offShelf],
    });
  };
  const writeLater = () => {
    cancel?.();
    cancel = clock.after(WRITE_AFTER_MS, write);
  };
  ref.listen(mallFootprintsControllerProvider, writeLater);
  ref.listen(mallFootprintFactsProvider, writeLater);
  // Cleaned up last to first, so the two still stand then.
  ref.onDispose(() => cancel && write());
});
