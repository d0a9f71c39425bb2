import { SingleFlight } from '@/core/async/single-flight';
import { withTimeOut } from '@/core/async/time-out';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { liveAnchorVideoQualityProvider } from '../../media/presentation/anchor/live-anchor-video-quality';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { liveTencentBeautyControllerProvider } from '../../media/presentation/beauty/live-tencent-beauty-controller';
import { isOnAir } from '../../room/domain/room-stages';
import type { RoomState } from '../../room/domain/room-state';
import { roomProvider } from '../../room/state/room';
import { anchorRoomConfigProvider } from './anchor-room-config';
import { liveObsPrepublishControllerProvider } from './encoder';

/** A broadcast doesn't wait longer for beauty. */
const MOST_BEAUTY_MS = 5000;

/**
 * Whether the anchor sees the own picture. Camera and push follow from where the visit stands, whatever led there: nobody who
 * ends something has to think of them, and none runs when nothing is live and no anchor looks.
 */
export class AnchorCamera extends Controller<boolean> {
  /** Raised when it closes: what still opens then is closed already, and whoever wants it again opens it anew. */
  private closings = 0;
  private readonly openings = new SingleFlight<number>();

  protected override build(): boolean {
    return false;
  }

  protected override start(): void {
    const { ref } = this;
    const follow = () => void (this.isWanted ? this.open() : this.close());
    ref.listen(roomProvider, (room, before) => {
      if (before && showsPreview(before) !== showsPreview(room)) follow();
      else if (before && mayPush(before) && !mayPush(room)) void this.stopPush();
    });
    ref.listen(liveObsPrepublishControllerProvider, (now, before) => now.mode !== before?.mode && follow());
    // The user may have given the permission meanwhile.
    ref.listen(inForegroundProvider, (isInFront) => isInFront && this.isWanted && void this.open());
    const { engine } = this;
    ref.onDispose(() => void engine.releaseAnchorSessionLocally());
  }

  /** Answers whether the camera is open. The user is told why not. */
  open(): Promise<boolean> {
    const { closings } = this;
    const open = () => this.openOnce(() => this.isWanted && closings === this.closings);
    return this.openings.run(closings, open).catch((error) => {
      Log.w('[LiveController] 主播预览打开失败', error);
      return false;
    });
  }

  /** The anchor goes on seeing the camera, also when the push could only be stopped together with it. */
  private async stopPush(): Promise<void> {
    await this.engine.releaseAnchorSessionLocally({ keepPreview: true });
    if (this.isWanted) await this.open();
  }

  private async close(): Promise<void> {
    this.state = false;
    this.closings++;
    await this.engine.releaseAnchorSessionLocally();
  }

  private async openOnce(isWanted: () => boolean): Promise<boolean> {
    const { engine } = this;
    if (engine.state.preview) return true;
    if (!isWanted() || !(await engine.startPreview(isWanted))) return false;
    await engine.resyncAnchorPreviewDevices();
    // Whoever has gone meanwhile has closed it, and it may be open again for the next visit.
    if (!isWanted()) return false;
    this.state = true;
    await this.restoreChoices();
    const beauty = this.ref.handle(liveTencentBeautyControllerProvider);
    await withTimeOut(beauty.reapplyAfterPreviewReady(), MOST_BEAUTY_MS).catch((error) =>
      Log.w('[LiveController] 美颜未及时恢复，先行开播', error),
    );
    return true;
  }

  /** The engine forgets with each closed camera what the anchor has chosen. */
  private async restoreChoices(): Promise<void> {
    const { engine, ref } = this;
    await ref.handle(anchorRoomConfigProvider).restoreMirrors();
    const { profile } = ref.container.read(liveAnchorVideoQualityProvider);
    if (profile !== engine.state.profile) await engine.setVideoProfile(profile);
  }

  private get isWanted(): boolean {
    const { container, isCurrent } = this.ref;
    if (!isCurrent) return false;
    const { mode } = container.read(liveObsPrepublishControllerProvider);
    return mode === 'mobile' && showsPreview(container.read(roomProvider));
  }

  private get engine() {
    return this.ref.handle(liveEngineSessionProvider);
  }
}

export const anchorCameraProvider = provideController('anchorCamera', () => new AnchorCamera(), {
  keep: 'visit',
});

const showsPreview = ({ visit, stage }: RoomState): boolean =>
  visit !== null && stage !== 'anchorStopping' && stage !== 'anchorSummary';

/** Another device may be about to take over: until its pictures come, viewers see this one's. */
const mayPush = ({ stage, handedOver }: RoomState): boolean => isOnAir(stage) || handedOver;
