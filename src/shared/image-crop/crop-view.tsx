/*
 * Lays out the stage, the room and the frame with its corners, then hands the elements to
 * `followCropping`, which puts the picture in and moves things without rendering again.
 */
import { useLayoutEffect, useRef } from 'react';
import type { CropSession } from './crop-session';
import { followCropping } from './crop-stage';
import styles from './crop-view.module.css';

/**
 * Each name serves twice: as the `data-corner` that a pressed corner is recognised by, and as its
 * style class.
 */
const CORNERS = ['topLeft', 'topRight', 'bottomLeft', 'bottomRight'] as const;

export function CropView({ session }: { session: CropSession }) {
  const stage = useRef<HTMLDivElement>(null);
  const room = useRef<HTMLDivElement>(null);
  const frame = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!stage.current || !room.current || !frame.current) return;
    // The returned function is the effect's cleanup, so a new session doesn't leave the old
    // picture and listeners behind.
    return followCropping(session, { stage: stage.current, room: room.current, frame: frame.current });
  }, [session]);
  return (
    <div ref={stage} className={styles.stage}>
      <div ref={room} className={styles.room} />
      <div ref={frame} className={styles.frame}>
        {CORNERS.map((corner) => (
          <div key={corner} data-corner={corner} className={`${styles.corner} ${styles[corner]}`} />
        ))}
      </div>
    </div>
  );
}
