import type { ScreenContext } from '@/router/screen-context';
import type { Visit } from '../room/domain/visit';
import { beginVisit } from '../room/visit/begin-visit';
import { currentVisitProvider } from '../room/visit/current-visit';
import { viewerEntryProvider } from './entry/viewer-entry';
import { holdVisit } from './hold-visit';
import { roomPageProvider } from './leave-room';

/** Goes on with the visit that is on, when it is to this room and the viewer sees it just now. Otherwise a new one begins. */
export function showRoom(screen: ScreenContext, roomId: string): { visit: Visit; letGo: () => void } {
  const { container } = screen;
  const running = container.read(currentVisitProvider);
  const isThere = running?.role === 'audience' && running.roomId === roomId;
  const visit = isThere ? running : beginVisit(container, 'audience', roomId);
  const letGo = holdVisit(container, visit);
  container.handle(roomPageProvider).isOn(screen);
  if (!isThere) void container.handle(viewerEntryProvider).enter(screen);
  const stop = screen.navigator.subscribe(() => !screen.isShown && end());
  const end = () => {
    stop();
    letGo();
  };
  return { visit, letGo: end };
}
