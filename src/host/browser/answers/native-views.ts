import { nativeViewsChannel } from '../../channels/native-views';
import { findView } from '../media/native-view';
import { closeSmallWindow } from '../small-window';
import { answering } from '../stand-in';

export const standIn = answering(nativeViewsChannel, () => {
  let count = 0;
  return {
    create: () => ++count,
    clearVideoFrame({ viewId }) {
      findView(viewId)?.replaceChildren();
      return 0;
    },
    /** The view was the page's element, and has gone with it. Only what was drawn over the page is left. */
    destroyRenderView: ({ viewId }) => closeSmallWindow(viewId),
  };
});
