import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { LiveCard } from '@/shared/content-cards/live-card';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { getHotLiveRooms, type HotLiveRoom } from '@/shared/ports/home';
import styles from './closed-room.module.css';

const MOST = 4;
const badges = ['top1', 'top2', 'top3', 'hot'] as const;

export interface RecommendedRoomsProps {
  readonly roomId: string;
  readonly anchorId: string;
}

/** Other rooms that are live now. Without any there is nothing to see of it. */
export function RecommendedRooms({ roomId, anchorId }: RecommendedRoomsProps) {
  const container = useContainer();
  const screen = useScreen();
  const [rooms, setRooms] = useState<readonly HotLiveRoom[]>([]);
  useEffect(() => {
    const isOther = (room: HotLiveRoom) => room.roomId !== roomId && room.anchorUserId !== anchorId;
    getHotLiveRooms(container).then(
      ({ records }) => setRooms(records.filter(isOther).slice(0, MOST)),
      (error) => Log.w('[ClosedRoom] no other rooms', error),
    );
  }, [container, roomId, anchorId]);
  if (rooms.length === 0) return null;
  return (
    <section className={styles.others}>
      <h2 className={styles.heading}>{pick('为你推荐', 'Recommended for you')}</h2>
      <div className={styles.rooms}>
        {rooms.map((room, at) => (
          <LiveCard
            key={room.roomId}
            coverUrl={room.coverImg ?? ''}
            avatarUrl={room.anchorAvatar ?? ''}
            anchorName={room.anchorNickName || room.roomName || ''}
            title={room.roomName ?? ''}
            viewCount={String(room.heat)}
            badge={badges[at] ?? 'none'}
            onTap={() => void AppRouteFacade.pushLiveRoom(screen, room.roomId, { coverUrl: room.coverImg })}
          />
        ))}
      </div>
    </section>
  );
}
