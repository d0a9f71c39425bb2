/*
 * Lets the on-screen keyboard lie over the page instead of shrinking it, through the
 * VirtualKeyboard API.
 */
import { softInputModeChannel } from '../../channels/soft-input-mode';
import { HostUnsupportedError } from '../../host-errors';
import { answering } from '../stand-in';

export const standIn = answering(softInputModeChannel, () => ({
  setKeyboardOverlayEnabled({ enabled }) {
    const { virtualKeyboard } = navigator as { virtualKeyboard?: { overlaysContent: boolean } };
    // Not every browser has this API; the caller then gets an error.
    if (!virtualKeyboard)
      throw new HostUnsupportedError(softInputModeChannel.name, 'setKeyboardOverlayEnabled');
    virtualKeyboard.overlaysContent = enabled;
  },
}));
