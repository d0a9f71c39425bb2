/*
 * Turns the card's properties into the corner radius, padding, background and shadow of one
 * MvTapSurface around the children. It keeps no state, and the tap handler is passed on as it
 * came, undefined included.
 */
import type { ReactNode } from 'react';
import type { Length } from '@/uikit/foundation/length';
import { mvRadius, mvSemanticColors, mvSpace, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';

export interface MvCardProps {
  readonly children: ReactNode;
  readonly onTap?: (() => void) | undefined;
  readonly padding?: Length;
  readonly radius?: Length;
  readonly backgroundColor?: string;
  /** How high it floats, by its shadow. */
  readonly elevation?: number;
}

/** A filled, rounded surface that can be tapped as a whole. */
export function MvCard({
  children,
  onTap,
  padding = mvSpace.space16,
  radius = mvRadius.small,
  backgroundColor = mvSemanticColors.bgContainer,
  elevation = 0,
}: MvCardProps) {
  // The blur is twice the offset: an elevation of 4 gives `0 4px 8px`. Zero or less sets no
  // shadow.
  const boxShadow = elevation > 0 ? `0 ${elevation}px ${2 * elevation}px ${mvStateLayers.shadow}` : undefined;
  return (
    <MvTapSurface
      borderRadius={radius}
      style={{ padding, background: backgroundColor, boxShadow }}
      onTap={onTap}
    >
      {children}
    </MvTapSurface>
  );
}
