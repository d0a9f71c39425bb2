/**
 * Has films on the device before they play: that of the gift that the viewer has chosen, and the next one of the queue. One
 * at a time, only while the app is in front, and after a failure not again for half a minute.
 */
import { clock } from '@/core/async/clock';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { provide, type Ref } from '@/core/state/provider';
import { sessionRoleOf } from '../../../room/domain/room-facts';
import { roomProvider } from '../../../room/state/room';
import { type GiftFilmCache, type GiftFilmRequest, giftFilmCacheProvider } from '../../data/gift-film-cache';
import { fullscreenEffectForQuantity, type Gift } from '../../domain/gift';
import { giftFilmsProvider } from '../play/gift-films';
import { filmRequestOf } from './film-request';

const RETRY_MS = 30_000;

export class GiftFilmPreload {
  private selected: Gift | null = null;
  private isLoading = false;
  /** When each was last asked for, and whether it came. */
  private readonly tried = new Map<string, { readonly at: number; readonly hasCome: boolean }>();
  private readonly cache: GiftFilmCache;

  constructor(private readonly ref: Ref) {
    this.cache = ref.handle(giftFilmCacheProvider);
    const sync = () => void this.sync();
    ref.listen(giftFilmsProvider, sync);
    ref.listen(inForegroundProvider, sync);
  }

  selectGift(gift: Gift | null): void {
    if (gift === this.selected) return;
    this.selected = gift;
    void this.sync();
  }

  private async sync(): Promise<void> {
    const wanted = this.wanted();
    const next = wanted.find(({ url }) => this.isDue(url));
    if (this.isLoading || !next) return;
    this.isLoading = true;
    const film = await this.cache.open(next);
    film?.release();
    this.isLoading = false;
    // Of what nobody wants any more only a failure has to be known, for a while: otherwise the device is asked again.
    for (const [url, { hasCome }] of this.tried)
      if (!wanted.some((one) => one.url === url) && (hasCome || this.isDue(url))) this.tried.delete(url);
    this.tried.set(next.url, { at: clock.now(), hasCome: film !== null });
    if (this.ref.isCurrent) await this.sync();
  }

  private wanted(): readonly GiftFilmRequest[] {
    const { container } = this.ref;
    const isResting =
      !container.read(inForegroundProvider) || sessionRoleOf(container.read(roomProvider)) === 'idle';
    if (isResting) return [];
    const effects = [
      this.selected && fullscreenEffectForQuantity(this.selected, 1),
      container.read(giftFilmsProvider).fullscreenQueue.first?.effect,
    ];
    return effects.map((effect) => effect && filmRequestOf(effect)).filter((request) => request != null);
  }

  private isDue(url: string): boolean {
    const before = this.tried.get(url);
    return !before || (!before.hasCome && clock.now() - before.at >= RETRY_MS);
  }
}

export const giftFilmPreloadProvider = provide('giftFilmPreload', (ref) => new GiftFilmPreload(ref), {
  keep: 'visit',
});
