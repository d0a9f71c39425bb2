/*
 * Lists the providers that belong to a visit, by role; the small window is for the audience alone.
 */
import type { RoomParts } from '../room/visit/begin-visit';
import { userCardOpenerProvider } from './sheets/user-card/show-live-online-avatar-sheet';
import { smallWindowProvider } from './small-window/small-window';

export const roomParts: RoomParts = {
  audience: [smallWindowProvider, userCardOpenerProvider],
  anchor: [userCardOpenerProvider],
};
