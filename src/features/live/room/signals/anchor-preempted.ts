import type { ImLiveRoomAnchorPreemptedEnvelope } from '@/shared/im/live-room/im-live-room-event-envelope';
import { roomSignal } from './room-signal';

/** Another device may have taken this anchor's broadcast. */
export const anchorPreemptedSignal = roomSignal<ImLiveRoomAnchorPreemptedEnvelope>('anchorPreempted');
