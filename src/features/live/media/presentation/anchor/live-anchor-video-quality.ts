/*
 * Decides in which size the anchor's picture is sent and which notice the anchor sees about it.
 * Events from the pusher go to the policy, whose verdict leads either to a change or, when the
 * anchor has chosen a size, to an offer. Changes by the anchor and by the policy share one queue
 * with a single waiting place, and the engine session makes them one after another. The state
 * takes on a new size only once the session reports success. When a push stops, everything goes
 * back to the start and changes still on their way lose their effect.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Controller, provideController } from '@/core/state/provider';
import type { LiveAnchorVideoProfile } from '@/shared/media/live/live-anchor-video-profile';
import type { LivePushQualityEvent } from '@/shared/media/live/live-push-events';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { LiveAnchorQualityPolicy, profilesBestFirst } from '../../domain/live-anchor-quality-policy';
import {
  type LiveAnchorQualityMode,
  type LiveAnchorQualityState,
  type LiveQualityNotice,
  qualityAtStart,
  withoutNotice,
} from '../../domain/live-anchor-quality-state';
import { liveEngineSessionProvider } from './live-engine-session';

const NETWORK_NOTICE_MS = 15_000;
const NOTICE_MS = 5000;
/** A notice that was closed says nothing new for so long. */
const SNOOZE_MS = 60_000;

/** A change that waits for its turn; a newer one takes its place. */
interface QualityRequest {
  readonly mode: LiveAnchorQualityMode;
  readonly profile: LiveAnchorVideoProfile;
  /** For when it is made. */
  readonly notice: LiveQualityNotice;
  readonly isAutomatic: boolean;
  readonly generation: number;
  readonly number: number;
}

/** Finds the picture that the anchor's line can carry, or keeps the one that the anchor has chosen. */
export class LiveAnchorVideoQuality extends Controller<LiveAnchorQualityState> {
  private readonly policy = new LiveAnchorQualityPolicy();
  /**
   * Goes up when a push stops or the controller is disposed of; a request with an older number is
   * dropped, even if the engine has already answered it.
   */
  private generation = 0;
  private pushSession = -1;
  private isSessionActive = false;
  private isConnected = false;
  private isInFront = true;
  private cancelNotice: Cancel = () => {};
  private snoozedUntil = 0;
  /**
   * An offer can be taken only before this time; 0 means there is none.
   */
  private recommendedUntil = 0;
  private waiting: QualityRequest | null = null;
  private draining: Promise<void> | null = null;
  /**
   * The number of the newest request. Only the request that carries it may end "applying" and show
   * a notice.
   */
  private requests = 0;

  protected override build(): LiveAnchorQualityState {
    this.isInFront = this.ref.container.read(inForegroundProvider);
    return qualityAtStart;
  }

  protected override start(): void {
    const { ref } = this;
    const service = ref.handle(liveServiceProvider);
    ref.onDispose(service.anchorPushQualityEvents.listen((event) => this.hear(event)));
    ref.listen(inForegroundProvider, (isInFront) => this.setForeground(isInFront));
    ref.onDispose(() => {
      this.generation++;
      this.cancelNotice();
    });
  }

  /** The anchor's choice. Ends when no change is on its way any more. */
  async selectMode(mode: LiveAnchorQualityMode): Promise<void> {
    if (!this.isInFront) return;
    if (this.isSessionActive && !this.isConnected) return this.showNotice('failed');
    const { mode: before, profile, applying } = this.state;
    // While a change is on its way the same mode is asked for again, because otherwise the pending
    // change would replace it.
    if (mode === before && !applying) return;
    this.policy.didAttempt(clock.now(), false);
    // Automatic mode never uses 'blueLight', so leaving that size goes to 'ultraHd'; other sizes
    // stay as they are.
    const automatic = profile === 'blueLight' ? 'ultraHd' : profile;
    await this.enqueue(mode, mode === 'automatic' ? automatic : mode, 'switched', false);
  }

