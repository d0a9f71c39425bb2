import { useScreen } from '@/router/use-screen';
import { LiveRoomRoute } from '../routes/live-routes';
import styles from './hot-live-room-grid.module.css';
import { LiveCard, type LiveCardBadgeType } from './live-card';

interface RoomOfGrid {
  readonly roomId: string;
  readonly roomName: string | null;
  readonly coverImg: string | null;
  readonly anchorNickName: string | null;
  readonly anchorAvatar: string | null;
  readonly heat: number;
}

export interface HotLiveRoomGridProps<R extends RoomOfGrid> {
  /** The hottest first. */
  readonly rooms: readonly R[];
  readonly onRoomTap: (room: R) => void;
  /** Names what a room is about. */
  readonly typeOf?: (room: R) => string | undefined;
}

const badges: readonly LiveCardBadgeType[] = ['top1', 'top2', 'top3', 'hot'];
const HIGHLIGHTED = 3;

/** Live rooms two by two, of which the first four stand out. */
export function HotLiveRoomGrid<R extends RoomOfGrid>({ rooms, onRoomTap, typeOf }: HotLiveRoomGridProps<R>) {
  const { navigator } = useScreen();
  if (rooms.length === 0) return null;
  return (
    <div className={styles.grid}>
      {rooms.map((room, at) => (
        <LiveCard
          // biome-ignore lint/suspicious/noArrayIndexKey: A room may have moved on to the next page, and come twice.
          key={`${room.roomId}-${at}`}
          coverUrl={room.coverImg ?? ''}
          avatarUrl={room.anchorAvatar ?? ''}
          anchorName={room.anchorNickName || room.roomName || ''}
          title={room.roomName ?? ''}
          viewCount={String(room.heat)}
          badge={badges[at] ?? 'none'}
          type={typeOf?.(room)}
          highlighted={at < HIGHLIGHTED}
          onTap={() => onRoomTap(room)}
          onTapDown={() => navigator.prepare(LiveRoomRoute.at({ roomId: room.roomId }))}
        />
      ))}
    </div>
  );
}
