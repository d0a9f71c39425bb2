import { followVerticalDrag } from '@/uikit/core/overlay/vertical-drag';

/** Dragged this far, or thrown this fast (pixels a second), it closes. */
const FAR = 80;
const FAST = 700;

export interface DragToClose {
  /** Shows it this many pixels below its place. */
  readonly place: (offset: number) => void;
  /** Asks it to close. Where it may not, it returns to its place. */
  readonly close: () => Promise<boolean>;
}

/** Lets a finger pull something down and away. Only the way down counts: what was pulled far enough closes. */
export function dragToClose(element: HTMLElement, { place, close }: DragToClose): () => void {
  let offset = 0;
  const put = (next: number) => {
    offset = next;
    place(offset);
  };
  return followVerticalDrag(element, {
    move: (pixels) => put(offset + Math.max(0, pixels)),
    end: async (speed) => {
      if (!((offset >= FAR || speed >= FAST) && (await close()))) put(0);
    },
    cancel: () => put(0),
  });
}
