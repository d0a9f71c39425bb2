import { type EncoderSettings, videoResolutions } from '@/host/channels/live-cloud-pusher';

/** What a broadcast is sent as, best first: its size and what the SDK calls it, pictures a second, kbit/s. */
export const liveAnchorVideoProfiles = {
  blueLight: { width: 1080, height: 1920, resolution: '1920x1080', fps: 30, bitrate: 3000, minBitrate: 1000 },
  ultraHd: { width: 720, height: 1280, resolution: '1280x720', fps: 25, bitrate: 1500, minBitrate: 600 },
  hd: { width: 720, height: 1280, resolution: '1280x720', fps: 20, bitrate: 1000, minBitrate: 400 },
  sd: { width: 540, height: 960, resolution: '960x540', fps: 15, bitrate: 600, minBitrate: 250 },
  smooth: { width: 360, height: 640, resolution: '640x360', fps: 15, bitrate: 400, minBitrate: 200 },
  lowBandwidth: { width: 180, height: 320, resolution: '320x180', fps: 15, bitrate: 180, minBitrate: 100 },
} as const;

export type LiveAnchorVideoProfile = keyof typeof liveAnchorVideoProfiles;
/** The profiles that a user can ask for by name. */
export type LiveVideoQualityLevel = Exclude<LiveAnchorVideoProfile, 'smooth' | 'lowBandwidth'>;

export function encoderSettingsOf(profile: LiveAnchorVideoProfile): EncoderSettings {
  const { resolution, fps, bitrate, minBitrate } = liveAnchorVideoProfiles[profile];
  return {
    videoResolution: videoResolutions[resolution],
    videoResolutionMode: 1,
    videoFps: fps,
    videoBitrate: bitrate,
    minVideoBitrate: minBitrate,
  };
}
