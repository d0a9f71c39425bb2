import type { Container } from '@/core/state/container';
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { HomeRoute } from '@/shared/routes/home-routes';
import { currentVisitProvider } from '../room/visit/current-visit';

class RoomPage extends Controller<ScreenContext | null> {
  protected override build(): null {
    return null;
  }

  isOn(screen: ScreenContext): void {
    this.state = screen;
  }
}

/** The page that shows the visited room, or showed it last. */
export const roomPageProvider = provideController('roomPage', () => new RoomPage(), { keep: 'visit' });

/** Leaves the visited room, whatever shows it. */
export function leaveRoom(container: Container): void {
  const page = container.read(roomPageProvider);
  if (page?.isShown) return leaveRoomPage(page);
  container.handle(currentVisitProvider).end();
}

/** Closes a room's page and all that lies over it, from wherever it was opened. The visit ends with it (`show-room.ts`). */
export function leaveRoomPage(page: ScreenContext): void {
  page.closeAbove();
  if (page.canPop) page.close();
  else page.navigator.go(HomeRoute.at());
}
