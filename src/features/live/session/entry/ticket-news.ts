/** What happens when the room begins to cost something, ceases to, or lets somebody in for nothing. */
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { ImLiveRoomTicketEnvelope } from '@/shared/im/live-room/im-live-room-event-envelope';
import { shouldConsumeTicketFreeGrantChanged } from '../../room/domain/live-moderation';
import { hear } from '../../room/signals/room-signal';
import { ticketNewsSignal } from '../../room/signals/ticket-news';
import { infoRefreshProvider } from '../../room/state/info-refresh';
import { recordRefreshProvider } from '../../room/state/record-refresh';
import { roomProvider } from '../../room/state/room';

/**
 * The news says that something has changed; the room and the broadcast say what it means for this viewer. Whether the
 * picture goes on, counts free seconds or ends at the gate follows from them.
 */
export const ticketNewsProvider = provide(
  'ticketNews',
  (ref) => {
    const { container } = ref;
    const room = ref.handle(roomProvider);
    const info = ref.handle(infoRefreshProvider);
    const record = ref.handle(recordRefreshProvider);
    const take = async ({ type, userId }: ImLiveRoomTicketEnvelope) => {
      const isForMe = shouldConsumeTicketFreeGrantChanged(userId, container.read(currentUserIdProvider));
      if (type === 'ticket_free_grant_changed' && !isForMe) return;
      Log.i(`[LiveController] 处理门票 IM type=${type} roomId=${room.state.visit?.roomId}`);
      await info.readAgain();
      await record.refreshLiveRuntimeV2FromDirty();
    };
    ref.onDispose(hear(container, ticketNewsSignal, (news) => void take(news)));
    return null;
  },
  { keep: 'visit' },
);
