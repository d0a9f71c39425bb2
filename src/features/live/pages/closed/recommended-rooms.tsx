/*
 * Fetches the hot rooms, leaves out the one that has just closed and others of the same host, and
 * shows up to four in a grid. A tap enters the chosen room. The list is fetched again when one of
 * the two ids changes.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { HotLiveRoomGrid } from '@/shared/content-cards/hot-live-room-grid';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import { getHotLiveRooms, type HotLiveRoom } from '@/shared/ports/home';
import styles from './closed-room.module.css';

const MOST = 4;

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
    // Filtering comes before the cut, so a room that is left out doesn't cost a place. A failure
    // is just logged: on the first load the list stays empty and the section hidden, while the
    // rest of the page goes on working.
    getHotLiveRooms(container).then(
      ({ records }) => setRooms(records.filter(isOther).slice(0, MOST)),
      (error) => Log.w('[ClosedRoom] no other rooms', error),
    );
  }, [container, roomId, anchorId]);
  if (rooms.length === 0) return null;
  return (
    <section className={styles.others}>
      <h2 className={styles.heading}>{pick('为你推荐', 'Recommended for you')}</h2>
      <HotLiveRoomGrid rooms={rooms} onRoomTap={(room) => void enterLiveRoom(screen, room)} />
    </section>
  );
}
