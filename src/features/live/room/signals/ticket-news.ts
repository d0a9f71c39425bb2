import type { ImLiveRoomTicketEnvelope } from '@/shared/im/live-room/im-live-room-event-envelope';
import { roomSignal } from './room-signal';

/** The room has begun or ceased to cost something, or somebody is let in for nothing. */
export const ticketNewsSignal = roomSignal<ImLiveRoomTicketEnvelope>('ticketNews');
