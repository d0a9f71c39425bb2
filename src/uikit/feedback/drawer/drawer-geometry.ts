import type { Axis, Vector } from '@/uikit/gestures/vector';

/** The edge that a drawer comes from. */
export type MvDrawerPlacement = 'left' | 'right' | 'top' | 'bottom';

/** The axis that it moves along, and the way to its hiding place: 1 is right or down. */
export const drawerSides: Record<MvDrawerPlacement, { readonly axis: Axis; readonly out: 1 | -1 }> = {
  left: { axis: 'x', out: -1 },
  right: { axis: 'x', out: 1 },
  top: { axis: 'y', out: -1 },
  bottom: { axis: 'y', out: 1 },
};

/** How much of a finger's way, or speed, opens the drawer; what closes it is negative. */
export function openingPart(placement: MvDrawerPlacement, way: Vector): number {
  const { axis, out } = drawerSides[placement];
  return way[axis] === 0 ? 0 : -out * way[axis];
}

/** Pixels a second. */
const THROWN = 700;

/** Where it goes when a finger lets go of the panel. In the middle it closes. */
export function opensAfterPanelDrag(progress: number, openingSpeed: number): boolean {
  return progress > 0.5 && openingSpeed > -THROWN;
}

/** Where it goes when a finger lets go of the page. In the middle it opens. */
export function opensAfterPageDrag(progress: number, openingSpeed: number): boolean {
  return progress >= 0.5 || openingSpeed >= THROWN;
}
