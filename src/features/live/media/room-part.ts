/*
 * Lists the video quality provider among the parts of an anchor's room.
 */
import type { RoomParts } from '../room/visit/begin-visit';
import { liveAnchorVideoQualityProvider } from './presentation/anchor/live-anchor-video-quality';

export const roomParts: RoomParts = {
  anchor: [liveAnchorVideoQualityProvider],
};
