import type { Vector } from '@/uikit/gestures/vector';

/** What the user was looking at when the gallery opened: a point as fractions of the picture's width and height. */
export interface MvImagePreviewEntryFocus {
  readonly point: Vector;
}

export const MvImagePreviewEntryFocus = {
  /** Any other focus counts as none. */
  isValid({ point }: MvImagePreviewEntryFocus): boolean {
    return [point.x, point.y].every((fraction) => fraction >= 0 && fraction <= 1);
  },
};
