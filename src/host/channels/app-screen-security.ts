import { channel, method } from '../channel';
import { nothing } from '../shapes';

/**
 * - `setProtectionEnabled` keeps the screen out of screenshots and recordings, or lets it in again.
 * - `onScreenCaptureChanged` tells with "captured" whether the screen is being recorded now.
 */
export const appScreenSecurityChannel = channel(
  'morvane/app_screen_security',
  { setProtectionEnabled: method<{ enabled: boolean }, void>(nothing) },
  { onScreenCaptureChanged: (capture: unknown) => capture },
);
