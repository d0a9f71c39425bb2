import type { ReactNode } from 'react';
import { AdaptiveNetworkImageAspectRatio } from '@/shared/pictures/adaptive-network-image-aspect-ratio';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvCard } from '@/uikit/layout/card/mv-card';
import styles from './search-result-cards.module.css';

export interface SearchResultCardShellProps {
  readonly imageUrl: string;
  /** Lies over the picture. */
  readonly overlay?: ReactNode;
  readonly children: ReactNode;
  readonly onTap: () => void;
}

/** What all results with a picture have in common: the picture in its own shape, and a few lines below. */
export function SearchResultCardShell({ imageUrl, overlay, children, onTap }: SearchResultCardShellProps) {
  return (
    <MvCard radius={6} padding={0} onTap={onTap}>
      <AdaptiveNetworkImageAspectRatio
        imageUrl={imageUrl}
        initialAspectRatio={1}
        builder={(aspectRatio) => (
          <div className={styles.picture} style={{ aspectRatio }}>
            <MvNetImage url={imageUrl} width="100%" height="100%" />
            {overlay}
          </div>
        )}
      />
      <div className={styles.body}>{children}</div>
    </MvCard>
  );
}
