import { provide } from '@/core/state/provider';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { roomProvider } from './room';

/** Lists of live rooms elsewhere in the app learn from it that the visited one has closed. */
export const closedRoomNewsProvider = provide(
  'closedRoomNews',
  (ref) => {
    const room = ref.handle(roomProvider);
    const lists = ref.handle(liveRoomCatalogRefreshProvider);
    let isTold = room.state.isOver;
    const follow = () => {
      const { visit, isOver } = room.state;
      if (isOver && !isTold) lists.notifyRoomClosed(visit?.roomId ?? '');
      isTold = isOver;
    };
    ref.listen(roomProvider, follow);
    // Who hears of the end first may end the visit with it, as the small window does.
    ref.onDispose(follow);
    return null;
  },
  { keep: 'visit' },
);
