/*
 * Shows the picked pictures as tiles with a remove mark, followed by an add tile as long as there
 * is room for more. It keeps no list of its own: the parent owns the addresses and changes them
 * when a callback reports a tap.
 */
import { pick } from '@/core/l10n/pick';
import { RemovePictureMark } from '@/shared/pictures/remove-picture-mark';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { r } from '@/uikit/foundation/design-units';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './image-picker-grid.module.css';
import { MOST_POST_IMAGES } from './pick-post-images';

interface ImagePickerGridProps {
  /** Addresses of uploaded pictures. */
  readonly images: readonly string[];
  readonly onAdd: () => void;
  /**
   * Gets the position in `images`, not the address.
   */
  readonly onRemove: (index: number) => void;
}

export function ImagePickerGrid({ images, onAdd, onRemove }: ImagePickerGridProps) {
  // Each tile gets the whole list and its own index: the third one passes 2, so its preview can
  // lead on to the neighbours.
  const previews = images.map((url) => ({ sourceType: 'network', url }) as const);
  return (
    <div className={styles.grid}>
      {images.map((image, index) => (
        <div key={image} className={styles.tile}>
          <MvNetImage
            url={image}
            width="100%"
            height="100%"
            borderRadius={8}
            enablePreview
            previewImages={previews}
            previewInitialIndex={index}
          />
          <RemovePictureMark size={r(16)} onRemove={() => onRemove(index)} />
        </div>
      ))}
      {images.length < MOST_POST_IMAGES && (
        <MvTapSurface className={styles.add} aria-label={pick('添加图片', 'Add picture')} onTap={onAdd}>
          <LineGlyph path="M1 50H99M50 1V99" strokeWidth={6.25} />
        </MvTapSurface>
      )}
    </div>
  );
}
