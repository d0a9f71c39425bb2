import { channel, method } from '../channel';
import { number, orNull, record, text } from '../shapes';

/** The SDK's numbers for the sizes that the app sends, by their long and their short side. */
export const videoResolutions = {
  '320x180': 6,
  '640x360': 8,
  '960x540': 9,
  '1280x720': 10,
  '1920x1080': 11,
} as const;

export interface EncoderSettings {
  readonly videoResolution: number;
  /** Upright. */
  readonly videoResolutionMode: 1;
  readonly videoFps: number;
  /** In kbit/s. */
  readonly videoBitrate: number;
  readonly minVideoBitrate: number;
}

type Of<T = unknown> = { readonly identifier: string } & T;
const call = <A = unknown>() => method<Of<A>, number | null>(orNull(number));

/**
 * Sends the phone's picture and sound. Each call names the pusher and answers a result code, 0 for success.
 *
 * - `startPush` answers as soon as the address is accepted. What comes of it is told by "onPushStatusUpdate": a status of
 *   "1" connecting, "2" connected, "3" reconnecting, "0" disconnected.
 * - `startCamera` and `startMicrophone` are followed by "onCaptureFirstVideoFrame" and "onCaptureFirstAudioFrame".
 * - `setVideoQuality` and `switchCamera` change a push that runs without stopping it.
 * - `enableCustomVideoProcess` sends the picture through the beauty engine (`beauty-engine.ts`), which has to run.
 * - Every 2 seconds of a push "onStatisticsUpdate" tells fps, videoBitrate, audioBitrate, netSpeed (kbit/s), rtt (ms),
 *   appCpu, systemCpu, width and height. The quality follows from it, so netSpeed and rtt are more than 0.
 * - "onWarning" with the code 1101 says that the network can't keep up; "onGLContextDestroyed" that the beauty engine has
 *   lost its ground, "onGLContextCreated" that it has one again.
 */
export const liveCloudPusherChannel = channel(
  'live_cloud_pusher',
  {
    startPush: call<{ url: string }>(),
    stopPush: call(),
    startCamera: call<{ frontCamera: boolean }>(),
    stopCamera: call(),
    switchCamera: call<{ isFrontCamera: boolean }>(),
    startMicrophone: call(),
    stopMicrophone: call(),
    setAudioQuality: call<{ quality: number }>(),
    setVideoQuality: call<EncoderSettings>(),
    setRenderView: call<{ id: number }>(),
    clearRenderView: call(),
    /** 1 for a mirrored preview, 2 for a plain one. What viewers see is never mirrored. */
    setRenderMirror: call<{ mirrorType: 1 | 2 }>(),
    enableCustomVideoProcess: call<{ enable: boolean }>(),
  },
  {
    onPusherListener: record<{ identifier: string; type: string; params: unknown }>({
      identifier: text,
      type: text,
      params: (value) => value,
    }),
  },
);
