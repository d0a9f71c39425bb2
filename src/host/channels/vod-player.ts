import { channel, method } from '../channel';
import { listOf, nothing, number, record, text } from '../shapes';

type Of<T = unknown> = { readonly playerId: number } & T;

export interface VodFile {
  readonly appId: number;
  readonly fileId: string;
  /** The right to play it; in no log. */
  readonly psign: string;
}

export interface VodBitrate {
  readonly index: number;
  readonly width: number;
  readonly height: number;
  /** In bit/s. */
  readonly bitrate: number;
}

/**
 * Players of encrypted films, several at once.
 *
 * - `create` answers the id of a new player, `dispose` ends it.
 * - `setPlayerView` shows its picture in a view of `native-views.ts`; -1 in none.
 * - `startVodPlayWithParams` answers once the film is looked for. What comes of it is told by `onPlayerEvent`, whose
 *   "event" is one of the SDK's numbers: 2013 prepared, 2004 begun, 2003 first picture, 2005 progress (at least each
 *   500 ms, with "EVT_PLAY_PROGRESS" and "EVT_PLAY_DURATION" in seconds and "EVT_PLAYABLE_DURATION_MS"), 2007 and 2014
 *   loading and its end, 2006 end, 2103 reconnecting, 601 a subtitle in "subtitleData", and for failures -2301 network,
 *   -2305 key, -2306 file.
 * - `onNetStatus` tells "VIDEO_WIDTH" and "VIDEO_HEIGHT".
 * - `stop` keeps the last picture unless it is to be cleared. The bitrate with the index -1 is chosen by itself.
 */
export const vodPlayerChannel = channel(
  'vod_player',
  {
    create: method<void, number>(number),
    dispose: method<Of, void>(nothing),
    setPlayerView: method<Of<{ viewId: number }>, void>(nothing),
    /** In seconds, for the film that is started next: it begins there, and nothing before it is seen or loaded. */
    setStartTime: method<Of<{ time: number }>, void>(nothing),
    /** Without, a film shows its first picture without a sound, and rests until `resume`. */
    setAutoPlay: method<Of<{ isAutoPlay: boolean }>, void>(nothing),
    setConfig: method<Of<{ config: Readonly<Record<string, boolean | number>> }>, void>(nothing),
    enableHardwareDecode: method<Of<{ enable: boolean }>, void>(nothing),
    /** 0 fills the view and cuts what stands out, 1 shows the whole picture. */
    setRenderMode: method<Of<{ mode: 0 | 1 }>, void>(nothing),
    setRate: method<Of<{ rate: number }>, void>(nothing),
    addSubtitleSource: method<Of<{ url: string; name: string; mimeType: string }>, void>(nothing),
    getSubtitleTrackInfo: method<Of, { trackIndex: number; name: string }[]>(
      listOf(record({ trackIndex: number, name: text })),
    ),
    selectTrack: method<Of<{ trackIndex: number }>, void>(nothing),
    deselectTrack: method<Of<{ trackIndex: number }>, void>(nothing),
    setToken: method<Of<{ token: string | null }>, void>(nothing),
    startVodPlayWithParams: method<Of<VodFile>, void>(nothing),
    /** In seconds. */
    seek: method<Of<{ time: number }>, void>(nothing),
    pause: method<Of, void>(nothing),
    resume: method<Of, void>(nothing),
    stop: method<Of<{ clearLastFrame: boolean }>, void>(nothing),
    /** Whoever reads it takes numbers and numbers in texts. */
    getSupportedBitrates: method<Of, unknown>((answer: unknown) => answer),
    getBitrateIndex: method<Of, number>(number),
    setBitrateIndex: method<Of<{ index: number }>, void>(nothing),
  },
  {
    onPlayerEvent: record<{ playerId: number; event: unknown }>({
      playerId: number,
      event: (value) => value,
    }),
    onNetStatus: record<{ playerId: number; status: unknown }>({
      playerId: number,
      status: (value) => value,
    }),
  },
);
