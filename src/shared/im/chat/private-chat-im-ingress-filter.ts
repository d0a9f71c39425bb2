/*
 * Decides whether a payload stays out of the timeline of a private chat. The checks run from the
 * content type over live-room envelopes and signals to the scene of the message itself, and the
 * first that holds settles it.
 */
import type { JsonObject } from '@/core/json/json-object';
import { filled, firstOf, intOrNull, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import { ImLiveRoomEnvelopeParser } from '../live-room/im-live-room-envelope-parser';
import { ImSystemSignalFilter } from '../live-room/im-system-signal-filter';
import { ImMessageProtocolCodec } from './im-message-protocol-codec';

/** A message that the app acts on. */
const COMMAND_TYPE = 99;

export const PrivateChatImIngressFilter = {
  /** What travels between two accounts and is no part of their chat: signals, and talk with customer service. */
  shouldDropFromPrivateChatTimeline(payload: string, contentType: number | null = null): boolean {
    return (
      contentType === COMMAND_TYPE ||
      ImLiveRoomEnvelopeParser.looksLikeLiveRoomEnvelope(payload) ||
      ImSystemSignalFilter.isLiveControlSignal(payload) ||
      isNotification(decodePayload(payload)) ||
      ImMessageProtocolCodec.parse(ImMessageProtocolCodec.unwrapSdkContentEnvelope(payload)).scene ===
        'customer_service'
    );
  },
};

const readCommand = firstOf(['cmd', 'command'], filled);
/**
 * `type` counts only where `contentType` is missing or null.
 */
const isCommand = (sent: JsonObject | null): boolean =>
  intOrNull(sent?.contentType ?? sent?.type) === COMMAND_TYPE;
const isSignal = (sent: JsonObject | null): boolean =>
  trimmed(sent?.signalType) === 'APP_NOTIFICATION_CREATED';

function isNotification(sent: JsonObject | null): boolean {
  if (!sent) return false;
  if (isSignal(sent) || readCommand(null, sent, '') === 'appNotificationCreated') return true;
  // At the top level a command alone isn't enough: `{type: 99}` passes here, `{type: 99, category:
  // 'x'}` is a notification.
  const tells = ['signalType', 'notificationId', 'category', 'sourceType'].some((key) => key in sent);
  // "param" may be an object or JSON text. Inside it a command needs no further sign.
  const param = decodePayload(sent.param);
  return (isCommand(sent) && tells) || isSignal(param) || isCommand(param);
}
