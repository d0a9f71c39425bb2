import { channel, method } from '../channel';
import { orNull, text } from '../shapes';

export interface PhotoLimits {
  /** In pixels; the photo keeps its shape. */
  readonly maxWidth: number;
  readonly maxHeight: number;
  /** Of the JPEG, from 0 to 100. */
  readonly quality: number;
}

/**
 * The device's own camera screen.
 *
 * - `takePhoto` answers the photo's path when the user is content with one, null when the user leaves without. It fails
 *   with `camera_access_denied` where the application may not use the camera.
 */
export const cameraChannel = channel('morvane/camera', {
  takePhoto: method<PhotoLimits, string | null>(orNull(text)),
});
