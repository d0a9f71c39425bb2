import { lookAtScrolling } from '@/uikit/gestures/look-at-scrolling';

/** So much of the way down, the next page is asked for. */
const NEAR = 0.65;

/** For the scroll events of a list. */
export function loadMoreNearEnd(feed: { loadMore(): Promise<void> }) {
  return lookAtScrolling((list) => {
    const way = list.scrollHeight - list.clientHeight;
    if (way > 0 && list.scrollTop >= NEAR * way) void feed.loadMore();
  });
}
