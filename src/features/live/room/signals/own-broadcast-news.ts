import type {
  ImLiveRoomStateChangedEnvelope,
  ImLiveRuntimeDirtyEnvelope,
} from '@/shared/im/live-room/im-live-room-event-envelope';
import { roomSignal } from './room-signal';

/** Something has happened to the anchor's own broadcast: only a reading of it tells what. */
export const ownBroadcastNewsSignal = roomSignal<ImLiveRuntimeDirtyEnvelope | ImLiveRoomStateChangedEnvelope>(
  'ownBroadcastNews',
);
