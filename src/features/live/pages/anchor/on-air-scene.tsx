/*
 * Stacks the anchor's room layers while the broadcast runs, followed by a status block with the
 * encoder panel, the quality notice and the recovery hint. Recovery adds the dimming and the hint,
 * trying on thins out the layers, and a countdown puts its overlay last.
 */
import { pick } from '@/core/l10n/pick';
import { roomLayerNames } from '../../room/layers/room-layers';
import places from '../../room/layers/room-places.module.css';
import { useRoom } from '../../room/state/use-room';
import { useInVisit } from '../../room/visit/use-visit';
import { liveStartProvider } from '../../session/anchor/start-live';
import { tryingOnProvider } from '../anchor-sheets/beauty-sheet';
import { HintLayer } from '../scene-parts/hint-layer';
import { layersOf } from '../scene-parts/layers-of';
import { LiveObsCredentialPanel } from './encoder-credentials';
import styles from './on-air-scene.module.css';
import { LiveStartCountdownOverlay } from './start-countdown';
import { LiveAnchorQualityNotice } from './uplink-notice';

/**
 * Built once at module load, so the layer components keep their identity and are not remounted at
 * each render.
 */
const layers = layersOf('anchor');

/** The anchor in the running broadcast: what people say and give there, and how the picture is doing. */
export function OnAirScene() {
  // The stage alone is not enough: while feedback is 'none', a recovery shows neither dimming nor
  // hint.
  const isRecovering = useRoom(({ stage, feedback }) => stage === 'anchorRecovering' && feedback !== 'none');
  const isTryingOn = useInVisit(tryingOnProvider, (isOpen) => isOpen);
  // The end time is also the overlay's key, so a countdown with another end time mounts it afresh
  // and starts again from 3.
  const countdownEndsAt = useInVisit(liveStartProvider, (state) => state.countdownEndsAt);
  return (
    <>
      {isRecovering && <div className={styles.dimmed} />}
      <div className={`${styles.stack} ${places.places}`} data-room-layers>
        {roomLayerNames.map((name) => {
          // While the anchor is trying on, only the header stays. A name without an anchor layer
          // is undefined as well, and the check below draws nothing for it.
          const Layer = isTryingOn && name !== 'header' ? undefined : layers[name];
          return (
            Layer && (
              <div key={name} className={styles.layer}>
                <Layer />
              </div>
            )
          );
        })}
      </div>
      <div className={`${styles.status} ${places.places}`}>
        <LiveObsCredentialPanel />
        <LiveAnchorQualityNotice />
        {isRecovering && (
          <HintLayer
            isInFlow
            title={pick('直播恢复中', 'Stream recovering')}
            text={pick(
              '正在检查推流状态，请保持直播页打开',
              'Checking the stream status. Please keep this page open.',
            )}
          />
        )}
      </div>
      {countdownEndsAt !== null && <LiveStartCountdownOverlay key={countdownEndsAt} />}
    </>
  );
}
