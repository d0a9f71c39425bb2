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
  /** The service hasn't said yet what is shown. */
  private isOfDevice = false;

  /** To know what others give, the copy on the device is good enough. */
  protected override async load(): Promise<GiftCatalog> {
    this.anchorId = this.ref.container.read(currentVisitProvider)?.roomId ?? null;
    if (!this.anchorId) return emptyCatalog;
    const copy = await this.repository.readLocalGiftCatalog(this.anchorId);
    if (!copy?.gifts.length) return this.fetch();
    this.isOfDevice = true;
    return copy;
  }

  /** The viewer is going to give something, and pays what it costs today: a copy may be old, or somebody else's. */
  async prepareForSheet(): Promise<void> {
    const { status, data } = this.state;
    if (status === 'loading') return;
    // It may have failed, or been empty, when the room was entered.
    if (!data?.gifts.length) await this.forceRefresh();
    else if (this.isOfDevice) await this.refreshSilently();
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
    return this.fetches.run('catalogue', async () => {
      const catalogue = await this.repository.getGiftCatalog(anchorId, { quiet });
      this.isOfDevice = false;
      return catalogue;
    });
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
