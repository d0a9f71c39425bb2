/*
 * Lists which components make up the chrome around a live room for each role, as one table typed
 * by the room's own RoomLayers.
 */
import type { RoomLayers } from '../room/layers/room-layers';
import { AudienceBottomBar } from './chrome/bars/audience-bottom-bar';
import { LiveStreamingBottomBar } from './chrome/bars/live-streaming-bottom-bar';
import { LiveRoomHeader } from './chrome/header/live-room-header';
import { LiveStreamingHeader } from './chrome/header/live-streaming-header';
import { AudiencePreviewTicketCard } from './chrome/ticket-card/audience-preview-ticket-card';

/**
 * The anchor has no ticketCard, so whoever reads that entry must expect it to be absent for this
 * role.
 */
export const roomLayers: RoomLayers = {
  audience: {
    header: LiveRoomHeader,
    ticketCard: AudiencePreviewTicketCard,
    bottomBar: AudienceBottomBar,
  },
  anchor: { header: LiveStreamingHeader, bottomBar: LiveStreamingBottomBar },
};
