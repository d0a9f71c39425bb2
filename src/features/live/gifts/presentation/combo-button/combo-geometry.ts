import { mvScale } from '@/uikit/foundation/theme/mv-theme';

/** The button's measures in this screen's pixels. */
export interface ComboGeometry {
  /** Half of the square that a finger can hit. */
  readonly half: number;
  readonly innerRadius: number;
  /** The side of the bolt's square. */
  readonly bolt: number;
  readonly badgeWidth: number;
  readonly badgeHeight: number;
  readonly badgeCorner: number;
  /** From the square's upper edge to the badge's lower one. */
  readonly badgeGap: number;
  readonly chevronWidth: number;
  readonly chevronHeight: number;
  /** How far a chevron rises. */
  readonly travel: number;
  /** One unit of the design's width, for lines. */
  readonly unit: number;
}

export function comboGeometry(): ComboGeometry {
  const { width: w, height: h, radius: r } = mvScale;
  return {
    half: w(36),
    innerRadius: w(31),
    bolt: Math.min(w(34), h(31)),
    badgeWidth: w(31),
    badgeHeight: h(18),
    badgeCorner: r(4),
    badgeGap: h(3),
    chevronWidth: w(16),
    chevronHeight: h(16),
    travel: h(9 + 3 + 47) + w(36),
    unit: w(1),
  };
}
