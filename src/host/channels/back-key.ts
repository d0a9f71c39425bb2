import { channel } from '../channel';
import { nothing } from '../shapes';

/**
 * `pressed` tells that the user wants to go back, by the device's key or by a swipe from its edge. The host itself does
 * nothing then: where nothing is left to close, the app calls `close` of `morvane/app_lifecycle`.
 */
export const backKeyChannel = channel('morvane/back_key', {}, { pressed: nothing });
