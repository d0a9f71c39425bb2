import type { RoomParts } from '../room/visit/begin-visit';
import { ticketNewsProvider } from './entry/ticket-news';
import { unheardRoomProvider } from './entry/watch-unheard-room';
import { roomMessagingProvider } from './messaging/room-messaging';
import { viewerPictureProvider } from './picture/viewer-picture';
import { shutOutProvider } from './shut-out';

export const roomParts: RoomParts = {
  audience: [
    viewerPictureProvider,
    roomMessagingProvider,
    ticketNewsProvider,
    unheardRoomProvider,
    shutOutProvider,
  ],
};
