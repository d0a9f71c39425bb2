import { ownMuteProvider } from '../room/state/own-mute';
import type { RoomParts } from '../room/visit/begin-visit';
import { ownPresenceProvider } from './speech/own-presence';

export const roomParts: RoomParts = {
  audience: [ownMuteProvider, ownPresenceProvider],
  anchor: [ownPresenceProvider],
};
