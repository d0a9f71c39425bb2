import type { RoomLayers } from '../room/layers/room-layers';
import { AudienceBottomBar } from './chrome/bars/audience-bottom-bar';
import { LiveStreamingBottomBar } from './chrome/bars/live-streaming-bottom-bar';
import { LiveRoomHeader } from './chrome/header/live-room-header';
import { LiveStreamingHeader } from './chrome/header/live-streaming-header';

export const roomLayers: RoomLayers = {
  audience: { header: LiveRoomHeader, bottomBar: AudienceBottomBar },
  anchor: { header: LiveStreamingHeader, bottomBar: LiveStreamingBottomBar },
};
