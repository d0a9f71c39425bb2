import { useWatch } from '@/core/state/react-binding';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { coverOf } from '../../room/domain/room-facts';
import { useRoom } from '../../room/state/use-room';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';
import styles from './own-picture.module.css';

/** What the anchor's camera sees, or the cover where there is none. */
export function OwnPicture() {
  const preview = useWatch(liveEngineSessionProvider, (state) => state.preview);
  const cover = useRoom(coverOf);
  return preview ? (
    <MediaSlot surface={preview} className={styles.picture} />
  ) : (
    <LiveCoverBackdrop url={cover} />
  );
}
