import { provide } from '@/core/state/provider';
import { liveRoomCatalogRefreshProvider } from '@/shared/shell/live-room-catalog-refresh';
import { roomProvider } from './room';

/** Lists of live rooms elsewhere in the app learn from it that the visited one has closed. */
export const closedRoomNewsProvider = provide(
  'closedRoomNews',
  (ref) => {
    const { container } = ref;
    const roomId = container.read(roomProvider).visit?.roomId ?? '';
    const stop = container.listen(
      roomProvider,
      ({ isOver }) => isOver,
      (isOver) => isOver && container.handle(liveRoomCatalogRefreshProvider).notifyRoomClosed(roomId),
    );
    ref.onDispose(stop);
    return null;
  },
  { keep: 'visit' },
);
