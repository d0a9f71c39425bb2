/*
 * Names the providers that belong to a visit, by the role of whoever makes it. Both roles share
 * messaging and the quiet of banners. Several parts, such as shutOutProvider and
 * roomCommandsProvider, yield null and work only through what they listen to.
 */
import type { RoomParts } from '../room/visit/begin-visit';
import { anchorCameraProvider } from './anchor/anchor-camera';
import { followBroadcastProvider } from './anchor/follow-broadcast';
import { ticketNewsProvider } from './entry/ticket-news';
import { unheardRoomProvider } from './entry/watch-unheard-room';
import { roomMessagingProvider } from './messaging/room-messaging';
import { viewerPictureProvider } from './picture/viewer-picture';
import { quietVisitProvider } from './quiet-visit';
import { roomCommandsProvider } from './room-commands';
import { shutOutProvider } from './shut-out';
import { returnOfViewerProvider } from './viewer-present';

/**
 * A kick by command needs two of these: roomCommandsProvider posts the signal, and shutOutProvider
 * hears it and leaves.
 */
export const roomParts: RoomParts = {
  audience: [
    viewerPictureProvider,
    roomMessagingProvider,
    ticketNewsProvider,
    unheardRoomProvider,
    shutOutProvider,
    roomCommandsProvider,
    quietVisitProvider,
    returnOfViewerProvider,
  ],
  anchor: [anchorCameraProvider, roomMessagingProvider, followBroadcastProvider, quietVisitProvider],
};
