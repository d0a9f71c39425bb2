/*
 * Turns the text of a room message into a typed envelope, or into null when it holds none that can
 * be used. `findFrame` recognises the header, `tryParse` asks for a room and chooses by `kind`,
 * and `parseMessage` or `parseEvent` then reads the body according to `type`. Recognising and
 * parsing are kept apart on purpose of the result: a text with a valid header that parses to null
 * is held back from the chat, whereas a text without one is ordinary talk. Nothing is remembered
 * between calls; the dedupe keys are only worked out here.
 */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, firstOf, int, intOrNull, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import type { ImLiveRoomEnvelope, ImLiveRoomEnvelopeFrame } from './im-live-room-envelope';
import {
  anchorPreemptedBody,
  audienceStateChangedBody,
  type ImLiveRoomEventEnvelope,
  type ImLiveRoomModerationEnvelope,
  type ImLiveRoomStateChangedEnvelope,
  type ImLiveRuntimeDirtyEnvelope,
  metricsUpdatedBody,
  moderationBody,
  moderationTypes,
  playbackSourceChangedBody,
  roomStateChangedBody,
  ticketBody,
  ticketTypes,
} from './im-live-room-event-envelope';
import {
  ImLiveRoomEnvelopeSender,
  type ImLiveRoomGiftEnvelope,
  type ImLiveRoomMessageEnvelope,
  memberEnterBody,
  systemNoticeBody,
} from './im-live-room-message-envelope';
import type { ImRoomTextMessage } from './im-room-text-message';
import { truthOrNull } from './truth-or-null';

/** `text` may be decoded already. */
type RoomText = Pick<ImRoomTextMessage, 'dedupeKey' | 'fromUid'> &
  Partial<Pick<ImRoomTextMessage, 'viewerMeta' | 'senderName'>> & { readonly text: unknown };

/** Finds in a room's text what the service tells the room. Whatever lacks a field that it needs is nothing. */
export const ImLiveRoomEnvelopeParser = {
  tryParse(message: RoomText): ImLiveRoomEnvelope | null {
    const frame = findFrame(message.text);
    const roomId = trimmed(frame?.roomId);
    if (!frame || !roomId) return null;
    const sentAt = int(frame.sentAt);
    const kind = trimmed(frame.kind);
    if (kind === 'message') return parseMessage(frame, { roomId, sentAt }, message);
    // Another kind passes `findFrame` but ends as null here, which is what keeps it out of the
    // public chat.
    return kind === 'event' ? parseEvent(frame, { roomId, sentAt }) : null;
  },

  // Looks at the header only: true even for an envelope without a room or a usable body.
  looksLikeLiveRoomEnvelope: (payload: unknown): boolean => findFrame(payload) !== null,

  /** An envelope that says nothing to this app is no talk either. */
  shouldSuppressFromPublicChat: (message: RoomText): boolean =>
    findFrame(message.text) !== null && ImLiveRoomEnvelopeParser.tryParse(message) === null,
};

/** In the text itself, or in its "content", which may be a text again. */
function findFrame(payload: unknown): JsonObject | null {
  const outer = decodePayload(payload);
  if (!outer || isFrame(outer)) return outer;
  // Goes one level down and no further: a "content" within the "content" isn't searched.
  const inner = decodePayload(outer.content);
  return inner && isFrame(inner) ? inner : null;
}

/**
 * Accepts any kind and type that isn't empty, so that envelopes unknown to this app are still told
 * from talk.
 */
const isFrame = ({ v, scene, kind, type }: JsonObject): boolean =>
  intOrNull(v) === 1 && trimmed(scene) === 'live_room' && trimmed(kind) !== '' && trimmed(type) !== '';

type Base = Pick<ImLiveRoomEnvelopeFrame, 'roomId' | 'sentAt'>;

