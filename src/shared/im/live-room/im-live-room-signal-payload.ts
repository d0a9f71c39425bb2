import { isJsonObject } from '@/core/json/json-object';
import { decodePayload } from '../decode-payload';

const ENDED = ['ENDED', 'END', 'CLOSED'];
const SUCCESS = ['00000', '0', '0000'];

/** An older way to tell a room that its broadcast is over. */
export const ImLiveRoomSignalPayload = {
  /** The room's id, empty where the signal names none; null for any other text. */
  tryParseAnyAudienceStop: (text: string): string | null =>
    endedIn(text) ?? ImLiveRoomSignalPayload.tryParseBusinessRoomIdIfAudienceStopEnvelope(text),

  tryParseBusinessRoomIdIfAudienceStopEnvelope(text: string): string | null {
    const sent = decodePayload(text);
    const data = sent?.data;
    if (!sent || !isJsonObject(data) || !SUCCESS.includes(String(sent.code)) || sent.success === false)
      return null;
    return /^LIVE_USER_(\d+)_/.exec(String(data.uid ?? '').trim())?.[1] ?? '';
  },
};

function endedIn(text: string): string | null {
  const outer = decodePayload(text);
  const { content } = outer ?? {};
  const inner = typeof content === 'string' || isJsonObject(content) ? decodePayload(content) : outer;
  const state = String(inner?.audienceState ?? inner?.state ?? '');
  if (!outer || !inner || !ENDED.includes(state.trim().toUpperCase())) return null;
  return String(inner.roomId ?? inner.room_id ?? outer.roomId ?? '').trim();
}
