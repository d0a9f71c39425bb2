import { useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { tapTarget } from '@/uikit/tap-surface/tap-target';
import { RemovePictureMark } from '../pictures/remove-picture-mark';
import styles from './mv-selectable-image-strip.module.css';
import { type Reordering, reorderByDrag } from './reorder-by-drag';

export interface MvSelectableImageStripProps {
  /** Stored paths or addresses. Where they can be put into another order, each is there once. */
  readonly images: readonly string[];
  readonly onAdd: () => void;
  readonly onRemove: (index: number) => void;
  /** With it, a tile that is held can be carried to another place; both are told. */
  readonly onReorder?: ((from: number, to: number) => void) | undefined;
  readonly maxCount: number;
  /** In design units, as is the room between two tiles. */
  readonly itemSize?: number;
  readonly spacing?: number;
  readonly showAddTileWhenFull?: boolean;
}

/** A row of uploaded pictures to look at, to take away, and to add to. The list is the caller's. */
export function MvSelectableImageStrip({
  images,
  onAdd,
  onRemove,
  onReorder,
  maxCount,
  itemSize = 68,
  spacing = 8,
  showAddTileWhenFull = false,
}: MvSelectableImageStripProps) {
  const row = useRef<HTMLDivElement>(null);
  const reordering = useRef<Reordering | null>(null);
  const newest = useRef(onReorder);
  newest.current = onReorder;
  const canReorder = onReorder !== undefined;
  useEffect(() => {
    if (!canReorder) return;
    const started = reorderByDrag(row.current as HTMLElement, (from, to) => newest.current?.(from, to));
    reordering.current = started;
    return () => {
      reordering.current = null;
      started.stop();
    };
  }, [canReorder]);

  const size = w(itemSize);
  return (
    <div
      ref={row}
      className={canReorder ? `${styles.strip} ${styles.sortable}` : styles.strip}
      style={{ gap: w(spacing) }}
    >
      {images.map((image, index) => (
        <div
          key={canReorder ? image : `${index}-${image}`}
          {...tapTarget({ onLongPress: canReorder ? () => reordering.current?.lift(index) : undefined })}
          data-tile=""
          className={styles.tile}
          style={{ width: size, height: size }}
        >
          <MvNetImage
            url={image}
            width="100%"
            height="100%"
            enablePreview
            previewImages={images.map((url) => ({ sourceType: 'network', url }))}
            previewInitialIndex={index}
          />
          <RemovePictureMark className={styles.remove} inset={0} onRemove={() => onRemove(index)}>
            <span className={styles.mark}>
              <LineGlyph path="M6 6 94 94M94 6 6 94" strokeWidth={22} />
            </span>
          </RemovePictureMark>
        </div>
      ))}
      {(images.length < maxCount || showAddTileWhenFull) && (
        <MvTapSurface className={styles.add} aria-label={pick('添加图片', 'Add picture')} onTap={onAdd}>
          <MvSvg icon={AppSvgIcon.icAddPhoto} size={size} />
        </MvTapSurface>
      )}
    </div>
  );
}