function parseMessage(frame: JsonObject, base: Base, text: RoomText): ImLiveRoomMessageEnvelope | null {
  const { body } = frame;
  const fallback = filled(frame.fallback);
  // The envelope's own message id goes before the key of the room text that carried it.
  const message = {
    ...base,
    kind: 'message',
    dedupeKey: trimmed(frame.messageId) || text.dedupeKey.trim(),
    fallback,
    sender: isJsonObject(frame.sender) ? ImLiveRoomEnvelopeSender.fromJson(frame.sender) : null,
  } as const;
  switch (trimmed(frame.type)) {
    case 'member_enter': {
      if (!isJsonObject(body)) return null;
      const arrival = memberEnterBody.fromJson(body);
      // A nameless arrival borrows the fallback text. With a session, either a user id or such a
      // name is enough.
      const name = arrival.name || (fallback ?? '');
      if (!arrival.liveRecordId || (!arrival.userId && !name)) return null;
      return { ...message, ...arrival, type: 'member_enter', name };
    }
    case 'system_notice':
      return isJsonObject(body) ? noticeOf(message, body) : null;
    case 'gift':
      return isJsonObject(body) ? giftOf(frame, message, body, text) : null;
    default:
      // A type this app doesn't know is shown by its fallback, if it has one; its body is ignored,
      // whatever its shape.
      return noticeOf(message, {});
  }
}

type Message = Omit<ImLiveRoomGiftEnvelope, 'type' | 'liveRecordId' | 'gift'>;

function noticeOf(message: Message, body: JsonObject): ImLiveRoomMessageEnvelope | null {
  const notice = systemNoticeBody.fromJson(body);
  const text = notice.text || message.fallback;
  // `text` comes after the spread, or an empty text from the body would overwrite the fallback.
  return text ? { ...message, ...notice, type: 'system_notice', text } : null;
}

function giftOf(
  frame: JsonObject,
  message: Message,
  body: JsonObject,
  text: RoomText,
): ImLiveRoomGiftEnvelope | null {
  const [giftId, liveRecordId] = [trimmed(body.giftId), trimmed(body.liveRecordId)];
  if (!giftId || !liveRecordId) return null;
  const traceId = trimmed(body.sendTraceId);
  // Message id first, then trace id, then the key of the room text: a trace id ` t9 ` without a
  // message id gives `gift_t9`. The envelope and the gift in it get the same key.
  const dedupeKey = trimmed(frame.messageId) || (traceId ? `gift_${traceId}` : text.dedupeKey.trim());
  const effect = isJsonObject(body.effect) ? body.effect : {};
  const { sender } = message;
  // In order of preference; the first that isn't blank wins, down to the bare uid.
  const names = [sender?.name, text.viewerMeta?.nickname, text.senderName, text.fromUid];
  // The quantity is at least 1: a count of -3, 0 or none at all gives 1. `dedupeKey` follows the
  // spread because it replaces the one in `message`, which knows no trace id.
  return {
    ...message,
    type: 'gift',
    dedupeKey,
    liveRecordId,
    gift: {
      dedupeKey,
      fromUid: text.fromUid,
      giftId,
      giftName: trimmed(body.giftName),
      quantity: Math.max(1, intOrNull(body.count) ?? 1),
      remark: message.fallback ?? '',
      senderName: names.find((name) => name?.trim())?.trim() ?? '',
      senderAvatar: sender?.avatar ?? null,
      senderProfileId: sender?.id ?? null,
      senderLevel: sender?.level ?? null,
      senderClubLevel: sender?.clubLevel ?? null,
      senderBadgeThemeColor: sender?.badgeThemeColor ?? null,
      senderBadgeUrl: sender?.badgeUrl ?? null,
      giftIcon: filled(body.giftIcon),
      effectResourceUrl: trimmed(effect.url),
      giftTypes: [],
      effectTypes: effectTypesOf(trimmed(effect.type), trimmed(effect.url)),
    },
  };
}

/** 1 stands for a film. */
function effectTypesOf(type: string, url: string): readonly number[] {
  // An address is enough, whatever the type says; without one, `SVGA` counts in any case of
  // letters.
  if (url || ['svga', 'lottie', 'custom'].includes(type.toLowerCase())) return [1];
  // Other types must be numbers from 1 up: `2` gives [2], while `0` or a word gives an empty list.
  const number = intOrNull(type);
  return number !== null && number >= 1 ? [number] : [];
}

