import { type CSSProperties, useId } from 'react';
import { useScreen } from '@/router/use-screen';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { flightTag } from '@/uikit/flight/use-flight';
import { r } from '@/uikit/foundation/design-units';
import styles from './user-dynamic-images.module.css';

const MOST_SHOWN = 9;
const CORNERS = r(4);

/** One picture large, four in a square, all others in rows of three. In the gallery are all of them. */
export function UserDynamicImages({ images }: { readonly images: readonly string[] }) {
  const screen = useScreen();
  const scope = useId();
  const heroTags = images.map((_, index) => `${scope}${index}`);
  const open = (initialIndex: number) =>
    MvImagePreview.show(
      screen,
      images.map((url) => ({ sourceType: 'network', url })),
      {
        initialIndex,
        heroTags,
        heroTransitions: images.map(() => ({
          shape: 'roundedRectangle',
          borderRadius: CORNERS,
          fit: 'cover',
        })),
      },
    );
  const [size, columns] = images.length === 1 ? ['204px', 1] : images.length === 4 ? [r(105), 2] : [r(88), 3];
  const grid: CSSProperties & Record<'--size', string> = {
    '--size': size,
    gridTemplateColumns: `repeat(${columns}, var(--size))`,
  };
  return (
    <div className={styles.images} style={grid}>
      {images.slice(0, MOST_SHOWN).map((url, index) => (
        <div
          key={heroTags[index]}
          className={styles.image}
          {...MvImagePreview.opener(() => open(index))}
          {...flightTag(heroTags[index])}
        >
          <MvNetImage url={url} width="100%" height="100%" borderRadius={CORNERS} errorView={null} />
        </div>
      ))}
    </div>
  );
}
