import { followPan } from '@/uikit/gestures/follow-pan';
import { HandScroll } from '@/uikit/gestures/hand-scroll';

/**
 * The header lies over the feeds and in none of them: a finger on it scrolls the one that is shown. `hold` stops what runs
 * out after it.
 */
export function scrollFeedFromHeader(
  header: HTMLElement,
  around: HTMLElement,
  shownFeed: () => HTMLElement | undefined,
): { readonly hold: () => void; readonly end: () => void } {
  let hand: HandScroll | null = null;
  const hold = () => hand?.stop();
  around.addEventListener('pointerdown', hold, true);
  const stop = followPan(header, {
    axis: 'y',
    begin: ({ y }) => {
      const feed = shownFeed();
      // At its top the list is pulled to refresh it, and that is somebody else's.
      if (!feed || (y > 0 && feed.scrollTop <= 0)) return false;
      hand = new HandScroll(feed);
      return true;
    },
    move: ({ y }) => hand?.by(-y),
    end: ({ y }) => hand?.fling(-y),
  });
  const end = () => {
    stop();
    hold();
    around.removeEventListener('pointerdown', hold, true);
  };
  return { hold, end };
}
