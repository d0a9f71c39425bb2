import styles from './background-layer.module.css';
import { SoftBlob } from './soft-blob';

export interface MvAppScaffoldThreeColorsVariant1LayerProps {
  /** Moves the spots, in pixels: for a strip that shows the same ground as the page that it lies on. */
  readonly offset?: { readonly x: number; readonly y: number };
  /** Draws the page's own colour beneath them. */
  readonly withBaseFill?: boolean;
}

const circle = { width: 180, height: 180, top: -90, blur: 60 };

/** Peach, yellow and pink light from above. It fills what it stands in. */
export function MvAppScaffoldThreeColorsVariant1Layer({
  offset = { x: 0, y: 0 },
  withBaseFill = false,
}: MvAppScaffoldThreeColorsVariant1LayerProps) {
  const isPlace = Number.isFinite(offset.x) && Number.isFinite(offset.y);
  return (
    <div className={styles.layer} style={{ background: withBaseFill ? '#fafafc' : undefined }}>
      <div
        className={styles.layer}
        style={{ translate: isPlace ? `${offset.x}px ${offset.y}px` : undefined }}
      >
        <SoftBlob {...circle} color="#ffcba633" left={90} />
        <SoftBlob {...circle} color="#ffc92833" right={-90} />
        <SoftBlob {...circle} color="#ff50dc33" left={-90} />
      </div>
    </div>
  );
}
