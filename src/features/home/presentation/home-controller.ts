/*
 * Takes a tap on a live room's card through the checks that come before entering: a known user,
 * not their own room, and an accepted statement for the category. Only then is the room's page
 * pushed. A refresh signal kept for the whole app sits beside it, and is bumped when users tap
 * their own room.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserLoadingProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { OutdoorStatementGate } from '@/shared/agreements/outdoor-statement-gate';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { ReselectRefresh } from '@/shared/shell/reselect-refresh';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';

/** Whoever knows that the lists of live rooms are out of date bumps it. */
export const homeHotLiveGridRefreshProvider = provideController(
  'homeHotLiveGridRefreshProvider',
  () => new ReselectRefresh(),
  { keep: 'app' },
);

interface RoomOfCard {
  readonly roomId: string;
  readonly anchorUserId: string;
  readonly category: number;
  readonly coverImg: string;
}

export const HomeController = {
  /** Opens the room of a card, with the card's cover already in place. */
  async goToLiveRoom(screen: ScreenContext, room: RoomOfCard): Promise<void> {
    const { container } = screen;
    const { roomId, anchorUserId, category, coverImg } = room;
    // While the user is still loading, a missing id doesn't yet mean signed out, so the tap is
    // dropped instead of leading to the login.
    if (!roomId || container.read(currentUserLoadingProvider)) return;
    const userId = container.read(currentUserIdProvider);
    if (!userId) return void AppRouteFacade.pushLogin(screen);
    if (userId === roomId || userId === anchorUserId) {
      MvToast.show(screen, pick('不能进入自己的直播间', 'You cannot enter your own live room'));
      container.handle(homeHotLiveGridRefreshProvider).bump();
      return;
    }
    // The wait may outlast the screen, so it is checked afterwards whether it is still shown
    // before anything is pushed.
    if (!(await OutdoorStatementGate.ensureAccepted(screen, category)) || !screen.isShown) return;
    Log.d(`goToLiveRoom: roomId=${roomId}`);
    void AppRouteFacade.pushLiveRoom(screen, roomId, { coverUrl: coverImg });
  },
};
