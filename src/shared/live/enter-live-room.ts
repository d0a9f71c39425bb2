import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserLoadingProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { OutdoorStatementGate } from '@/shared/agreements/outdoor-statement-gate';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { homeHotLiveGridRefreshProvider } from '@/shared/shell/reselect-refresh';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

export interface RoomToEnter {
  readonly roomId: string;
  readonly anchorUserId?: string | null;
  /** The live type: outdoor broadcasts ask for a statement first. */
  readonly category?: number | null;
  /** Shown until the picture is there. */
  readonly coverImg?: string | null;
}

/** Opens a live room from wherever somebody sees one. Guests sign in first, and nobody watches themselves. */
export async function enterLiveRoom(screen: ScreenContext, room: RoomToEnter): Promise<void> {
  const { container } = screen;
  const { roomId, anchorUserId, category = null, coverImg } = room;
  if (!roomId || container.read(currentUserLoadingProvider)) return;
  if (!(await ensureCommunityLogin(screen))) return;
  const userId = container.read(currentUserIdProvider);
  if (userId === roomId || userId === anchorUserId) {
    MvToast.show(screen, pick('不能进入自己的直播间', 'You cannot enter your own live room'));
    container.handle(homeHotLiveGridRefreshProvider).bump();
    return;
  }
  if (!(await OutdoorStatementGate.ensureAccepted(screen, category)) || !screen.isShown) return;
  void AppRouteFacade.pushLiveRoom(screen, roomId, coverImg ? { coverUrl: coverImg } : undefined);
}
