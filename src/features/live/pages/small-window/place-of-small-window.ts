/*
 * Places the small window from the current screen metrics, scaling its margins from a 375 by 812
 * screen and deriving its height from the width.
 */
import type { SmallWindow } from '@/shared/media/surfaces/surfaces';
import { screenMetrics } from '@/uikit/foundation/screen-metrics';

const UPRIGHT = 9 / 16;

/** The lower right corner, a good third of the screen wide. */
export function placeOfSmallWindow(): Pick<
  SmallWindow,
  'x' | 'y' | 'width' | 'height' | 'corner' | 'margins'
> {
  const { width: across, height: down, safeTop, safeBottom } = screenMetrics.value;
  // At 375 across, 38% is 142.5 and is raised to 150; from about 464 across the cap of 176 holds.
  const width = Math.min(176, Math.max(150, across * 0.38));
  const height = width / UPRIGHT;
  const side = (12 * across) / 375;
  const margins = {
    top: safeTop + (12 * down) / 812,
    right: side,
    bottom: safeBottom + (24 * down) / 812,
    left: side,
  };
  return {
    x: Math.max(side, across - width - side),
    y: Math.max(margins.top, down - height - margins.bottom),
    width,
    height,
    corner: 12,
    margins,
  };
}
