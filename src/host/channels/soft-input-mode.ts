import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** Whether the keyboard lies over the page, which keeps its size, or takes its room from the page. */
export const softInputModeChannel = channel('morvane/soft_input_mode', {
  setKeyboardOverlayEnabled: method<{ enabled: boolean }, void>(nothing),
});