  /** The anchor takes the smaller picture that the notice offers. */
  async acceptRecommendation(profile: LiveAnchorVideoProfile): Promise<void> {
    const { applying, notice, recommendation } = this.state;
    const isOffered =
      notice === 'network' && recommendation === profile && clock.now() < this.recommendedUntil;
    if (isOffered && !applying && this.isLive) await this.selectMode(profile);
  }

  dismissNotice(): void {
    // Also reached when the notice's time runs out or the line recovers, so a network notice that
    // ran its 15 s is followed by 60 quiet seconds. clearNotice alone doesn't start that pause.
    if (this.state.notice === 'network') this.snoozedUntil = clock.now() + SNOOZE_MS;
    this.clearNotice();
  }

  private get isLive(): boolean {
    return this.isSessionActive && this.isConnected && this.isInFront;
  }

  private setForeground(isInFront: boolean): void {
    if (isInFront === this.isInFront) return;
    this.isInFront = isInFront;
    // What was measured before the app went away or came back no longer counts, and the warm-up
    // starts anew.
    this.policy.reset(clock.now());
    this.clearNotice();
  }

  private hear(event: LivePushQualityEvent): void {
    const { sessionId, kind, at } = event;
    // Late events of an earlier push must not touch the present one.
    if (sessionId < this.pushSession) return;
    if (kind === 'stopped') {
      this.pushSession = sessionId;
      return this.resetToDefault();
    }
    if (kind === 'started') {
      this.pushSession = sessionId;
      this.isSessionActive = true;
      // Started isn't connected: until 'connected' comes, reports about the line are ignored.
      this.isConnected = false;
      return this.beginToJudge(at);
    }
    if (sessionId !== this.pushSession || !this.isSessionActive) return;
    if (kind === 'connected' || kind === 'interrupted') {
      this.isConnected = kind === 'connected';
      return this.beginToJudge(at);
    }
    if (!this.isLive) return;
    if (kind === 'networkBusy') this.policy.recordBusy(at);
    else this.policy.recordStats(at, statisticsOf(event), this.state.profile);
    // While a change is being made, reports are still recorded but lead to nothing, so changes
    // don't pile up.
    if (!this.state.applying) this.judge(at);
  }

  private beginToJudge(at: number): void {
    this.policy.reset(at);
    this.clearNotice();
  }

  /**
   * A chosen size is never changed here; the anchor only gets a notice, with a smaller size if
   * there is one. In automatic mode the notice appears when nothing smaller is left.
   */
  private judge(at: number): void {
    const { mode, profile, notice } = this.state;
    const isAutomatic = mode === 'automatic';
    if (this.policy.shouldReduce(at)) {
      const smaller = this.policy.recommendation(at, profile);
      if (!isAutomatic || !smaller) return this.showNetworkNotice(smaller);
      // Noted at once, so that the next report doesn't ask for the same change again; apply notes
      // it once more when it is done.
      this.policy.didAttempt(at, false);
      void this.enqueue(mode, smaller, 'reduced', true);
    } else if (isAutomatic && this.policy.shouldIncrease(at)) {
      // For the best size the index is -1, which gives undefined and ends the matter.
      const larger = profilesBestFirst[profilesBestFirst.indexOf(profile) - 1];
      // By itself it goes no higher than the picture that every broadcast begins with.
      if (!larger || larger === 'blueLight') return;
      this.policy.didAttempt(at, true);
      void this.enqueue(mode, larger, 'restored', true);
    } else if (notice === 'network' && this.policy.isRecovered(at)) this.dismissNotice();
  }

  private enqueue(
    mode: LiveAnchorQualityMode,
    profile: LiveAnchorVideoProfile,
    notice: LiveQualityNotice,
    isAutomatic: boolean,
  ): Promise<void> {
    const { generation } = this;
    // Replaces a request that hasn't begun. With three quick choices the first is being made, the
    // second is lost and the third comes next.
    this.waiting = { mode, profile, notice, isAutomatic, generation, number: ++this.requests };
    this.cancelNotice();
    this.update((state) => ({ ...withoutNotice(state), applying: true }));
    // One loop works at a time, and callers who come while it runs share its promise.
    this.draining ??= this.drain().finally(() => {
      this.draining = null;
    });
    return this.draining;
  }

