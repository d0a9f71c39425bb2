/*
 * Writes a handover signal as JSON and reads it back, with one table of kinds and one field check
 * for both directions. `encode` throws on a signal that breaks the rules, whereas `tryParse`
 * answers null, since what arrives may be anything. `isReserved` asks for less than `tryParse`:
 * the description or a known type is enough, so a malformed handover is still kept apart from
 * other messages.
 */
import { ImC2cPeerId } from '../chat/im-c2c-peer-id';
import { decodePayload } from '../decode-payload';
import { ImChannelType } from '../im-channel-type';
import type { ImRawMessage } from '../im-message';
import type { ImLiveControlHandoverSignal } from './im-live-control-handover-signal';

/** The kind of custom message in which handovers travel. */
export const HANDOVER_MESSAGE = 'mv_live_control_handover_v1';

/**
 * The wire names are shared with the other devices; one that knows a different name reads the
 * signal as nothing.
 */
const kinds: readonly [ImLiveControlHandoverSignal['kind'], wire: string][] = [
  ['pushReady', 'LIVE_CONTROL_PUSH_READY'],
  ['pushReadyAck', 'LIVE_CONTROL_PUSH_READY_ACK'],
  ['revoked', 'LIVE_CONTROL_REVOKED'],
  ['ack', 'LIVE_CONTROL_REVOKED_ACK'],
];

const fields = ['roomId', 'liveRecordId', 'eventId', 'sourceControlTokenId', 'targetControlTokenId'] as const;
const LONGEST_FIELD = 256;
const LONGEST_PAYLOAD = 4096;

/**
 * Refuses instead of trimming: `R` passes, ` R` doesn't, and neither does a text of 257
 * characters.
 */
const isField = (value: unknown): value is string =>
  typeof value === 'string' && value !== '' && value.length <= LONGEST_FIELD && value.trim() === value;

/**
 * The length is checked before decoding, so that an overlong text is never parsed.
 */
const decode = (payload: string) => (payload.length > LONGEST_PAYLOAD ? null : decodePayload(payload));

const kindOf = (type: unknown) => kinds.find(([, wire]) => wire === type)?.[0] ?? null;

/** What one device of an anchor sends another, as a message of the account to itself. */
export const ImLiveControlHandoverPayload = {
  encode(signal: ImLiveControlHandoverSignal): string {
    if (!fields.every((field) => isField(signal[field]))) throw new TypeError('直播控制信令字段无效');
    // A device can't hand over to itself; `tryParse` keeps the same rule.
    if (signal.sourceControlTokenId === signal.targetControlTokenId)
      throw new TypeError('直播控制信令源和目标不能相同');
    const type = kinds.find(([kind]) => kind === signal.kind)?.[1];
    return JSON.stringify({
      v: 1,
      type,
      ...Object.fromEntries(fields.map((field) => [field, signal[field]])),
    });
  },

  /** Nothing unless the signed-in account itself sent it. */
  tryParse(message: ImRawMessage, userId: string): ImLiveControlHandoverSignal | null {
    // The sender and the other side of the conversation must both be the user, as in a message to
    // oneself.
    const isOwn = message.fromUid === userId && ImC2cPeerId.samePersonalPeer(message.channelId, userId);
    if (!isOwn || message.isDeleted || message.channelType !== ImChannelType.personal) return null;
    const sent = decode(message.payload);
    const kind = kindOf(sent?.type);
    // The version must be the number 1; the text `1` isn't accepted. A payload that couldn't be
    // decoded ends here too.
    if (sent?.v !== 1 || !kind || !fields.every((field) => isField(sent[field]))) return null;
    // Copies the five known fields only; whatever else the payload holds is dropped.
    const read = Object.fromEntries(fields.map((field) => [field, sent[field]]));
    const signal = { kind, ...read } as unknown as ImLiveControlHandoverSignal;
    return signal.sourceControlTokenId === signal.targetControlTokenId ? null : signal;
  },

  /** Whether a message is about handovers, which nobody else ever hears of. */
  isReserved: (payload: string, description: string | null): boolean =>
    description === HANDOVER_MESSAGE || kindOf(decode(payload)?.type) !== null,
};
