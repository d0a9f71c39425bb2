/*
 * Draws one picture of an album as an image with two tap surfaces: one opens the picture, the
 * other toggles whether it is chosen. The tile keeps no state of its own. It reads its place among
 * the chosen from the visit it is given, and a tap on the mark goes back to that visit, which then
 * redraws the tiles whose place has changed.
 */
import { pick } from '@/core/l10n/pick';
import type { AlbumAsset } from '@/host/channels/album';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { AlbumVisit } from './album-visit';
import styles from './asset-tile.module.css';
import { useAlbumVisit } from './use-album-visit';

export interface AssetTileProps {
  readonly visit: AlbumVisit;
  readonly asset: AlbumAsset;
  /** The picture itself was tapped, not its mark. */
  readonly onView: () => void;
}

/** A picture of the album, with the mark that chooses it. */
export function AssetTile({ visit, asset, onView }: AssetTileProps) {
  // Gives the place in the order of `selected`, or -1 when not chosen. A plain number is equal to
  // itself on the next read, whereas a fresh object or array returned here would look like a
  // change every time.
  const place = useAlbumVisit(visit, ({ selected }) => selected.findIndex(({ id }) => id === asset.id));
  const isSelected = place >= 0;
  return (
    <div className={isSelected ? `${styles.tile} ${styles.selected}` : styles.tile}>
      <MvLocalImage image={asset.thumbnail} width="100%" height="100%" />
      <SelectedBackdrop name={asset.title} onTap={onView} />
      <SelectIndicator
        isSelected={isSelected}
        number={isSelected && visit.maxAssets !== 1 ? place + 1 : null}
        onTap={() => visit.toggle(asset)}
      />
    </div>
  );
}

function SelectedBackdrop({ name, onTap }: { name: string | null; onTap: () => void }) {
  return (
    <MvTapSurface
      className={styles.backdrop}
      aria-label={`${pick('查看图片', 'View picture')} ${name ?? ''}`}
      onTap={onTap}
    />
  );
}

/**
 * `number` is also null when only one picture may be chosen, so it can't stand in for
 * `isSelected`.
 */
interface SelectIndicatorProps {
  readonly isSelected: boolean;
  /** Which of the chosen ones it is. */
  readonly number: number | null;
  readonly onTap: () => void;
}

function SelectIndicator({ isSelected, number, onTap }: SelectIndicatorProps) {
  return (
    <MvTapSurface
      className={styles.indicator}
      role="checkbox"
      aria-checked={isSelected}
      aria-label={pick('选择', 'Select')}
      onTap={onTap}
    >
      {number}
      <span className={styles.circle}>
        <LineGlyph path="M16 54 40 78 84 26" strokeWidth={12} />
      </span>
    </MvTapSurface>
  );
}
