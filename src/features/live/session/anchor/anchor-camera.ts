/**
 * The anchor's camera and push follow from where the visit stands, whatever led there: nobody who ends something has to
 * think of them, and none runs when nothing is live and no anchor sees it.
 */

import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import {
  type LiveEngineSession,
  liveEngineSessionProvider,
} from '../../media/presentation/anchor/live-engine-session';
import { liveTencentBeautyControllerProvider } from '../../media/presentation/beauty/live-tencent-beauty-controller';
import { isOnAir } from '../../room/domain/room-stages';
import type { RoomState } from '../../room/domain/room-state';
import { roomProvider } from '../../room/state/room';
import { liveObsPrepublishControllerProvider } from './encoder';

export class AnchorCamera {
  private opening: Promise<boolean> | null = null;
  private isOver = false;

  constructor(
    private readonly engine: LiveEngineSession,
    private readonly isWanted: () => boolean,
    private readonly onOpened: () => Promise<void>,
  ) {}

  /** Answers whether the anchor sees the own picture. The user is told why not. */
  open(): Promise<boolean> {
    this.opening ??= this.openOnce()
      .catch((error) => {
        Log.w('[LiveController] 主播预览打开失败', error);
        return false;
      })
      .finally(() => {
        this.opening = null;
      });
    return this.opening;
  }

  async close(): Promise<void> {
    await this.engine.releaseAnchorSessionLocally();
  }

  /** The preview stays. */
  async endPush(): Promise<void> {
    await this.engine.releaseAnchorSessionLocally({ keepPreview: true });
  }

  dispose(): void {
    this.isOver = true;
    void this.close();
  }

  private async openOnce(): Promise<boolean> {
    if (this.engine.state.preview) return true;
    if (!this.canOpen || !(await this.engine.startPreview())) return false;
    await this.engine.resyncAnchorPreviewDevices();
    // The anchor may have gone while the phone was asked, and nobody else would switch it off.
    if (!this.canOpen) {
      await this.close();
      return false;
    }
    await this.onOpened();
    return true;
  }

  private get canOpen(): boolean {
    return !this.isOver && this.isWanted();
  }
}

export const anchorCameraProvider = provide(
  'anchorCamera',
  (ref) => {
    const { container } = ref;
    const engine = ref.handle(liveEngineSessionProvider);
    const beauty = ref.handle(liveTencentBeautyControllerProvider);
    const isWanted = () =>
      showsPreview(container.read(roomProvider)) &&
      container.read(liveObsPrepublishControllerProvider).mode === 'mobile';
    const camera = new AnchorCamera(engine, isWanted, () => beauty.reapplyAfterPreviewReady());
    const follow = () => void (isWanted() ? camera.open() : camera.close());

    ref.listen(roomProvider, (room, before) => {
      if (before && showsPreview(before) !== showsPreview(room)) follow();
      else if (before && mayPush(before) && !mayPush(room)) void camera.endPush();
    });
    ref.listen(
      liveObsPrepublishControllerProvider,
      (now, before) => before && now.mode !== before.mode && follow(),
    );
    // The user may have given the permission meanwhile.
    ref.listen(inForegroundProvider, (isInFront) => isInFront && isWanted() && void camera.open());
    ref.onDispose(() => camera.dispose());
    return camera;
  },
  { keep: 'visit' },
);

const showsPreview = ({ visit, stage }: RoomState): boolean =>
  visit !== null && stage !== 'anchorStopping' && stage !== 'anchorSummary';

/** Another device may be about to take over: until its pictures come, viewers see this one's. */
const mayPush = ({ stage, handedOver }: RoomState): boolean => isOnAir(stage) || handedOver;
