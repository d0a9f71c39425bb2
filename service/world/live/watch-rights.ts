import type { World } from '../world';
import type { Broadcast } from './broadcasts';
import { moderation } from './moderation';
import { roomLocks } from './room-locks';
import { tickets } from './tickets';

/** All who haven't signed in are one. The free seconds of a paid room are for those whom the service knows. */
export const GUEST = 'guest';

/** What somebody may do in a broadcast right now. Every answer about a room follows from it, and so does the relay. */
export function watchRights(world: World, broadcast: Broadcast, personId: string) {
  const { room } = broadcast;
  const isShutOut = world
    .get(moderation)
    .against(room, broadcast.id, personId)
    .some(({ kind }) => kind !== 'mute');
  const knowsPassword = world.get(roomLocks).admits(room, personId);
  const hasTicket = world.get(tickets).admits(broadcast, personId);
  const previewLeft =
    hasTicket || personId === GUEST ? 0 : world.get(tickets).previewLeft(broadcast, personId);
  const mayWatch = !isShutOut && knowsPassword && (hasTicket || previewLeft > 0);
  return { isShutOut, knowsPassword, hasTicket, previewLeft, mayWatch };
}
