/*
 * Shows avatars, freshly painted pictures of extreme proportions and stored post pictures, each
 * able to open larger. The painted ones are made in the browser after mounting and reach the
 * reader as object URLs, so that reader appears only once they are ready. The page owns those URLs
 * and releases them when it goes away.
 */
import { useEffect, useState } from 'react';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvImageReader } from '@/uikit/common/image/mv-image-reader';
import styles from './gallery-page.module.css';
import { paintPanorama } from './paint-panorama';

/**
 * Width and height in pixels, from four times as wide as tall to more than seven times as tall as
 * wide.
 */
const SHAPES = [
  [4000, 1000],
  [1080, 8000],
  [1080, 1440],
  [1600, 1200],
] as const;

const POSTS = ['cat', 'sea', 'coffee', 'flowers', 'city', 'stars'];

/** Pictures of every shape that open in the gallery: for trying it and for measuring it. */
export function GalleryPage() {
  const [painted, setPainted] = useState<readonly string[]>([]);
  // The cleanup waits on the same promise as the display, so leaving before painting has finished
  // still releases the URLs once they exist. Without it, their image data would stay in memory for
  // the life of the document.
  useEffect(() => {
    const addresses = Promise.all(SHAPES.map(([width, height]) => paintPanorama(width, height)));
    void addresses.then(setPainted);
    return () => void addresses.then((all) => all.forEach(URL.revokeObjectURL));
  }, []);
  // Common to both readers, so they differ only in images, title and layout.
  const layout = { initiallyExpanded: true, collapsible: true, spacing: 8, tileSize: 82 } as const;
  return (
    <main className={styles.page}>
      <div className={styles.shelf}>
        <MvAvatar url="/pictures/avatar/woman/7.webp" size={64} enablePreview heroTagPrefix="round" />
        <MvAvatar
          url="/pictures/avatar/animal/3.webp"
          size={64}
          shape="roundedSquare"
          cornerRadius={12}
          borderWidth={2}
          enablePreview
          heroTagPrefix="square"
        />
      </div>
      {painted.length > 0 && (
        <MvImageReader title="4000 × 1000, 1080 × 8000 …" images={painted} layout="horizontal" {...layout} />
      )}
      <MvImageReader
        images={[...POSTS.map((theme) => `/pictures/post/${theme}/1.webp`), '/pictures/not/there.webp']}
        layout="wrap"
        {...layout}
      />
    </main>
  );
}
