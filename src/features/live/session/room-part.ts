import type { RoomParts } from '../room/visit/begin-visit';
import { unheardRoomProvider } from './entry/watch-unheard-room';
import { roomMessagingProvider } from './messaging/room-messaging';
import { viewerPictureProvider } from './picture/viewer-picture';

export const roomParts: RoomParts = {
  audience: [viewerPictureProvider, roomMessagingProvider, unheardRoomProvider],
};
