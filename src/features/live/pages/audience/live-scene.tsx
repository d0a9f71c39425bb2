import { pick } from '@/core/l10n/pick';
import { useRoom } from '../../room/state/use-room';
import { HintLayer } from '../scene-parts/hint-layer';
import { RoomChrome } from './room-chrome';

/** A viewer in the room: the picture, and over it all that people say, give and see there. */
export function LiveScene() {
  const isHostAway = useRoom(({ stage }) => stage === 'audienceAnchorAway');
  return (
    <>
      {isHostAway && (
        <HintLayer
          isOpaque
          title={pick('主播暂时离开', 'Host is temporarily away')}
          text={pick(
            '休息片刻，更多精彩马上到来',
            'Take a short break. More exciting moments are coming soon.',
          )}
        />
      )}
      <RoomChrome />
    </>
  );
}
