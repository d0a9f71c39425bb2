import { channel, method } from '../channel';
import { number, orNull, record, text } from '../shapes';

type Of<T = unknown> = { readonly identifier: string } & T;
const call = <A = unknown>() => method<Of<A>, number | null>(orNull(number));

/**
 * Plays live streams. Each call names the player and answers a result code, 0 for success.
 *
 * - `setRenderView` shows the running picture in a view, and is called again for the same one.
 * - `startLivePlay` answers once the address is accepted. "onConnected", "onVideoLoading" and, with the first picture,
 *   "onVideoPlaying" follow.
 * - `stopPlay` keeps the last picture after `setFrameRetentionEnabled`.
 * - `freezeVideoFrame` holds the picture while the stream goes on; `releaseVideoFrame` lets it follow again.
 * - Every 2 seconds at most "onStatisticsUpdate" tells netSpeed and videoBitrate (kbit/s) and fps; zeros while nothing comes.
 * - "onError" tells an errCode: -12 and -16 for a lost connection, after which the app starts again; any other ends the
 *   session. A stream that nobody sends any more is no error. "onWarning" with 2202 or 4210 tells of a weak network.
 */
export const liveCloudPlayerChannel = channel(
  'live_cloud_player',
  {
    startLivePlay: call<{ url: string }>(),
    stopPlay: call(),
    setRenderView: call<{ id: number }>(),
    /** 0 fills the view and cuts what stands out. */
    setRenderFillMode: call<{ mode: 0 }>(),
    /** In seconds, as decimal texts. */
    setCacheParams: call<{ minTime: string; maxTime: string }>(),
    /** From 0 to 100. */
    setPlayoutVolume: call<{ volume: number }>(),
    pauseVideo: call(),
    resumeVideo: call(),
    freezeVideoFrame: call(),
    releaseVideoFrame: call(),
    clearVideoFrame: call(),
    setFrameRetentionEnabled: call<{ enabled: boolean }>(),
    enablePictureInPicture: call<{ enable: boolean }>(),
  },
  {
    onPlayerListener: record<{ identifier: string; type: string; params: unknown }>({
      identifier: text,
      type: text,
      params: (value) => value,
    }),
  },
);
