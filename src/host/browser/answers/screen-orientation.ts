import { screenOrientationChannel } from '../../channels/screen-orientation';
import { answering } from '../stand-in';

/** A browser window has no orientation to keep: the app stands upright in it by its frame. */
export const standIn = answering(screenOrientationChannel, () => ({ keepPortrait: () => {} }));
