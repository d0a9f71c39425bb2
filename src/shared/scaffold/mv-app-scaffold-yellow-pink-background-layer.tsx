import styles from './background-layer.module.css';
import { SoftBlob } from './soft-blob';

export interface MvAppScaffoldYellowPinkBackgroundLayerProps {
  /** Moves both spots, in pixels. */
  readonly offset?: { readonly x: number; readonly y: number };
}

/**
 * Yellow at one upper corner and pink at the other, both fading downwards: so a spot looks like a paler one that sits a
 * little higher. It fills what it stands in.
 */
export function MvAppScaffoldYellowPinkBackgroundLayer({
  offset,
}: MvAppScaffoldYellowPinkBackgroundLayerProps) {
  return (
    <div className={styles.layer}>
      <div style={{ translate: offset && `${offset.x}px ${offset.y}px` }}>
        <SoftBlob color="#ffedd49e" width={264} height={211} left={-30} top={-80} angle={-14.19} />
        <SoftBlob color="#eedcfb9e" width={267} height={205} right={-30} top={-60} angle={29.177} />
      </div>
    </div>
  );
}
