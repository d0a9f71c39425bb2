import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import { AsyncValue } from '@/core/state/async-value';
import { AsyncController, provide, provideController } from '@/core/state/provider';
import { currentVisitProvider } from '../../../room/visit/current-visit';
import { giftRepositoryProvider } from '../../data/gift-repository';
import type { Gift } from '../../domain/gift';
import { emptyCatalog, type GiftCatalog } from '../../domain/gift-catalog';

export class LiveGiftCatalog extends AsyncController<GiftCatalog> {
  private readonly fetches = new SingleFlight();
  private readonly repository = this.ref.handle(giftRepositoryProvider);
  /** The room's, which is its anchor. */
  private anchorId: string | null = null;

  /** The copy on the device is good enough; the sheet brings it up to date when it closes. */
  protected override async load(): Promise<GiftCatalog> {
    this.anchorId = this.ref.container.read(currentVisitProvider)?.roomId ?? null;
    if (!this.anchorId) return emptyCatalog;
    const copy = await this.repository.readLocalGiftCatalog(this.anchorId);
    return copy && copy.gifts.length > 0 ? copy : this.fetch();
  }

  /** What is shown stays as it is when that fails. */
  async refreshSilently(): Promise<void> {
    try {
      this.state = AsyncValue.data(await this.fetch(true));
    } catch (error) {
      Log.e(`[LiveGiftCatalog] 静默刷新失败 anchorId=${this.anchorId}`, error);
    }
  }

  /** For who asks again after a failure. */
  async forceRefresh(): Promise<void> {
    this.state = AsyncValue.loading();
    try {
      this.state = AsyncValue.data(await this.fetch());
    } catch (error) {
      this.state = AsyncValue.error(error);
    }
  }

  private fetch(quiet = false): Promise<GiftCatalog> {
    const { anchorId } = this;
    if (!anchorId) return Promise.resolve(emptyCatalog);
    return this.fetches.run('catalogue', () => this.repository.getGiftCatalog(anchorId, { quiet }));
  }
}

/** What can be given in the visited room. */
export const liveGiftCatalogProvider = provideController('liveGiftCatalog', () => new LiveGiftCatalog(), {
  keep: 'visit',
});

/** Its gifts by id. */
export const liveGiftCatalogLookupProvider = provide<ReadonlyMap<string, Gift>>(
  'liveGiftCatalogLookup',
  (ref) => {
    const catalogue = ref.watch(liveGiftCatalogProvider, ({ data }) => data);
    return new Map(catalogue?.gifts.map((gift) => [gift.id, gift]));
  },
  { keep: 'visit' },
);
