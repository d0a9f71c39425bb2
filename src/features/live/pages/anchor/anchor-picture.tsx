import { useEffect } from 'react';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { coverOf } from '../../room/domain/room-facts';
import { isOnAir } from '../../room/domain/room-stages';
import { useRoom } from '../../room/state/use-room';
import { LiveCoverBackdrop } from '../scene-parts/live-cover-backdrop';

export interface AnchorPictureProps {
  /** The cover that the anchor has just chosen, before the broadcast. */
  readonly coverUrl?: string | null;
  /** Another device sends the picture: the camera here stays shut. */
  readonly isSentElsewhere: boolean;
}

/**
 * What the anchor's camera sees, from the preparations to the end of the broadcast, over the room's cover. It opens the
 * camera, and leaves it to the broadcast's end to shut it.
 */
export function AnchorPicture({ coverUrl, isSentElsewhere }: AnchorPictureProps) {
  const session = useHandle(liveEngineSessionProvider);
  const preview = useWatch(liveEngineSessionProvider, (picture) => picture.preview);
  const cover = useRoom(coverOf);
  const isWanted = useRoom(({ stage }) => stage === 'anchorPreparing' || isOnAir(stage)) && !isSentElsewhere;

  useEffect(() => {
    if (!isWanted) return;
    if (preview) void session.resyncAnchorPreviewDevices();
    else void session.startPreview();
  }, [isWanted, preview, session]);

  return (
    <>
      {!(isWanted && preview) && <LiveCoverBackdrop url={coverUrl ?? cover} />}
      <MediaSlot surface={isWanted ? preview : null} style={{ position: 'absolute', inset: 0 }} />
    </>
  );
}