  private async drain(): Promise<void> {
    for (let request = this.takeWaiting(); request; request = this.takeWaiting()) await this.apply(request);
    // For requests that apply dropped early, for example in the background, and that left
    // "applying" set.
    if (this.ref.isCurrent && this.state.applying) this.patch({ applying: false });
  }

  private takeWaiting(): QualityRequest | null {
    const request = this.waiting;
    this.waiting = null;
    return request;
  }

  private async apply(request: QualityRequest): Promise<void> {
    const { mode, profile, notice, isAutomatic, generation, number } = request;
    // Checked when the turn comes, since the push may have ended or the app been left while the
    // request waited.
    if (generation !== this.generation || !this.isInFront) return;
    if (this.isSessionActive && !this.isConnected) {
      if (!isAutomatic) this.showNotice('failed');
      return;
    }
    // In a preview only the anchor's own choices are made.
    if (!this.isSessionActive && isAutomatic) return;
    const { success } = await this.ref.handle(liveEngineSessionProvider).setVideoProfile(profile);
    // The push may have stopped during the wait; a late answer must not overwrite the fresh state.
    if (!this.ref.isCurrent || generation !== this.generation) return;
    // A failed change counts too, so the policy waits again before it tries another.
    this.policy.didAttempt(clock.now(), notice === 'restored');
    if (success) this.patch({ mode, profile });
    // A newer request waits: the size just made is kept in the state, but the notice is left to
    // the newer one.
    if (number !== this.requests) return;
    this.patch({ applying: false });
    if (!isAutomatic || this.isLive) this.showNotice(success ? notice : 'failed');
  }

  private showNotice(notice: LiveQualityNotice): void {
    this.cancelNotice();
    this.update((state) => ({ ...withoutNotice(state), notice }));
    const ms = notice === 'network' ? NETWORK_NOTICE_MS : NOTICE_MS;
    this.cancelNotice = clock.after(ms, () => this.dismissNotice());
  }

  private showNetworkNotice(recommendation: LiveAnchorVideoProfile | null): void {
    // A notice already showing keeps its first end time, and only its offer is renewed. While
    // snoozed, neither appears.
    if (this.state.notice !== 'network') {
      if (clock.now() < this.snoozedUntil) return;
      this.showNotice('network');
      this.recommendedUntil = clock.now() + NETWORK_NOTICE_MS;
    }
    if (this.state.recommendation !== recommendation) this.patch({ recommendation });
  }

  private clearNotice(): void {
    this.cancelNotice();
    this.recommendedUntil = 0;
    if (this.state.notice) this.update(withoutNotice);
  }

  private resetToDefault(): void {
    this.ref.handle(liveEngineSessionProvider).resetVideoQualityPreference();
    this.generation++;
    // Makes every earlier request outdated, alongside the new generation.
    this.requests++;
    this.waiting = null;
    this.isSessionActive = false;
    this.isConnected = false;
    this.policy.reset(clock.now());
    this.cancelNotice();
    this.recommendedUntil = 0;
    this.snoozedUntil = 0;
    this.state = qualityAtStart;
  }
}

/**
 * A missing figure becomes 0, which the policy doesn't take for a measurement: without speed or
 * round-trip time the report is unusable, and without a frame rate it isn't good.
 */
function statisticsOf({ fps, videoBitrate, audioBitrate, netSpeed, rtt }: LivePushQualityEvent) {
  return {
    fps: fps ?? 0,
    videoBitrate: videoBitrate ?? 0,
    audioBitrate: audioBitrate ?? 0,
    netSpeed: netSpeed ?? 0,
    rtt: rtt ?? 0,
  };
}

export const liveAnchorVideoQualityProvider = provideController(
  'liveAnchorVideoQualityProvider',
  () => new LiveAnchorVideoQuality(),
  { keep: 'app' },
);
