import { lookAtScrolling } from './look-at-scrolling';

/** For the scroll events of a list: asks for more when less than so many pixels are left below what is seen. */
export const loadAhead = (pixels: number, loadMore: () => unknown) =>
  lookAtScrolling((list) => {
    if (list.scrollHeight - list.clientHeight - list.scrollTop < pixels) void loadMore();
  });
