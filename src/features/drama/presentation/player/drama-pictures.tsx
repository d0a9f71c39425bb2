/*
 * Lays one video surface per pager seat and moves it with the page that the seat carries at the
 * moment. Seats stay mounted while episodes change on them.
 */
import { useHandle, useWatch } from '@/core/state/react-binding';
import { VodCorePlayerWidget } from '@/shared/media/vod/vod-core-player-widget';
import { FLICK_SEATS, FlickPage, pageOnSeat } from '@/uikit/pager/flick-pager';
import type { DramaPlayer } from './drama-player-controller';
import { useVideoStage } from './use-video-stage';

/** The films themselves. They lie beneath the page, in one surface, and go where its pages go. */
export function DramaPictures({ player }: { readonly player: DramaPlayer }) {
  return Array.from({ length: FLICK_SEATS }, (_, seat) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: Seats stay.
    <Picture key={seat} player={player} seat={seat} />
  ));
}

function Picture({ player, seat }: { readonly player: DramaPlayer; readonly seat: number }) {
  const { pages } = useHandle(player);
  const index = useWatch(player, ({ at, first }) => pageOnSeat(seat, at, first));
  // Undefined when the state has no film for this seat; the page is then placed without a player
  // in it.
  const token = useWatch(player, ({ films }) => films[seat]?.token);
  // Null from the moment a seat loads another episode until that film tells its shape, so the old
  // proportions aren't kept.
  const stage = useVideoStage(useWatch(player, ({ films }) => films[seat]?.aspectRatio ?? null));
  return (
    <FlickPage position={pages.position} index={index}>
      <div data-film={seat} style={{ position: 'absolute', ...stage }}>
        {token && <VodCorePlayerWidget controller={token} />}
      </div>
    </FlickPage>
  );
}
