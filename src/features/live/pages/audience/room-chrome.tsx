/*
 * Stacks the audience's room layers over the picture and lets the viewer clear them away. The
 * clear-screen hook works on the stack through its ref and reports when it is cleared; two buttons
 * then appear, one to leave the room and one to bring the layers back.
 */
import { useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type RoomLayerName, roomLayerNames } from '../../room/layers/room-layers';
import places from '../../room/layers/room-places.module.css';
import { leaveRoomPage } from '../../session/leave-room';
import { CloseButton } from '../chrome/header/close-button';
import { layersOf } from '../scene-parts/layers-of';
import styles from './room-chrome.module.css';
import { useClearScreen } from './use-clear-screen';

/**
 * Made once at module load, so that the layers are not remounted when the screen is cleared or
 * restored.
 */
const layers = layersOf('audience');

/** These move aside with the finger. The others are told by time, and rest until the screen is full again. */
const moving: readonly RoomLayerName[] = ['chat', 'header', 'ticketCard', 'bottomBar'];

/** Everything that areas draw over the picture. A finger pushes it aside, and there is the picture alone. */
export function RoomChrome() {
  const screen = useScreen();
  const stack = useRef<HTMLDivElement>(null);
  const { isCleared, exit } = useClearScreen(stack);
  return (
    <div ref={stack} className={`${styles.stack} ${places.places}`} data-room-layers>
      {roomLayerNames.map((name) => {
        const Layer = layers[name];
        // The kind is only a class name. Cleared layers are not taken out of the tree here, so
        // they keep their state until they return.
        const kind = moving.includes(name) ? styles.moving : styles.resting;
        // Not every name need have a layer for the audience; one without is skipped, with no empty
        // wrapper.
        if (!Layer) return null;
        return (
          <div key={name} className={`${styles.layer} ${kind}`} data-layer={name}>
            <Layer />
          </div>
        );
      })}
      {isCleared && (
        <>
          <CloseButton
            isAlone
            label={pick('离开直播间', 'Leave live room')}
            onTap={() => leaveRoomPage(screen)}
          />
          <MvTapSurface
            className={styles.exit}
            onTap={exit}
            aria-label={pick('退出清屏', 'Exit clear screen')}
          >
            <LineGlyph path="M38 12v26h-26 M62 12v26h26 M38 88v-26h-26 M62 88v-26h26" strokeWidth={8} />
          </MvTapSurface>
        </>
      )}
    </div>
  );
}
