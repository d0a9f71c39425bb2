import { type ReactNode, useEffect, useState } from 'react';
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

/** Lets a card follow the shape of its picture, as far as that is a sensible one. */
export function AdaptiveNetworkImageAspectRatio({
  imageUrl,
  initialAspectRatio,
  builder,
  ...limits
}: AdaptiveNetworkImageAspectRatioProps) {
  const address = resolveImageUrl(imageUrl);
  const [measured, setMeasured] = useState<{ readonly address: string; readonly ratio: number } | null>(null);
  useEffect(() => {
    if (!address) return;
    let isWanted = true;
    void loadPicture(address).then((size) => {
      if (isWanted && size) setMeasured({ address, ratio: size.width / size.height });
    });
    return () => {
      isWanted = false;
    };
  }, [address]);
  const ratio = measured?.address === address ? measured.ratio : initialAspectRatio;
  return builder(withinLimits(ratio, limits));
}

export function withinLimits(
  ratio: number,
  { minAspectRatio = 9 / 16, maxAspectRatio = 16 / 9, fallbackAspectRatio = 1 }: AspectRatioLimits = {},
): number {
  const isRatio = Number.isFinite(ratio) && ratio > 0;
  return Math.max(minAspectRatio, Math.min(maxAspectRatio, isRatio ? ratio : fallbackAspectRatio));
}
