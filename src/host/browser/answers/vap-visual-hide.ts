/*
 * Shows or hides the picture of a video by its view id; an id without a video is ignored.
 */
import { vapVisualHideChannel } from '../../channels/vap-visual-hide';
import { alphaVideos } from '../alpha-videos';
import { answering } from '../stand-in';

export const standIn = answering(vapVisualHideChannel, () => ({
  setHideVisual([viewId, hide]) {
    const video = alphaVideos.get(viewId);
    if (video) video.isHidden = hide;
  },
}));
