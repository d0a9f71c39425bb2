/*
 * Lists the providers of a visit by role: presence and catch-up for both, the own mute for
 * viewers.
 */
import { ownMuteProvider } from '../room/state/own-mute';
import type { RoomParts } from '../room/visit/begin-visit';
import { roomCatchUpProvider } from './room-channel/room-catch-up';
import { ownPresenceProvider } from './speech/own-presence';

export const roomParts: RoomParts = {
  audience: [ownMuteProvider, ownPresenceProvider, roomCatchUpProvider],
  anchor: [ownPresenceProvider, roomCatchUpProvider],
};
