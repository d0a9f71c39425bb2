import { clock } from '@/core/async/clock';
import { SingleFlight } from '@/core/async/single-flight';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { permissionServiceProvider } from '@/shared/device/permission-service';
import type { LiveAnchorVideoProfile } from '@/shared/media/live/live-anchor-video-profile';
import { type LiveMediaResult, superseded } from '@/shared/media/live/live-media-result';
import { LivePushCoreWidget } from '@/shared/media/live/live-push-core-widget';
import { readConnectionState } from '@/shared/media/live/live-push-events';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { failureText, logFailure } from '@/shared/media/live/native-code';
import { type Surface, surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { authControllerProvider } from '@/shared/ports/auth';
import { appBootstrapProvider } from '@/shared/start-up/app-bootstrap';

/** Pictures that are younger say that a push is well. */
const FRESH_MS = 15_000;

/** What the anchor has chosen for the camera. It is forgotten with the hardware. */
interface Choices {
  readonly isFrontCamera: boolean;
  readonly frontMirror: boolean;
  readonly backMirror: boolean;
  readonly profile: LiveAnchorVideoProfile;
}

export interface AnchorPicture extends Choices {
  /** What the camera sees; a page shows it with a `MediaSlot`. */
  readonly preview: Surface | null;
  readonly isPushing: boolean;
}

export type LivePushHealth = 'stopped' | 'unknown' | 'interrupted' | 'pushing' | 'reconnecting';

const choicesAtStart: Choices = {
  isFrontCamera: true,
  frontMirror: true,
  backMirror: false,
  profile: 'ultraHd',
};

/**
 * The anchor's camera from its preview to the end of the broadcast, whatever page shows it. Devices open and close in
 * their own time: a step that something newer has overtaken changes nothing.
 */
export class LiveEngineSession extends Controller<AnchorPicture> {
  /** Raised by every release of the hardware, and when another device takes the push over. */
  private hardwareGeneration = 0;
  /** Raised by every preview, opening of the devices and push: a release that was asked for before leaves them alone. */
  private previewGeneration = 0;
  /** Raised whenever a change of the profile has lost its sense. */
  private qualityGeneration = 0;
  private readonly openings = new SingleFlight<number>();

  protected override build(): AnchorPicture {
    return { ...choicesAtStart, preview: null, isPushing: false };
  }

  /** Answers false when there is no preview; the user is told why. Whoever asked may have gone meanwhile. */
  async startPreview(isWanted: () => boolean): Promise<boolean> {
    const user = this.ref.container.read(authControllerProvider);
    if (user.status !== 'data') {
      Log.w('[LiveEngineSession] startPreview: 用户信息加载失败');
      return false;
    }
    if (!user.data) return false;
    await this.ref.handle(appBootstrapProvider).init();
    const isAllowed = await this.ref.handle(permissionServiceProvider).requestCapturePermissions();
    if (!isWanted()) return false;
    if (!isAllowed) {
      this.report(
        pick(
          '请开启相机和麦克风权限后再试',
          'Please enable camera and microphone permissions before trying again.',
        ),
      );
      return false;
    }
    if (this.state.preview) {
      Log.w('[LiveEngineSession] startPreview: 发现未清空的 controller，先置空');
      this.closePreview();
    }
    this.previewGeneration++;
    this.patch({ preview: this.ref.handle(surfacesProvider).open(() => <LivePushCoreWidget />) });
    return true;
  }

  /** Opens the devices for the preview that is shown. */
  async resyncAnchorPreviewDevices(): Promise<void> {
    if (!this.state.preview) return;
    await this.openDevices().catch((error) =>
      logFailure('[LiveEngineSession] resyncAnchorPreviewDevices 失败', error),
    );
  }

  async startVideoBroadcast(pushUrl: string): Promise<LiveMediaResult> {
    this.previewGeneration++;
    const hardware = this.hardwareGeneration;
    if (!(await this.openDevices()) || hardware !== this.hardwareGeneration) return superseded;
    const result = await this.service.createBroadcast(pushUrl);
    if (hardware !== this.hardwareGeneration) return superseded;
    this.patch({ isPushing: result.success });
    return result;
  }

  async setVideoProfile(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    const quality = this.qualityGeneration;
    const result = await this.applyProfile(profile);
    if (quality !== this.qualityGeneration) return superseded;
    if (result.success) this.patch({ profile });
    return result;
  }

  resetVideoQualityPreference(): void {
    this.qualityGeneration++;
    this.patch({ profile: choicesAtStart.profile });
  }

  /** A push that begins meanwhile opens the camera anew, and has to know which. */
  async switchCamera(): Promise<void> {
    const { isFrontCamera } = this.state;
    this.patch({ isFrontCamera: !isFrontCamera });
    await this.service.switchAnchorToAlternateCamera(isFrontCamera);
    await this.applyMirror();
  }

  /** Of the camera in use. */
  async setMirrorEnabled(isMirrored: boolean): Promise<void> {
    this.patch(this.state.isFrontCamera ? { frontMirror: isMirrored } : { backMirror: isMirrored });
    await this.applyMirror();
  }

  async setCameraMirrorPreferences(frontMirror: boolean, backMirror: boolean): Promise<void> {
    this.patch({ frontMirror, backMirror });
    await this.applyMirror();
  }

  /** Ends the push; the hardware follows, and nobody waits for it. */
  async stopLive(): Promise<boolean> {
    this.qualityGeneration++;
    if (!this.state.isPushing) return true;
    const { success, message } = await this.service.endBroadcast();
    this.patch({ isPushing: false });
    if (!success) Log.w(`[LiveEngineSession] 关播失败: ${message ?? ''}`);
    void this.releaseHardware();
    return success;
  }

  /** The anchor leaves before going live. */
  stopPreview(): void {
    void this.releaseHardware();
  }

  /** Another device has taken over. With `keepPreview` the anchor goes on seeing the camera here. */
  async releaseAnchorSessionLocally({ keepPreview = false } = {}): Promise<void> {
    if (keepPreview && this.state.preview) {
      const preview = this.previewGeneration;
      const wasOpening = this.openings.isRunning(this.hardwareGeneration);
      this.dropHardwareWork();
      const isStopped = await this.stopPushKeepingPreview();
      if (preview !== this.previewGeneration) return;
      if (isStopped) {
        this.patch({ isPushing: false });
        return wasOpening ? this.resyncAnchorPreviewDevices() : undefined;
      }
    }
    this.closePreview();
    await this.releaseHardware();
  }

  readAnchorPushHealth(): LivePushHealth {
    if (!this.state.isPushing) return 'stopped';
    const { status, lastVideoAt, lastAudioAt } = this.service.anchorMediaStats;
    const state = status && readConnectionState(status);
    if (state === 'disconnected') return 'interrupted';
    if (state === 'connecting' || state === 'reconnecting') return 'reconnecting';
    const latest = Math.max(lastVideoAt ?? 0, lastAudioAt ?? 0);
    if (latest === 0) return 'unknown';
    return clock.now() - latest <= FRESH_MS ? 'pushing' : 'interrupted';
  }

  private get service() {
    return this.ref.handle(liveServiceProvider);
  }

  private report(message: string): void {
    this.ref.handle(globalErrorProvider).reportError(message);
  }

  /** What is on its way with the camera and the push is late from now on. */
  private dropHardwareWork(): void {
    this.hardwareGeneration++;
    this.qualityGeneration++;
  }

  private openDevices(): Promise<boolean> {
    const hardware = this.hardwareGeneration;
    this.previewGeneration++;
    return this.openings.run(hardware, async () => {
      await this.service.openAnchorLocalDevices(this.state.isFrontCamera);
      if (hardware !== this.hardwareGeneration) return false;
      await this.applyMirror();
      await this.applyProfile(this.state.profile);
      return hardware === this.hardwareGeneration;
    });
  }

  private async applyProfile(profile: LiveAnchorVideoProfile): Promise<LiveMediaResult> {
    const result = await this.service.setAnchorVideoProfile(profile);
    if (!result.success)
      Log.w(`[LiveEngineSession] 应用推流清晰度失败 level=${profile} ${result.message ?? ''}`);
    return result;
  }

  private async applyMirror(): Promise<void> {
    const { isFrontCamera, frontMirror, backMirror } = this.state;
    await this.service.toggleAnchorPreviewMirror(isFrontCamera ? frontMirror : backMirror);
  }

  private async stopPushKeepingPreview(): Promise<boolean> {
    try {
      return (await this.service.stopAnchorPushKeepingPreview(this.state.isFrontCamera)).success;
    } catch (error) {
      Log.w(`[LiveEngineSession] 交接停推失败，回退完整清理 ${failureText(error)}`);
      return false;
    }
  }

  private closePreview(): void {
    const { preview } = this.state;
    if (!preview) return;
    this.service.unbindAnchorLocalPreviewSurface();
    this.ref.handle(surfacesProvider).close(preview);
    this.patch({ preview: null });
  }

  private async releaseHardware(): Promise<void> {
    const preview = this.previewGeneration;
    this.dropHardwareWork();
    try {
      await this.service.releaseAnchorLocalHardware();
    } catch (error) {
      logFailure('[LiveEngineSession] 释放本地直播硬件异常', error);
    }
    this.patch({ isPushing: false });
    if (preview !== this.previewGeneration) return;
    this.closePreview();
    this.patch(choicesAtStart);
  }
}

export const liveEngineSessionProvider = provideController(
  'liveEngineSessionProvider',
  () => new LiveEngineSession(),
  { keep: 'app' },
);
