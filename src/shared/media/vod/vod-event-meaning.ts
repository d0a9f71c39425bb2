/*
 * Translates one raw event of the player into what it means for a film. It applies nothing and
 * logs nothing itself: whoever calls it gets the state change, the signal for a waiting recovery
 * and the log text as data. Most codes map straight to a fixed meaning, while progress and
 * failures are worked out from the event's own fields. The current state is read only where the
 * meaning depends on it, for progress and for the end.
 */
import type { JsonObject } from '@/core/json/json-object';
import { failureText } from '../live/native-code';
import { changes, isInterrupted, type StateChange, type VodPlaybackState } from './vod-playback-state';

/** What an event of the player means for the film. */
export interface VodEventMeaning {
  readonly change?: StateChange;
  /** It says whether a film that was to come back has done so. */
  readonly signal?: { readonly name: string; readonly failure: string | null };
  /** From here on the player can be moved to where the film is to begin. */
  readonly canSeek?: 'firstFrame' | 'playBegin';
  readonly isPrepared?: boolean;
  /**
   * Absent when the event says nothing about subtitles; null when the text shown is to go.
   */
  readonly subtitle?: string | null;
  /** For the log. */
  readonly note?: string;
}

const playing: StateChange = { isPlaying: true, isBuffering: false };
const good = (name: string) => ({ name, failure: null });
/**
 * A negative code that isn't listed here ends the film with a terminal failure.
 */
const recoverableKinds: Readonly<Record<number, 'network' | 'source'>> = {
  [-2301]: 'network',
  [-2305]: 'source',
  [-2306]: 'source',
};
/**
 * Used only when the player sends no message of its own. A code without an entry, such as -2301,
 * gets the general text with its number.
 */
const failureTexts: Readonly<Record<number, string>> = {
  [-2305]: 'HLS 解密 Key 获取失败',
  [-2306]: '点播文件信息获取失败，请检查 appId、fileId、psign 是否与当前视频匹配',
};

export function meaningOf(event: JsonObject, state: VodPlaybackState): VodEventMeaning {
  // A missing or unreadable number becomes NaN, which matches no case and isn't below 0, so the
  // event means nothing.
  const code = Number(event.event);
  switch (code) {
    case 2003:
    case 2033:
      return {
        change: { ...changes.recovered, ...playing, hasRenderedFirstFrame: true },
        signal: good('firstFrame'),
        canSeek: 'firstFrame',
        note: '收到首帧事件',
      };
    case 2004:
      return {
        change: { ...changes.recovered, ...playing },
        signal: good('playBegin'),
        canSeek: 'playBegin',
        note: '收到 PLAY_BEGIN',
      };
    case 2005:
      return progressOf(event, state);
    case 2006:
      // The signal carries a failure, because a film that ends while its recovery is awaited
      // hasn't come back.
      return {
        change: changes.ended(state),
        signal: { name: 'playEnd', failure: '点播恢复期间收到播放结束事件' },
        note: '收到播放结束事件',
      };
    case 2007:
      return { change: { isBuffering: true } };
    case 2014:
      return { change: { isBuffering: false }, signal: good('loadingEnd'), note: '收到加载结束事件' };
    case 2103:
      return { change: changes.reconnecting, note: 'SDK 开始自动重连' };
    case 2013:
      return { isPrepared: true };
    case 601:
      return { subtitle: String(event.subtitleData ?? '') || null };
    default:
      return code < 0 ? failureOf(code, event) : {};
  }
}

function progressOf(event: JsonObject, state: VodPlaybackState): VodEventMeaning {
  // Missing or unreadable values count as 0. The unit brings seconds to milliseconds: 12.3456 with
  // unit 1000 becomes 12346.
  const milliseconds = (key: string, unit: number) => Math.round((Number(event[key]) || 0) * unit);
  const position = milliseconds('EVT_PLAY_PROGRESS', 1000);
  const bufferedPosition = milliseconds('EVT_PLAYABLE_DURATION_MS', 1);
  // Recovery is declared only from an interrupted phase, so late progress leaves a terminal phase
  // and its message in place. Progress with nothing played and nothing buffered gives no signal,
  // as it doesn't prove that the film is back.
  return {
    change: {
      ...(isInterrupted(state) && changes.recovered),
      ...playing,
      position,
      duration: milliseconds('EVT_PLAY_DURATION', 1000),
      bufferedPosition,
    },
    ...((position > 0 || bufferedPosition > 0) && { signal: good('playProgress') }),
  };
}

function failureOf(code: number, event: JsonObject): VodEventMeaning {
  const said = failureText(String(event.EVT_MSG ?? '')).trim();
  const failure = said || failureTexts[code] || `点播播放器错误(${code})`;
  const kind = recoverableKinds[code];
  return kind
    ? {
        change: changes.recoverableFailure(kind),
        signal: { name: `recoverableError:${code}`, failure },
        note: `可恢复播放失败 evt=${code} kind=${kind}`,
      }
    : {
        change: changes.terminalFailure(failure),
        signal: { name: `terminalError:${code}`, failure },
        note: `播放错误 evt=${code} msg=${failure}`,
      };
}
