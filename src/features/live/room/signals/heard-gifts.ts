import { EventStream } from '@/core/async/event-stream';
import { provide } from '@/core/state/provider';
import type { ImRoomGiftMessage } from '@/shared/im/live-room/im-room-gift-message';

/** Each gift that is given in the room, as it comes. Nothing is kept for who listens later. */
export const heardGiftsProvider = provide('heardGifts', () => new EventStream<ImRoomGiftMessage>(), {
  keep: 'visit',
});
