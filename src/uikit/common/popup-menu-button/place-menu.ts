import type { ScreenMetrics } from '@/uikit/foundation/screen-metrics';

/** What stays free between a menu and the edges that the device leaves. */
const MARGIN = 8;

export interface Offset {
  readonly x: number;
  readonly y: number;
}

export interface MenuPlace {
  readonly left: number;
  readonly top: number;
  readonly isAbove: boolean;
}

/**
 * Below its button, above it where there is no room below, and always inside the screen. `anchor` is the button, in
 * the screen's coordinates.
 */
export function placeMenu(
  anchor: Pick<DOMRect, 'left' | 'top' | 'bottom'>,
  menu: { readonly width: number; readonly height: number },
  offset: Offset,
  screen: ScreenMetrics,
): MenuPlace {
  const lowest = screen.height - screen.safeBottom - MARGIN - menu.height;
  const rightmost = screen.width - screen.safeRight - MARGIN - menu.width;
  const below = anchor.bottom + offset.y;
  const wanted = below > lowest ? anchor.top - menu.height - offset.y : below;
  const top = Math.max(screen.safeTop + MARGIN, Math.min(wanted, lowest));
  return {
    left: Math.max(screen.safeLeft + MARGIN, Math.min(anchor.left + offset.x, rightmost)),
    top,
    isAbove: top + menu.height <= anchor.top + 1,
  };
}
