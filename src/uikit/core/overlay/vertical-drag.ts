import { followPan } from '@/uikit/gestures/follow-pan';
import { scrollerThatFollows } from '@/uikit/gestures/scrollers';

/** Down is positive. */
export interface VerticalDrag {
  /** How far the finger went since the last call. */
  readonly move: (pixels: number) => void;
  /** It let go, at so many pixels a second. */
  readonly end: (speed: number) => void;
  /** The drag was taken away. */
  readonly cancel: () => void;
}

/**
 * Lets a finger, or a mouse, drag a whole panel up or down. A list in it keeps the finger even at its end: who throws
 * it back to its start doesn't mean the panel.
 */
export function followVerticalDrag(panel: HTMLElement, { move, end, cancel }: VerticalDrag): () => void {
  return followPan(panel, {
    axis: 'y',
    begin: ({ y }, from) => !scrollerThatFollows(from, panel, 'y', -y),
    move: ({ y }) => move(y),
    end: ({ y }) => end(y),
    cancel,
  });
}
