import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** `keepPortrait` turns the screen upright and keeps it so, however the device is held. */
export const screenOrientationChannel = channel('morvane/screen_orientation', {
  keepPortrait: method<void, void>(nothing),
});
