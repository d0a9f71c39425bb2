import { EventStream } from '@/core/async/event-stream';
import { provide } from '@/core/state/provider';
import type { ImLiveRoomSystemNoticeEnvelope } from '@/shared/im/live-room/im-live-room-message-envelope';

/** What the room is told of the anchor's fan club and its members' levels. Nothing is kept for who listens later. */
export const heardClubNewsProvider = provide(
  'heardClubNews',
  () => new EventStream<ImLiveRoomSystemNoticeEnvelope>(),
  { keep: 'visit' },
);
