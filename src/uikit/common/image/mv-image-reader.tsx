/*
 * Shows a set of picture addresses as tiles, either bare or beneath a title that can fold them
 * away. `MvImageReader` cleans the addresses and keeps the folding state; `Thumbnails` asks
 * `useGallery` for an opener for each tile and draws it. Blank addresses are dropped before that,
 * so a tile's index is also its picture's index in the gallery.
 */
import { type CSSProperties, useState } from 'react';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { h, r } from '@/uikit/foundation/design-units';
import { cssLength, type Length } from '@/uikit/foundation/length';
import { mvRadius, mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { useGallery } from '../image-preview/use-gallery';
import { MvChevronGlyph } from './mv-image-glyphs';
import styles from './mv-image-reader.module.css';
import { MvNetImage } from './mv-net-image';

export type MvImageReaderLayout = 'wrap' | 'horizontal';

interface Thumbnails {
  readonly layout: MvImageReaderLayout;
  /** Between the pictures, and after the title. */
  readonly spacing: Length;
  /** Between wrapped rows. */
  readonly runSpacing?: Length;
  readonly tileSize: Length;
  readonly tileBorderRadius?: Length;
}

export interface MvImageReaderProps extends Thumbnails {
  /** Paths or addresses; blank ones are left out. */
  readonly images: readonly string[];
  /** Without a title the pictures are always there. */
  readonly title?: string;
  readonly titleWidth?: Length;
  /**
   * Read on the first render only; a later change has no effect. It matters only beneath a title.
   */
  readonly initiallyExpanded: boolean;
  /** A tap on the title shows and hides the pictures. */
  readonly collapsible: boolean;
  /** Around the pictures, beneath a title. */
  readonly contentPadding?: CSSProperties['padding'];
}

/** Pictures as small squares that open in the gallery. */
export function MvImageReader({
  images,
  title,
  titleWidth,
  initiallyExpanded,
  collapsible,
  contentPadding = `${h(10)} 0 0`,
  ...thumbnails
}: MvImageReaderProps) {
  const [isExpanded, setExpanded] = useState(initiallyExpanded);
  // Turns true at the first unfolding and never back. Pictures folded from the start are therefore
  // not even mounted, while those once shown stay mounted when they are folded again.
  const [isDrawn, setDrawn] = useState(initiallyExpanded);
  const addresses = images.map((image) => image.trim()).filter(Boolean);
  // Has to stay below the hooks above, which must run on every render. The gallery's hooks are in
  // `Thumbnails`, so they aren't skipped by this return.
  if (addresses.length === 0) return null;
  const pictures = <Thumbnails images={addresses} {...thumbnails} />;
  // An empty title counts as none; `contentPadding` isn't applied here.
  if (!title) return pictures;
  const toggle = () => {
    setExpanded(!isExpanded);
    setDrawn(true);
  };
  return (
    <div className={styles.reader}>
      <MvTapSurface
        className={styles.header}
        style={{ gap: thumbnails.spacing }}
        borderRadius={mvRadius.small}
        onTap={collapsible ? toggle : undefined}
        aria-expanded={collapsible ? isExpanded : undefined}
      >
        <div className={styles.title} style={{ width: titleWidth }}>
          <MvTypography text={title} size="bodyMedium" />
        </div>
        {collapsible && (
          <div className={styles.chevron}>
            <MvChevronGlyph color={mvSemanticColors.textSecondary} up={isExpanded} size={r(20)} />
          </div>
        )}
      </MvTapSurface>
      <div className={isExpanded ? `${styles.fold} ${styles.expanded}` : styles.fold}>
        <div>{isDrawn && <div style={{ padding: contentPadding }}>{pictures}</div>}</div>
      </div>
    </div>
  );
}

function Thumbnails({
  images,
  layout,
  spacing,
  runSpacing = spacing,
  tileSize,
  tileBorderRadius = mvRadius.small,
}: Thumbnails & { readonly images: readonly string[] }) {
  // The gallery gets the same radius as the tiles, so that a flight starts from the corners that
  // are seen.
  const gallery = useGallery(images, tileBorderRadius);
  // CSS takes the gap between rows first, then the one between columns: `runSpacing` 12 and
  // `spacing` 8 set rows 12 apart and neighbours 8.
  return (
    <div className={styles[layout]} style={{ gap: `${cssLength(runSpacing)} ${cssLength(spacing)}` }}>
      {gallery.map(({ url, key, opener }) => (
        <div key={key} {...opener}>
          <MvNetImage url={url} width={tileSize} height={tileSize} borderRadius={tileBorderRadius} />
        </div>
      ))}
    </div>
  );
}
