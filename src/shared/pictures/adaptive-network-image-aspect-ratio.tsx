import { type ReactNode, useEffect, useReducer } from 'react';
import { loadPicture } from '@/uikit/common/image/load-picture';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';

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
  if (size) measured.set(address, size.width / size.height);
}

/** Lets a card follow the shape of its picture, as far as that is a sensible one. */
export function AdaptiveNetworkImageAspectRatio({
  imageUrl,
  initialAspectRatio,
  builder,
  ...limits
}: AdaptiveNetworkImageAspectRatioProps) {
  const address = resolveImageUrl(imageUrl);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (measured.has(address)) return;
    let isWanted = true;
    void measurePicture(address).then(() => {
      if (isWanted && (measured.get(address) ?? initialAspectRatio) !== initialAspectRatio) redraw();
    });
    return () => {
      isWanted = false;
    };
  }, [address, initialAspectRatio]);
  return builder(withinLimits(measured.get(address) ?? initialAspectRatio, limits));
}

export function withinLimits(
  ratio: number,
  { minAspectRatio = 9 / 16, maxAspectRatio = 16 / 9, fallbackAspectRatio = 1 }: AspectRatioLimits = {},
): number {
  const isRatio = Number.isFinite(ratio) && ratio > 0;
  return Math.max(minAspectRatio, Math.min(maxAspectRatio, isRatio ? ratio : fallbackAspectRatio));
}
