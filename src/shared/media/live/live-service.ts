/*
 * Gives the app one object for live video and hands its calls to three parts: `LiveServicePusher`
 * for the anchor, `LiveServicePlayer` for the viewer and `LiveServiceBeauty` for the effects. The
 * constructor ties the effects to the anchor's side, from which they get the native pusher and the
 * news that its GL context has come or gone. Little is decided here beyond refusing an empty
 * address and switching the effects off when the anchor's side closes. The provider at the end
 * makes the instance and connects it to the host and to the film sound.
 */
import type { EventStream } from '@/core/async/event-stream';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { preferencesStoreProvider } from '@/core/storage/preferences-store';
import { liveCloudPremierChannel } from '@/host/channels/live-cloud-premier';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { packageInfoProvider } from '@/shared/device/package-info';
import { type BeautyPipelineReadiness, LiveServiceBeauty } from '../beauty/live-service-beauty';
import { filmSoundProvider } from '../film-sound';
import type { AudiencePullLifecycleCallback } from './audience-pull-lifecycle';
import type { LiveAnchorVideoProfile, LiveVideoQualityLevel } from './live-anchor-video-profile';
import type { LiveBeautyEffectId } from './live-beauty-effect-id';
import { failed, type LiveMediaResult } from './live-media-result';
import type {
  LiveAnchorPushConnectionState,
  LivePushMediaStats,
  LivePushQualityEvent,
} from './live-push-events';
import { LiveServicePlayer } from './live-service-player';
import { LiveServicePusher } from './live-service-pusher';

/** Which version of the app has put the beauty engine's resources in place. */
const BEAUTY_RESOURCES_KEY = 'morvane.tencent_effect.xmagic_res_copied_app_version';

/**
 * The one way to live pictures and sound: the anchor's camera and push, the viewer's pull. It lives for the whole run, and
 * nothing of it fails for what the host does: the outcome says so.
 */
export class LiveService {
  private readonly pusher: LiveServicePusher;
  private readonly player: LiveServicePlayer;

  private readonly beauty: LiveServiceBeauty;

  constructor(bridge: HostBridge, noteBeautyResources: () => Promise<unknown>) {
    // `this.beauty` is read only when a GL event comes. Events need a native pusher, which is
    // created after this constructor, so the field may be assigned further down.
    this.pusher = new LiveServicePusher(bridge, (isThere) =>
      isThere ? void this.beauty.resumeAfterGlContext() : this.beauty.markInterruptedByGlContext(),
    );
    this.player = new LiveServicePlayer(bridge);
    // A function, as there is no native pusher until something first asks for one.
    this.beauty = new LiveServiceBeauty(bridge, () => this.pusher.current, noteBeautyResources);
  }

  openAnchorLocalDevices(frontCamera: boolean): Promise<void> {
    return this.pusher.openLocalDevices(frontCamera);
  }

  bindAnchorLocalPreviewSurface(viewId: number): Promise<void> {
    return this.pusher.bindLocalPreviewSurface(viewId);
  }

  /** Nobody waits for it. `disposedViewId`: the view that has gone; without one, whatever is shown now. */
  unbindAnchorLocalPreviewSurface(disposedViewId?: number): void {
    this.pusher.unbindLocalPreviewSurface(disposedViewId);
  }

  /**
   * An empty address is refused before it reaches the pusher, so a push that is already running
   * goes on.
   */
  async createBroadcast(url: string): Promise<LiveMediaResult> {
    return url
      ? this.pusher.createBroadcast(url)
      : failed(pick('推流地址为空', 'There is no address to stream to'));
  }

  /**
   * Leaves the effects as they are, unlike the two ways to close below, since the anchor still
   * sees the preview.
   */
  stopAnchorPushKeepingPreview(frontCamera: boolean): Promise<LiveMediaResult> {
    return this.pusher.stopPushKeepingPreview(frontCamera);
  }

  endBroadcast(): Promise<LiveMediaResult> {
    // Asked first but not awaited, so an engine that is slow to answer doesn't hold up closing the
    // camera and the push.
    void this.beauty.disableIfNeeded();
    return this.pusher.endBroadcast();
  }

  /**
   * Closes the same parts as `endBroadcast`, but waits 1 s instead of 3 s for the preview, and
   * only logs what didn't close.
   */
  releaseAnchorLocalHardware(): Promise<void> {
    void this.beauty.disableIfNeeded();
    return this.pusher.releaseLocalHardware();
  }

