/*
 * Answers 'pip' while a picture-in-picture window is open, otherwise null.
 */
import { liveVisibilityChannel } from '../../channels/live-visibility';
import { answering } from '../stand-in';

export const standIn = answering(liveVisibilityChannel, () => ({
  resolveVisibilityMode: () => (document.pictureInPictureElement ? 'pip' : null),
}));
