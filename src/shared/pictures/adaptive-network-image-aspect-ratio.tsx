import { type ReactNode, type SyntheticEvent, useReducer } from 'react';
import { loadPicture } from '@/uikit/common/image/load-picture';
import type { Size } from '@/uikit/flight/rect';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import styles from './adaptive-network-image-aspect-ratio.module.css';

/** Ratios are width ÷ height. */
export interface AspectRatioLimits {
  readonly minAspectRatio?: number;
  readonly maxAspectRatio?: number;
  /** For what is no ratio. */
  readonly fallbackAspectRatio?: number;
}

export interface AdaptiveNetworkImageAspectRatioProps extends AspectRatioLimits {
  /** A path on the server or a whole address; blank means that there is no picture. */
  readonly imageUrl: string;
  /** Until the picture has been measured, and if it can't be had. */
  readonly initialAspectRatio: number;
  readonly builder: (ratio: number) => ReactNode;
}

/** Width ÷ height of the pictures that have been measured: a card that comes again has its shape at once. */
const measured = new Map<string, number>();

/** Ends when the shape of the picture is known, or when it can't be. */
export async function measurePicture(address: string): Promise<void> {
  if (!address || measured.has(address)) return;
  const size = await loadPicture(address);
  if (size) remember(address, size);
}

function remember(address: string, { width, height }: Size): void {
  if (width > 0 && height > 0) measured.set(address, width / height);
}

/** Lets a card follow the shape of the picture that it shows, as far as that is a sensible one. */
export function AdaptiveNetworkImageAspectRatio({
  imageUrl,
  initialAspectRatio,
  builder,
  ...limits
}: AdaptiveNetworkImageAspectRatioProps) {
  const address = resolveImageUrl(imageUrl);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const ratio = measured.get(address) ?? initialAspectRatio;
  const measure = ({ target }: SyntheticEvent) => {
    // What lies over the picture may hold others.
    if (!(target instanceof HTMLImageElement) || target.getAttribute('src') !== address) return;
    remember(address, { width: target.naturalWidth, height: target.naturalHeight });
    if (measured.get(address) !== ratio) redraw();
  };
  return (
    <div className={styles.measured} onLoadCapture={measure}>
      {builder(withinLimits(ratio, limits))}
    </div>
  );
}

export function withinLimits(
  ratio: number,
  { minAspectRatio = 9 / 16, maxAspectRatio = 16 / 9, fallbackAspectRatio = 1 }: AspectRatioLimits = {},
): number {
  const isRatio = Number.isFinite(ratio) && ratio > 0;
  return Math.max(minAspectRatio, Math.min(maxAspectRatio, isRatio ? ratio : fallbackAspectRatio));
}