  prepareAnchorTencentEffectBeautyPipeline(): Promise<BeautyPipelineReadiness> {
    return this.beauty.preparePipeline();
  }

  setAnchorBeautyProcessingEnabled(isEnabled: boolean): Promise<LiveMediaResult> {
    return this.beauty.setEnabled(isEnabled);
  }

  setAnchorBeautyEffectValue(id: LiveBeautyEffectId, value: number): Promise<LiveMediaResult> {
    return this.beauty.setEffectValue(id, value);
  }

  /**
   * A change overtaken by the end of the push comes back without success and without a message.
   */
  setAnchorVideoProfile(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    return this.pusher.setVideoQuality(profile);
  }

  setAnchorVideoQuality(level: LiveVideoQualityLevel): Promise<LiveMediaResult> {
    return this.setAnchorVideoProfile(level);
  }

  /**
   * A snapshot: news from the push makes a new object, so ask again for fresh figures. The end of
   * a broadcast resets them.
   */
  get anchorMediaStats(): LivePushMediaStats {
    return this.pusher.mediaStats;
  }

  get anchorPushQualityEvents(): EventStream<LivePushQualityEvent> {
    return this.pusher.qualityEvents;
  }

  /**
   * There is room for one listener: a new one replaces the last, and null takes it away. It isn't
   * called when a broadcast is ended from here; `anchorPushQualityEvents` tells that as `stopped`.
   */
  setAnchorPushConnectionStateListener(
    listener: ((state: LiveAnchorPushConnectionState) => void) | null,
  ): void {
    this.pusher.setConnectionStateListener(listener);
  }

  toggleAnchorPreviewMirror(isMirrored: boolean): Promise<void> {
    return this.pusher.togglePreviewMirror(isMirrored);
  }

  switchAnchorToAlternateCamera(isFront: boolean): Promise<void> {
    return this.pusher.switchToAlternateCamera(isFront);
  }

  startAudiencePull(url: string): Promise<LiveMediaResult> {
    return this.player.start(url);
  }

  restartAudiencePullFromEdge(url: string): Promise<LiveMediaResult> {
    return this.player.start(url, true);
  }

  stopAudiencePull(): Promise<LiveMediaResult> {
    return this.player.stop();
  }

  suspendAudiencePullPreservingFrame(): Promise<LiveMediaResult> {
    return this.player.suspendPreservingFrame();
  }

  updateAudiencePullCredential(url: string): boolean {
    return this.player.updateCredential(url);
  }

  bindAudiencePlaybackSurface(viewId: number): Promise<void> {
    return this.player.bindSurface(viewId);
  }

  unbindAudiencePlaybackSurface(viewId: number): void {
    this.player.unbindSurface(viewId);
  }

  /** The viewer hears something else for a while. */
  silenceAudiencePull(isSilent: boolean): void {
    void this.player.continuity.silence(isSilent);
  }

  get hasAudienceVideoFrame(): boolean {
    return this.player.continuity.hasFrame;
  }

  get audienceVideoFrameChanges(): EventStream<boolean> {
    return this.player.continuity.changes;
  }

  setAudiencePullTerminatedCallback(callback: ((code: number | null) => void) | null): void {
    this.player.news.terminatedCallback = callback;
  }

  setAudiencePullLifecycleCallback(callback: AudiencePullLifecycleCallback | null): void {
    this.player.news.callback = callback;
  }

  setAudiencePictureInPictureEnabled(enable: boolean): Promise<LiveMediaResult> {
    return this.player.setPictureInPictureEnabled(enable);
  }
}

export const liveServiceProvider = provide(
  'liveServiceProvider',
  (ref) => {
    const { container } = ref;
    // Runs when the beauty part calls it, not when the service is made: only then is the version
    // asked for and stored.
    const noteBeautyResources = async () => {
      const { version } = await container.ask(packageInfoProvider);
      await container.read(preferencesStoreProvider).set(BEAUTY_RESOURCES_KEY, version);
    };
    const bridge = ref.handle(hostBridgeProvider);
    // What else the SDK says may hold addresses.
    bridge.listen(liveCloudPremierChannel, 'onPremierListener', ({ type }) =>
      Log.d(`[LiveService] on Premier Listener: type:${type}`),
    );
    const service = new LiveService(bridge, noteBeautyResources);
    // `immediate` reports the present state at once, so a service made while the sound is already
    // taken starts out silenced. That is why `service` has to exist before this line.
    ref.listen(filmSoundProvider, (isTaken) => service.silenceAudiencePull(isTaken), { immediate: true });
    return service;
  },
  { keep: 'app' },
);
