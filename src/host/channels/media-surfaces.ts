import { channel, method } from '../channel';
import { nothing, number, record } from '../shapes';

/** Logical pixels, measured from the top left corner of the web view. */
interface Box {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** Where one of the host's pictures lies, in the view of that id (see `native-views.ts`). */
export interface PicturePlace extends Box {
  readonly viewId: number;
  /** Radius of its rounded corners. */
  readonly corner: number;
  /** One that is higher lies over the others. */
  readonly depth: number;
  /** Covered, it isn't drawn; what it plays goes on, its sound too. */
  readonly isShown: boolean;
  /** Set for the small window, which the host draws over the web view and not beneath it. */
  readonly window: PictureWindow | null;
}

export interface PictureWindow {
  /** A line at its foot, on a dark strip; none when empty. */
  readonly title: string;
  /** What a screen reader says for the button in its top right corner. */
  readonly closeLabel: string;
  /** The finger may drag the window anywhere within this. */
  readonly area: Box;
}

const onView = record({ viewId: number });

/**
 * - `place` tells the new places of those that have moved, once in a frame in which any has. The pictures lie beneath the
 *   web view, which is see-through, and so is each page wherever it shows one.
 * - The host moves the small window with the finger by itself and tells `windowMoved`; a tap that was no drag is
 *   `windowTapped`, one on the button `windowClosed`. It closes nothing by itself: the app does.
 */
export const mediaSurfacesChannel = channel(
  'morvane/media_surfaces',
  { place: method<{ pictures: readonly PicturePlace[] }, void>(nothing) },
  {
    windowTapped: onView,
    windowClosed: onView,
    windowMoved: record({ viewId: number, x: number, y: number }),
  },
);
