/*
 * Draws a tappable cover with a title and a subtitle below it. The box around the cover takes its
 * shape from the aspect ratio that the builder receives, and the image fills that box.
 */
import { AdaptiveNetworkImageAspectRatio } from '@/shared/pictures/adaptive-network-image-aspect-ratio';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { mvRadius } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './drama-card.module.css';

export interface DramaCardProps {
  readonly coverUrl: string;
  /** Width ÷ height, until the cover has been measured. */
  readonly coverAspectRatio: number;
  readonly title: string;
  /**
   * When left out, no inline colour is set and the style sheet decides.
   */
  readonly titleColor?: string;
  readonly subtitle: string;
  readonly onTap: () => void;
}

/** A short drama in a grid: its cover as it is, and two lines. */
export function DramaCard({
  coverUrl,
  coverAspectRatio,
  title,
  titleColor,
  subtitle,
  onTap,
}: DramaCardProps) {
  // The given ratio is passed twice, as the initial one and as the fallback, so the card keeps
  // that shape when no measured one is to be had.
  return (
    <MvTapSurface onTap={onTap}>
      <AdaptiveNetworkImageAspectRatio
        imageUrl={coverUrl}
        initialAspectRatio={coverAspectRatio}
        fallbackAspectRatio={coverAspectRatio}
        builder={(aspectRatio) => (
          <div style={{ aspectRatio }}>
            <MvNetImage url={coverUrl} width="100%" height="100%" borderRadius={mvRadius.small} />
          </div>
        )}
      />
      <div className={styles.title} style={{ color: titleColor }}>
        {title}
      </div>
      <div className={styles.subtitle}>{subtitle}</div>
    </MvTapSurface>
  );
}
