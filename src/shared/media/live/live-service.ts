import type { EventStream } from '@/core/async/event-stream';
import { provide } from '@/core/state/provider';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import type { LiveAnchorVideoProfile, LiveVideoQualityLevel } from './live-anchor-video-profile';
import { failed, type LiveMediaResult } from './live-media-result';
import type {
  LiveAnchorPushConnectionState,
  LivePushMediaStats,
  LivePushQualityEvent,
} from './live-push-events';
import { type AudiencePullLifecycleCallback, LiveServicePlayer } from './live-service-player';
import { LiveServicePusher } from './live-service-pusher';

/**
 * The one way to live pictures and sound: the anchor's camera and push, the viewer's pull. It lives for the whole run, and
 * nothing of it fails for what the host does: the outcome says so.
 */
export class LiveService {
  private readonly pusher: LiveServicePusher;
  private readonly player: LiveServicePlayer;

  constructor(bridge: HostBridge) {
    this.pusher = new LiveServicePusher(bridge, () => {});
    this.player = new LiveServicePlayer(bridge);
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

  async createBroadcast(url: string): Promise<LiveMediaResult> {
    return url ? this.pusher.createBroadcast(url) : failed('推流地址为空');
  }

  stopAnchorPushKeepingPreview(frontCamera: boolean): Promise<LiveMediaResult> {
    return this.pusher.stopPushKeepingPreview(frontCamera);
  }

  endBroadcast(): Promise<LiveMediaResult> {
    return this.pusher.endBroadcast();
  }

  releaseAnchorLocalHardware(): Promise<void> {
    return this.pusher.releaseLocalHardware();
  }

  setAnchorVideoProfile(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    return this.pusher.setVideoQuality(profile);
  }

  setAnchorVideoQuality(level: LiveVideoQualityLevel): Promise<LiveMediaResult> {
    return this.setAnchorVideoProfile(level);
  }

  get anchorMediaStats(): LivePushMediaStats {
    return this.pusher.mediaStats;
  }

  get anchorPushQualityEvents(): EventStream<LivePushQualityEvent> {
    return this.pusher.qualityEvents;
  }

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

  get hasAudienceVideoFrame(): boolean {
    return this.player.continuity.hasFrame;
  }

  get audienceVideoFrameChanges(): EventStream<boolean> {
    return this.player.continuity.changes;
  }

  setAudiencePullTerminatedCallback(callback: ((code: number | null) => void) | null): void {
    this.player.setTerminatedCallback(callback);
  }

  setAudiencePullLifecycleCallback(callback: AudiencePullLifecycleCallback | null): void {
    this.player.setLifecycleCallback(callback);
  }

  setAudiencePictureInPictureEnabled(enable: boolean): Promise<LiveMediaResult> {
    return this.player.setPictureInPictureEnabled(enable);
  }
}

export const liveServiceProvider = provide(
  'liveServiceProvider',
  (ref) => new LiveService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);
