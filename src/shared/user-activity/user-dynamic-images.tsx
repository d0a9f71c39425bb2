/*
 * Lays pictures out in a grid whose cell size and column count follow from how many there are, and
 * spreads the gallery's opener on each cell.
 */
import type { CSSProperties } from 'react';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { useGallery } from '@/uikit/common/image-preview/use-gallery';
import { r } from '@/uikit/foundation/design-units';
import styles from './user-dynamic-images.module.css';

const MOST_SHOWN = 9;
const CORNERS = r(4);

/** One picture large, four in a square, all others in rows of three. In the gallery are all of them. */
export function UserDynamicImages({ images }: { readonly images: readonly string[] }) {
  // Gets the whole list, before the cut to `MOST_SHOWN`: of 12 pictures the grid shows 9, and the
  // gallery has 12.
  const gallery = useGallery(images, CORNERS);
  // Two pictures fall to the last case and fill two of three columns.
  const [size, columns] = images.length === 1 ? ['204px', 1] : images.length === 4 ? [r(105), 2] : [r(88), 3];
  const grid: CSSProperties & Record<'--size', string> = {
    '--size': size,
    gridTemplateColumns: `repeat(${columns}, var(--size))`,
  };
  return (
    <div className={styles.images} style={grid}>
      {gallery.slice(0, MOST_SHOWN).map(({ url, key, opener }) => (
        <div key={key} className={styles.image} {...opener}>
          <MvNetImage url={url} width="100%" height="100%" borderRadius={CORNERS} errorView={null} />
        </div>
      ))}
    </div>
  );
}
