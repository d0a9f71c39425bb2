import { type Cancel, clock } from '@/core/async/clock';
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import type { Ref } from '@/core/state/provider';
import { isInterrupted, type VodPlaybackState } from '@/shared/media/vod/vod-playback-state';

/** The player reconnects by itself in this time, or not at all. */
const SDK_GRACE_MS = 1000;
const ATTEMPT_DELAYS_MS = [0, 1000, 2000];

export interface RecoveringFilm {
  /** Whether the viewer wants it to go on. */
  readonly isWanted: () => boolean;
  /** Begins it anew where it stood, with a new address. Answers false when it didn't come, and fails when it never will. */
  readonly restart: () => Promise<boolean>;
  /** It stays away until the viewer asks for it. */
  readonly giveUp: () => void;
}

/**
 * Brings back the film that is watched when the line or its address has failed: by the player itself, if it can, then by
 * three tries. Without a network it waits for that; with one it doesn't let anybody wait for nothing.
 */
export class FilmRecovery {
  private readonly runs = new Generations();
  private isUnderWay = false;
  private isRunning = false;
  private cancelGrace: Cancel | null = null;
  /** Ends the pause before the next try. */
  private hurry: (() => void) | null = null;

  constructor(
    private readonly ref: Ref,
    private readonly film: RecoveringFilm,
  ) {
    ref.listen(networkReachabilityRecoveryProvider, () => this.networkIsBack());
    ref.onDispose(() => this.cancel());
  }

  /** Each state of the film that is watched. */
  follow(state: VodPlaybackState): void {
    const { recoveryPhase, failureKind, isPlaying, hasRenderedFirstFrame } = state;
    if (!isInterrupted(state)) {
      const isBack = isPlaying || hasRenderedFirstFrame || recoveryPhase === 'terminal';
      if (this.isUnderWay && isBack) this.cancel();
      return;
    }
    this.isUnderWay = true;
    if (!this.film.isWanted() || this.isRunning) return;
    if (recoveryPhase === 'reconnecting') {
      this.cancelGrace ??= clock.after(SDK_GRACE_MS, () => {
        this.cancelGrace = null;
        void this.run(true);
      });
    } else {
      this.endGrace();
      // A refused address says nothing of the network.
      void this.run(failureKind !== 'source');
    }
  }

  /** Another film is watched, or the viewer has decided. */
  cancel(): void {
    this.runs.end();
    this.isUnderWay = false;
    this.isRunning = false;
    this.endGrace();
    this.hurry?.();
  }

  private networkIsBack(): void {
    if (!this.isUnderWay) return;
    if (this.hurry) this.hurry();
    else if (!this.isRunning && !this.cancelGrace) void this.run(false);
  }

  private async run(isNetworkDoubtful: boolean): Promise<void> {
    if (this.isRunning || !this.film.isWanted()) return;
    this.isRunning = true;
    const run = this.runs.next();
    const isOn = () => run.isCurrent && this.ref.isCurrent && this.film.isWanted();
    let isDoubtful = isNetworkDoubtful;
    for (const delay of ATTEMPT_DELAYS_MS) {
      if (delay > 0 && (await this.pause(delay))) isDoubtful = false;
      if (!isOn()) return this.end(run);
      const isReady = !isDoubtful || (await this.isNetworkReady());
      if (!isOn()) return this.end(run);
      isDoubtful = true;
      if (!isReady) continue;
      try {
        const isBack = await this.film.restart();
        if (isBack || !isOn()) return this.end(run);
      } catch (error) {
        Log.w('[DramaPlayer] 播放恢复失败', error);
      }
      if (!isOn()) return this.end(run);
    }
    this.end(run);
    // Nobody will say that the network is back when it was never gone.
    if (!this.ref.container.read(networkReachabilityFeedbackProvider)) this.film.giveUp();
  }

  private end(run: { readonly isCurrent: boolean }): void {
    if (run.isCurrent) this.isRunning = false;
  }

  /** Answers true when the network came back meanwhile. */
  private pause(ms: number): Promise<boolean> {
    return new Promise((resolve) => {
      const end = (isBack: boolean) => {
        cancel();
        this.hurry = null;
        resolve(isBack);
      };
      const cancel = clock.after(ms, () => end(false));
      this.hurry = () => end(true);
    });
  }

  private async isNetworkReady(): Promise<boolean> {
    const feedback = this.ref.container.handle(networkReachabilityFeedbackProvider);
    try {
      const known = await feedback.scheduleRecoveryVerification();
      const { status } = known ?? (await feedback.confirmAndNotify('networkException'));
      return status === 'connected';
    } catch (error) {
      Log.w('[DramaPlayer] 网络核验失败', error);
      return false;
    }
  }

  private endGrace(): void {
    this.cancelGrace?.();
    this.cancelGrace = null;
  }
}
