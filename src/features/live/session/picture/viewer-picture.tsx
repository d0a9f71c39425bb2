import { type Cancel, clock } from '@/core/async/clock';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import type { AudiencePullLifecycle } from '@/shared/media/live/audience-pull-lifecycle';
import { isSameSource } from '@/shared/media/live/live-playback-source';
import { LivePullCoreWidget } from '@/shared/media/live/live-pull-core-widget';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { pullUrlExpiry } from '@/shared/media/live/pull-url-expiry';
import { type Surface, surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { playbackUrlOf } from '../../room/domain/room-facts';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';
import { viewerPresentProvider } from '../viewer-present';
import { PlaybackRetries } from './playback-retries';

/** The player's codes for a weak network. */
const networkCodes: readonly (number | null)[] = [1101, 2105];
/** An address is renewed so long before it runs out. */
const RENEWAL_MS = 30_000;

export interface SeenPicture {
  readonly surface: Surface;
  /** There is something to see, be it a picture that stands still. Until then, the cover stands in. */
  readonly isSeen: boolean;
}

/**
 * The picture that a viewer sees, wherever it is shown. What plays follows from the room: whoever is let in has an address,
 * whoever isn't has none. A picture that stops is brought back here, also in the small window.
 */
export class ViewerPicture extends Controller<SeenPicture | null> {
  private readonly service = this.ref.handle(liveServiceProvider);
  private readonly room = this.ref.handle(roomProvider);
  private url: string | null = null;
  private isBeyondApp = false;
  private cancelRenewal: Cancel = () => {};
  private readonly retries = new PlaybackRetries({
    canPlay: () => this.isSeen(),
    retry: (attempt) => this.playAgain(attempt),
  });

  protected override build(): null {
    return null;
  }

  protected override start(): void {
    const { ref, service } = this;
    // The page of a room that one has left asks once more.
    if (!this.room.state.visit) return;
    const surfaces = ref.handle(surfacesProvider);
    const surface = surfaces.open(() => <LivePullCoreWidget />);
    service.setAudiencePullLifecycleCallback((state, code) => this.hear(state, code));
    ref.onDispose(() => {
      service.setAudiencePullLifecycleCallback(null);
      if (this.room.state.away) this.letGo();
      this.follow(null);
      surfaces.close(surface);
    });
    this.state = { surface, isSeen: false };
    // Of a picture that comes, `playing` tells: it can't be the last room's.
    ref.onDispose(service.audienceVideoFrameChanges.listen((isThere) => !isThere && this.show(false)));
    ref.onDispose(
      ref.container.listen(roomProvider, playbackUrlOf, (url) => this.follow(url), { immediate: true }),
    );
    ref.listen(roomProvider, ({ away }, before) => before?.away && !away && this.letGo());
    ref.listen(viewerPresentProvider, (isPresent) => isPresent && this.retries.hurry());
    ref.listen(networkReachabilityRecoveryProvider, () => this.retries.hurry());
  }

  /** The system shows the picture over other applications: it is brought back for these viewers, too. */
  playBeyondApp(isBeyondApp: boolean): void {
    this.isBeyondApp = isBeyondApp;
  }

  private show(isSeen: boolean): void {
    this.update((now) => (now && now.isSeen !== isSeen ? { ...now, isSeen } : now));
  }

  private follow(url: string | null): void {
    const before = this.url;
    this.url = url;
    this.scheduleRenewal(url);
    if (url && before && isSameSource(url, before)) this.service.updateAudiencePullCredential(url);
    else if (url) void this.play(url);
    else if (before) this.stop();
  }

  private async play(url: string): Promise<void> {
    this.retries.cancel();
    this.retries.awaitPicture();
    const { success } = await this.service.startAudiencePull(url);
    if (!success && this.url === url) this.retries.fail();
  }

  /** While the host is away the last picture stays, so that there is something to come back to. */
  private stop(): void {
    this.retries.cancel();
    this.room.change('picture', { playing: false });
    if (this.ref.isCurrent && this.room.state.away) void this.service.suspendAudiencePullPreservingFrame();
    else void this.service.stopAudiencePull();
  }

  /** Nobody waits any longer for the host before a picture that stands still. */
  private letGo(): void {
    if (!this.url) void this.service.stopAudiencePull();
  }

  private hear(state: AudiencePullLifecycle, code: number | null): void {
    const { room, retries } = this;
    if (this.url === null) return;
    room.change('picture', { playing: state === 'playing' });
    if (state === 'playing') {
      this.show(true);
      retries.succeed();
      room.change('picture back');
      return;
    }
    room.change('picture lost', { feedback: networkCodes.includes(code) ? 'networkRecovering' : 'none' });
    // A stream that has ended may have been the broadcast's end, or that of the free seconds.
    if (state === 'terminated') void this.readAgain();
    retries.fail();
  }

  /** The first try takes the address that is known; if that was the fault, the service has another one. */
  private async playAgain(attempt: number): Promise<boolean> {
    if (attempt > 1 || this.isExpired()) await this.readAgain();
    if (!this.url) return false;
    const { success } = await this.service.restartAudiencePullFromEdge(this.url);
    return success;
  }

  private readAgain(): Promise<boolean> {
    return this.ref.handle(recordRefreshProvider).refreshLiveRuntimeV2FromDirty();
  }

  private isExpired(): boolean {
    const expiry = this.url && pullUrlExpiry(this.url);
    return typeof expiry === 'number' && expiry <= clock.now();
  }

  private scheduleRenewal(url: string | null): void {
    this.cancelRenewal();
    const expiry = url && pullUrlExpiry(url);
    if (!expiry) return;
    // By a clock that is fast each new address has run out already, too.
    const wait = Math.max(RENEWAL_MS, expiry - RENEWAL_MS - clock.now());
    this.cancelRenewal = clock.after(wait, () => void this.readAgain());
  }

  private isSeen(): boolean {
    return this.isBeyondApp || this.ref.container.read(viewerPresentProvider);
  }
}

export const viewerPictureProvider = provideController('viewerPicture', () => new ViewerPicture(), {
  keep: 'visit',
});
