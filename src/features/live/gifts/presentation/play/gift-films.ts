/**
 * The films that great gifts bring, one after the other over the whole room. One that doesn't begin, or never says that it
 * is over, is released by a watchdog, so that the next one always comes.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { onNextBroadcast } from '../../../room/state/next-broadcast';
import { fullscreenEffectForQuantity, type Gift } from '../../domain/gift';
import {
  type GiftFullscreenEffectPlay,
  GiftFullscreenEffectQueue,
} from '../../domain/gift-fullscreen-effect-queue';
import { giftDisplayProvider } from '../settings/gift-display-settings';

const LONGEST_LOAD_MS = 15_000;
const SHORTEST_WATCH_MS = 30_000;
const GRACE_MS = 300;
/** In a room where everybody gives, films come faster than they play. Beyond this only one's own are taken in. */
const MOST_WAITING = 100;

export interface GiftFilmsState {
  readonly activeFullscreenPlay: GiftFullscreenEffectPlay | null;
  readonly fullscreenQueue: GiftFullscreenEffectQueue;
}

const nothing: GiftFilmsState = {
  activeFullscreenPlay: null,
  fullscreenQueue: GiftFullscreenEffectQueue.empty,
};

export class GiftFilms extends Controller<GiftFilmsState> {
  private lastSerial = 0;
  private startedId: string | null = null;
  private cancelWatchdog: Cancel = () => {};
  private watchers = 0;

  protected override build(): GiftFilmsState {
    this.ref.onDispose(() => this.cancelWatchdog());
    return nothing;
  }

  protected override start(): void {
    onNextBroadcast(this.ref, () => this.clearFullscreenEffects());
    this.ref.listen(
      giftDisplayProvider,
      ({ disableEffects, disableSound }) => disableEffects && disableSound && this.clearFullscreenEffects(),
    );
  }

  /** Somebody sees the room until this is called back. What is given while nobody does isn't made up for later. */
  show(): () => void {
    this.watchers++;
    return () => {
      if (--this.watchers === 0) this.clearFullscreenEffects();
    };
  }

  /** Each of them plays. */
  enqueueFullscreenEffect(gift: Gift, quantity: number, isOwnGift: boolean): void {
    const { disableEffects, disableSound } = this.ref.container.read(giftDisplayProvider);
    const effect = fullscreenEffectForQuantity(gift, quantity);
    const { activeFullscreenPlay, fullscreenQueue } = this.state;
    const isFull = fullscreenQueue.batchCount >= MOST_WAITING && !isOwnGift;
    if (this.watchers === 0 || quantity < 1 || !effect || isFull || (disableEffects && disableSound)) return;
    const waiting = fullscreenQueue.append({ gift, effect, quantity, firstSerial: this.lastSerial + 1 });
    this.lastSerial += quantity;
    if (activeFullscreenPlay) this.state = { activeFullscreenPlay, fullscreenQueue: waiting };
    else this.playFirstOf(waiting);
  }

  /** It can be seen or heard. */
  markFullscreenEffectPlaybackStarted(instanceId: string): void {
    const { activeFullscreenPlay: play } = this.state;
    if (play?.instanceId !== instanceId || this.startedId === instanceId) return;
    this.startedId = instanceId;
    const ms = Math.max(SHORTEST_WATCH_MS, play.effect.duration * 1000 + GRACE_MS);
    this.watch(ms, () => this.completeFullscreenEffect(instanceId));
  }

  /** It has ended in whatever way. */
  completeFullscreenEffect(instanceId: string): void {
    const { activeFullscreenPlay, fullscreenQueue } = this.state;
    if (activeFullscreenPlay?.instanceId === instanceId) this.playFirstOf(fullscreenQueue);
  }

  private clearFullscreenEffects(): void {
    this.cancelWatchdog();
    this.state = nothing;
  }

  private playFirstOf(queue: GiftFullscreenEffectQueue): void {
    this.cancelWatchdog();
    this.startedId = null;
    const play = queue.first;
    this.state = { activeFullscreenPlay: play, fullscreenQueue: queue.withoutFirst() };
    if (!play) return;
    const { instanceId, gift, effect } = play;
    this.watch(LONGEST_LOAD_MS, () => {
      Log.w(
        `[GiftPlayManager] 全屏礼物动效资源准备超时，释放播放队列 instanceId=${instanceId} giftId=${gift.id} resourceFormat=${effect.format}`,
      );
      this.completeFullscreenEffect(instanceId);
    });
  }

  private watch(ms: number, release: () => void): void {
    this.cancelWatchdog();
    this.cancelWatchdog = clock.after(ms, release);
  }
}

export const giftFilmsProvider = provideController('giftFilms', () => new GiftFilms(), { keep: 'visit' });
