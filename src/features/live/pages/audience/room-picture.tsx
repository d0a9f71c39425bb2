import { useWatch } from '@/core/state/react-binding';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { coverOf } from '../../room/domain/room-facts';
import { useRoom } from '../../room/state/use-room';
import { currentVisitProvider } from '../../room/visit/current-visit';
import { useInVisit, useVisit } from '../../room/visit/use-visit';
import { viewerPictureProvider } from '../../session/picture/viewer-picture';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';
import styles from './audience-live-page.module.css';

/** The room's moving picture, or its cover while there is none. `coverUrl`: known before the room is. */
export function RoomPicture({ coverUrl }: { readonly coverUrl: string | null | undefined }) {
  const visit = useVisit();
  const cover = useRoom(coverOf);
  const picture = useInVisit(viewerPictureProvider, (now) => now);
  // The page of a room that one has left slides out with its cover.
  const isOver = useWatch(currentVisitProvider, (running) => running !== visit);
  return (
    <>
      <MediaSlot surface={picture?.surface ?? null} className={styles.picture} />
      {(isOver || !picture?.isSeen) && <LiveCoverBackdrop url={coverUrl ?? cover} />}
    </>
  );
}
