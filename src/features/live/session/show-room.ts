/**
 * A visit lives as long as somebody shows its room: a page, or the small window after it. Whoever shows it last ends it
 * by letting go, and with it everything that belongs to the room.
 */
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import type { Visit } from '../room/domain/visit';
import { beginVisit } from '../room/visit/begin-visit';
import { currentVisitProvider } from '../room/visit/current-visit';
import { viewerEntryProvider } from './entry/viewer-entry';
import { roomPageProvider } from './leave-room';

const shownByProvider = provide('shownBy', () => new Set<object>(), { keep: 'visit' });

/** For who shows the room that is visited now. Answers how to let go. */
export function holdVisit(container: Container, visit: Visit): () => void {
  const shownBy = container.handle(shownByProvider);
  const holder = {};
  shownBy.add(holder);
  return () => {
    if (shownBy.delete(holder) && shownBy.size === 0) container.handle(currentVisitProvider).end(visit);
  };
}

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
