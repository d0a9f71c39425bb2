import { channel, method } from '../channel';
import { nothing } from '../shapes';

/** `setAwake` keeps the screen lit although nobody touches it, until it is told otherwise. */
export const screenAwakeChannel = channel('morvane/screen_awake', {
  setAwake: method<{ isAwake: boolean }, void>(nothing),
});
