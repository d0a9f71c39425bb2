import type { ScreenContext } from '@/router/screen-context';
import { HomeRoute } from '@/shared/routes/home-routes';

/** Closes a room's page and all that lies over it, from wherever it was opened. The visit ends with it (`show-room.ts`). */
export function leaveRoomPage(screen: ScreenContext): void {
  screen.closeAbove();
  if (screen.canPop) screen.close();
  else screen.navigator.go(HomeRoute.at());
}
