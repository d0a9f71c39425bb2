import { clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { goRouterProvider } from '@/router/go-router-provider';
import type { ScreenContext } from '@/router/screen-context';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { type Surface, surfacesProvider } from '@/shared/media/surfaces/surfaces';
import { LiveRoomRoute } from '@/shared/routes/live-routes';
import { liveAudienceGiftDisplaySettingsProvider } from '../../gifts/presentation/settings/gift-display-settings';
import { liveSystemPipBridgeProvider } from '../../media/data/live-system-pip-bridge';
import { titleOf } from '../../room/domain/room-facts';
import { isInRoom } from '../../room/domain/room-stages';
import { roomProvider } from '../../room/state/room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { holdVisit } from '../../session/hold-visit';
import { leaveRoom, leaveRoomPage, roomPageProvider } from '../../session/leave-room';
import { viewerPictureProvider } from '../../session/picture/viewer-picture';
import { shutOutProvider } from '../../session/shut-out';
import { placeOfSmallWindow } from './place-of-small-window';

/** From the end of the system's window to the app in front. */
const MOST_RETURN_MS = 1000;

export interface SmallWindowState {
  /** The room plays on in the small window, and no page shows it. */
  readonly isOpen: boolean;
  /** The system shows the picture over other applications. */
  readonly isSystemWide: boolean;
}

/**
 * A room goes on in a small window while its viewer does something else in the app, or in other applications. It belongs
 * to the visit: whatever ends that takes the window along.
 */
export class SmallWindow extends Controller<SmallWindowState> {
  private letGo: () => void = () => {};
  /** What the host knows of it: whether the system may show the picture over other applications. */
  private isSystemWindowWanted = false;
  private isReturning = false;
  /** The viewer left the application while the window was open. */
  private wasAway = false;

  protected override build(): SmallWindowState {
    return { isOpen: false, isSystemWide: false };
  }

  protected override start(): void {
    const { ref } = this;
    const pip = ref.handle(liveSystemPipBridgeProvider);
    pip.bindModeListener(
      (isOn) => this.followSystem(isOn),
      () => this.minimiseForSystem(),
    );
    ref.onDispose(() => {
      pip.unbindModeListener();
      this.wantSystemWindow(false);
      this.letGo();
    });
    ref.listen(inForegroundProvider, (isInFront) => this.followForeground(isInFront));
    ref.listen(liveAudienceGiftDisplaySettingsProvider, () => this.followRoom());
    // However the viewer has come back to the room's page. A page that can't be opened leaves the window as it was.
    ref.listen(roomPageProvider, (page) => this.state.isOpen && page?.isShown && this.handBack());
    // Hears first when the room closes to this viewer, and asks why: here the visit ends with it.
    ref.container.read(shutOutProvider);
    ref.onDispose(ref.container.listen(roomProvider, () => this.followRoom(), { immediate: true }));
  }

  /** Takes the picture out of the room's page and closes that. Answers false when there is nothing to watch. */
  minimise(): boolean {
    const { container } = this.ref;
    const visit = container.read(currentVisitProvider);
    const picture = container.read(viewerPictureProvider);
    const room = container.read(roomProvider);
    if (this.state.isOpen) return true;
    if (!visit || !picture || !isInRoom(room.stage)) return false;
    Log.i(`[LiveMiniPlayer] 激活浮窗 roomId=${visit.roomId}`);
    const letGo = holdVisit(container, visit);
    this.letGo = () => {
      this.letGo = () => {};
      container.handle(surfacesProvider).dock(picture.surface);
      letGo();
    };
    this.float(picture.surface, titleOf(room) ?? '');
    this.patch({ isOpen: true });
    this.wantSystemWindow(true);
    const page: ScreenContext | null = container.read(roomPageProvider);
    if (page?.isShown) leaveRoomPage(page);
    return true;
  }

  /** Back into the room's page, which finds its visit running. */
  async returnToRoom(): Promise<void> {
    const { container } = this.ref;
    const visit = container.read(currentVisitProvider);
    if (!visit || !this.state.isOpen) return;
    if (this.isReturning)
      return Log.w(`[LiveMiniPlayerHost] 回房进行中，忽略重复触发 roomId=${visit.roomId}`);
    this.isReturning = true;
    Log.i(`[LiveMiniPlayerHost] 小窗回房 roomId=${visit.roomId}`);
    try {
      await container.handle(goRouterProvider).push(LiveRoomRoute.at({ roomId: visit.roomId }));
    } catch (error) {
      Log.e(`[LiveMiniPlayerHost] 小窗回房失败 roomId=${visit.roomId}`, error);
    } finally {
      this.isReturning = false;
    }
  }

  /** The viewer has seen enough. */
  close(): void {
    const { container } = this.ref;
    Log.i('[LiveMiniPlayer] 关闭浮窗并离房');
    void container.read(liveServiceProvider).setAudiencePictureInPictureEnabled(false);
    this.handBack();
    leaveRoom(container);
  }

  private handBack(): void {
    this.letGo();
    this.isReturning = false;
    this.wasAway = false;
    if (!this.ref.isCurrent) return;
    this.patch({ isOpen: false });
    this.followRoom();
  }

  private followRoom(): void {
    const { container } = this.ref;
    const canWatch = isInRoom(container.read(roomProvider).stage);
    if (this.state.isOpen && !canWatch) {
      Log.i('[LiveMiniPlayerHost] 房间不可再最小化，关闭浮窗');
      return this.close();
    }
    const { autoMiniPlayerOnBackground } = container.read(liveAudienceGiftDisplaySettingsProvider);
    this.wantSystemWindow(canWatch && (this.state.isOpen || autoMiniPlayerOnBackground));
  }

  private wantSystemWindow(isWanted: boolean): void {
    if (isWanted === this.isSystemWindowWanted) return;
    this.isSystemWindowWanted = isWanted;
    void this.ref.container.read(liveSystemPipBridgeProvider).setPictureInPicturePreferred(isWanted);
  }

  private float(surface: Surface, title: string): void {
    this.ref.container.handle(surfacesProvider).float(surface, {
      ...placeOfSmallWindow(),
      title,
      closeLabel: pick('关闭小窗', 'Close mini player'),
      onTap: () => void this.returnToRoom(),
      onClose: () => this.close(),
    });
  }

  private followForeground(isInFront: boolean): void {
    if (!isInFront) this.wasAway = this.state.isOpen;
    else if (this.wasAway && !this.state.isSystemWide) void this.returnToRoom();
  }

  private minimiseForSystem(): void {
    this.minimise();
    // The system may say so only after the app has gone.
    this.wasAway = this.state.isOpen;
  }

  private followSystem(isSystemWide: boolean): void {
    this.patch({ isSystemWide });
    this.ref.container.handle(viewerPictureProvider).playBeyondApp(isSystemWide);
    if (isSystemWide) return this.minimiseForSystem();
    if (this.ref.container.read(inForegroundProvider)) return void this.returnToRoom();
    // Whoever expands the system's window is back in the app at once; whoever closes it isn't, and wants no sound either.
    clock.after(MOST_RETURN_MS, () => {
      const isAway = !this.ref.container.read(inForegroundProvider);
      if (isAway && this.ref.isCurrent && this.state.isOpen && !this.state.isSystemWide) this.close();
    });
  }
}

export const smallWindowProvider = provideController('smallWindow', () => new SmallWindow(), {
  keep: 'visit',
});
