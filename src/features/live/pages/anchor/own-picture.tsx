/*
 * Keeps the media slot mounted whether or not there is a preview, and draws the room's cover after
 * it until the picture can be seen.
 */
import { useWatch } from '@/core/state/react-binding';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { coverOf } from '../../room/domain/room-facts';
import { useRoom } from '../../room/state/use-room';
import { useInVisit } from '../../room/visit/use-visit';
import { anchorCameraProvider } from '../../session/anchor/anchor-camera';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';
import styles from './own-picture.module.css';

/** What the anchor's camera sees, or the cover while it sees nothing. */
export function OwnPicture() {
  const preview = useWatch(liveEngineSessionProvider, (state) => state.preview);
  // A preview alone does not remove the cover: while this flag is false the cover is drawn even
  // though the slot already has its surface.
  const isSeen = useInVisit(anchorCameraProvider, (isOpen) => isOpen);
  const cover = useRoom(coverOf);
  return (
    <>
      <MediaSlot surface={preview} className={styles.picture} />
      {!(preview && isSeen) && <LiveCoverBackdrop url={cover} />}
    </>
  );
}
