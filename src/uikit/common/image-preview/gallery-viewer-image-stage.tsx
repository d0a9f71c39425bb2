/*
 * Shows one picture and writes its size and place straight to the element's style whenever the
 * session reports a change, without a render by React. A loaded picture tells the session its
 * natural size. A failed one gives way to a placeholder until the network is back, and then a new
 * element is mounted and painted.
 */
import { type Ref, useLayoutEffect, useRef, useState } from 'react';
import { mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import { MvImageErrorGlyph } from '../image/mv-image-glyphs';
import { TryAgainOnline } from '../image/try-again-online';
import styles from './gallery-viewer.module.css';
import type { GalleryViewerSession } from './gallery-viewer-session';

export interface GalleryViewerImageStageProps {
  readonly session: GalleryViewerSession;
  readonly index: number;
  readonly address: string;
  readonly ref: Ref<HTMLDivElement>;
}

/** One page of the gallery: its picture, zoomed and moved as the session says. */
export function GalleryViewerImageStage({ session, index, address, ref }: GalleryViewerImageStageProps) {
  const picture = useRef<HTMLImageElement>(null);
  const [hasFailed, setFailed] = useState(false);

  // Runs before the browser shows the new element, so it isn't seen unplaced. It depends on the
  // failure too, because the element after a retry is a new one that needs its styles and a
  // listener.
  useLayoutEffect(() => {
    if (hasFailed) return;
    const paint = () => {
      // The page may have left the window of ready pages while this is still mounted, and the page
      // store throws for such an index.
      if (!picture.current || !session.activeIndexes.includes(index)) return;
      const { geometry, transform } = session.pageAt(index);
      const { x, y } = geometry.transformedBounds(transform);
      const { style } = picture.current;
      style.width = `${geometry.imageRect.width}px`;
      style.height = `${geometry.imageRect.height}px`;
      // Until the size is known, the picture keeps its own proportions inside the box.
      style.objectFit = geometry.hasImageSize ? 'fill' : 'contain';
      style.transform = `translate(${x}px, ${y}px) scale(${transform.scale})`;
      style.willChange = session.isMoving ? 'transform' : '';
    };
    paint();
    // What this returns is the effect's cleanup.
    return session.listen(paint);
  }, [session, index, hasFailed]);

  return (
    <div ref={ref} className={styles.page} style={{ left: `${index * 100}%`, width: '100%' }}>
      {address && !hasFailed ? (
        <img
          ref={picture}
          className={styles.picture}
          alt=""
          decoding="async"
          src={address}
          onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) =>
            session.updateImageSize(index, { width, height })
          }
          onError={() => setFailed(true)}
        />
      ) : (
        <div className={`${styles.page} ${styles.failed}`}>
          <MvImageErrorGlyph color={mvSemanticColors.placeholderForeground} />
          {hasFailed && <TryAgainOnline onOnline={() => setFailed(false)} />}
        </div>
      )}
    </div>
  );
}
