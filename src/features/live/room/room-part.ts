/*
 * Lists the providers a visit brings, by role; free seconds concern the audience alone.
 */
import { closedRoomNewsProvider } from './state/closed-room-news';
import { freeSecondsProvider } from './state/free-seconds';
import type { RoomParts } from './visit/begin-visit';

export const roomParts: RoomParts = {
  audience: [freeSecondsProvider, closedRoomNewsProvider],
  anchor: [closedRoomNewsProvider],
};
