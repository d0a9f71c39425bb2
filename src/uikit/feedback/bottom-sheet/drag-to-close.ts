import { followVerticalDrag } from '@/uikit/core/overlay/vertical-drag';
import { followPan } from '@/uikit/gestures/follow-pan';
import { HandScroll } from '@/uikit/gestures/hand-scroll';
import { canScroll, scrollerBetween } from '@/uikit/gestures/scrollers';

/** Dragged this far, or thrown this fast (pixels a second), it closes. */
const FAR = 80;
const FAST = 700;

export interface DragToClose {
  /** Shows it this many pixels below its place. */
  readonly place: (offset: number) => void;
  /** Asks it to close. Where it may not, it returns to its place. */
  readonly close: () => Promise<boolean>;
  /** A list in it pulls it down too, once it is at its top. */
  readonly contentPulls?: boolean;
}

/** Lets a finger pull something down and away. Only the way down counts: what was pulled far enough closes. */
export function dragToClose(element: HTMLElement, { place, close, contentPulls }: DragToClose): () => void {
  let offset = 0;
  const put = (next: number) => {
    offset = next;
    place(offset);
  };
  const end = async (speed: number) => {
    if (!((offset >= FAR || speed >= FAST) && (await close()))) put(0);
  };
  if (contentPulls) return pullWithContent(element, { offset: () => offset, put, end });
  return followVerticalDrag(element, {
    move: (pixels) => put(offset + Math.max(0, pixels)),
    end,
    cancel: () => put(0),
  });
}

/** One finger scrolls the list back and then pulls the sheet; pushed up again, the sheet comes home first. */
function pullWithContent(
  element: HTMLElement,
  sheet: { offset: () => number; put: (offset: number) => void; end: (speed: number) => void },
): () => void {
  let content: HandScroll | null = null;
  let hasScrolled = false;
  return followPan(element, {
    axis: 'y',
    sharesWithScrollers: true,
    hold: (from) => {
      hasScrolled = false;
      const isCaught = content?.isMoving === true && scrollerBetween(from, element) !== null;
      content?.stop();
      return isCaught;
    },
    begin: ({ y }, from) => {
      const scroller = scrollerBetween(from, element);
      if (y <= 0 || (scroller && canScroll(scroller, 'y', y))) {
        hasScrolled = true;
        return false;
      }
      content = scroller && new HandScroll(scroller);
      return true;
    },
    move: ({ y }) => {
      const wanted = sheet.offset() + (y > 0 && content ? content.by(-y) * -1 : y);
      sheet.put(Math.max(0, wanted));
      if (wanted < 0) content?.by(-wanted);
    },
    end: ({ y }) => {
      if (sheet.offset() === 0 && content) return content.fling(-y);
      // Who throws a list back to its top doesn't mean the sheet.
      if (hasScrolled && y >= FAST) return sheet.put(0);
      sheet.end(y);
    },
    cancel: () => sheet.put(0),
  });
}