function parseEvent(
  frame: JsonObject,
  base: Base,
): ImLiveRoomEventEnvelope | ImLiveRuntimeDirtyEnvelope | null {
  const { body } = frame;
  // Unlike messages, events of every type need an object as their body.
  if (!isJsonObject(body)) return null;
  const type = trimmed(frame.type);
  const eventFamily = trimmed(frame.eventFamily);
  const eventVersion = int(trimmed(frame.eventVersion));
  const eventId = filled(frame.eventId);
  const { roomId, sentAt } = base;
  // Without an event id, five header values identify the event: room 7, no family, version 3,
  // `anchor_preempted` and sent at 5 give `7||3|anchor_preempted|5`. Events that agree in all five
  // share a key.
  const dedupeKey = eventId ?? [roomId, eventFamily, eventVersion, type, sentAt].join('|');
  const event = { ...base, kind: 'event', eventFamily, eventVersion, eventId, dedupeKey } as const;

  switch (type) {
    case 'LIVE_RUNTIME_DIRTY': {
      const liveRecordId = trimmed(body.liveRecordId);
      // Here the event id is required and no key is put together in its place. `changedAt` must be
      // present but isn't passed on.
      if (!eventId || !liveRecordId || !trimmed(body.changedAt)) return null;
      return { ...base, kind: 'event', type, dedupeKey, liveRecordId };
    }
    case 'metrics_updated':
      return { ...event, ...metricsUpdatedBody.fromJson(body), type };
    case 'room_state_changed':
    case 'media_health_changed': {
      const changed = stateChangeOf(type, body);
      // The family must fit the type exactly; a missing one is refused as well.
      const isOfFamily = eventFamily === (type === 'room_state_changed' ? 'room_state' : 'media_health');
      return changed && isOfFamily ? { ...event, ...changed, type } : null;
    }
    case 'audience_state_changed': {
      const changed = audienceStateChangedBody.fromJson(body);
      // Taken out and put back after the spread, so that the compiler knows it is no longer null.
      // The next case does the same.
      const { state } = changed;
      return state && eventFamily === 'audience_state' ? { ...event, ...changed, type, state } : null;
    }
    case 'playback_source_changed': {
      const changed = playbackSourceChangedBody.fromJson(body);
      const { state } = changed;
      return state && eventFamily === 'playback_source' ? { ...event, ...changed, type, state } : null;
    }
    case 'anchor_preempted': {
      // Only the session id is indispensable; it is found under one of three names and written
      // over whatever the body gave for it.
      const activeSessionId = readActiveSession(null, body, '');
      if (!activeSessionId) return null;
      return { ...event, ...anchorPreemptedBody.fromJson(body), type, activeSessionId };
    }
  }
  // Finding the type in the list also narrows it from a string to the known names. The family
  // isn't checked for these.
  const moderation = moderationTypes.find((known) => known === type);
  if (moderation) {
    // The second spread wins: the decoded reason replaces the raw `text` of the body.
    const decision = { ...moderationBody.fromJson(body), ...moderationTextOf(body.text) };
    return { ...event, ...decision, type: moderation, fallback: filled(frame.fallback) };
  }
  const ticket = ticketTypes.find((known) => known === type);
  // Tickets may leave the family out, but may not name another. The result says `ticket` either
  // way, while a key put together above keeps the family as it came.
  if (!ticket || (eventFamily && eventFamily !== 'ticket')) return null;
  return { ...event, ...ticketBody.fromJson(body), type: ticket, eventFamily: 'ticket' };
}

/**
 * Tries the names in this order and skips empty values: an empty `activeSessionId` with a
 * `clientSessionId` of `s` gives `s`.
 */
const readActiveSession = firstOf(['activeSessionId', 'currentSessionId', 'clientSessionId'], filled);

function stateChangeOf(type: ImLiveRoomStateChangedEnvelope['type'], body: JsonObject) {
  const changed = roomStateChangedBody.fromJson(body);
  // Without a state the result is falsy, which the caller turns into null.
  if (type === 'room_state_changed') return changed.state && { ...changed, state: changed.state };
  const health = filled(body.mediaHealth ?? body.state);
  // Clears what the shared body reader may have filled in for a room state; `pauseReason` isn't
  // among them and stays.
  const without = { previousState: null, reason: null, effectiveAt: null };
  // Both fields carry the health, so `DEGRADED` stands in `state` and in `mediaHealth`.
  return health && { ...changed, ...without, state: health, mediaHealth: health };
}

/** The service writes either plain words or an object with the reason and for how long. */
function moderationTextOf(
  value: unknown,
): Pick<ImLiveRoomModerationEnvelope, 'text' | 'durationName' | 'permanent' | 'endTime'> {
  const text = filled(value);
  // Plain words don't decode, so the object is empty and the words remain the text. An object with
  // a reason gives that reason; one without keeps its raw JSON as the text.
  const told = decodePayload(text) ?? {};
  return {
    text: filled(told.reason) ?? text,
    durationName: filled(told.durationName),
    permanent: truthOrNull(told.permanent),
    endTime: intOrNull(told.endTime),
  };
}
