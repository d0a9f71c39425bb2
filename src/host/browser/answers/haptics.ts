/*
 * Vibrates for 10 or 20 milliseconds, and does nothing where the browser can't.
 */
import { hapticsChannel } from '../../channels/haptics';
import { answering } from '../stand-in';

const MS = { light: 10, medium: 20 };

export const standIn = answering(hapticsChannel, () => ({
  impact({ strength }) {
    navigator.vibrate?.(MS[strength]);
  },
}));
