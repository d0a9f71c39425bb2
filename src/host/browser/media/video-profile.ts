/**
 * The size, frame rate and bit rate of a video.
 */
export interface VideoProfile {
  readonly width: number;
  readonly height: number;
  readonly fps: number;
  /** In kbit/s. */
  readonly bitrate: number;
}
