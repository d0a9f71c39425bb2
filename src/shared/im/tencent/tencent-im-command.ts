import { isJsonObject, type JsonObject } from '@/core/json/json-object';
import { filled, firstOf, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import type { ImCommand } from '../im-command';

const NOTIFICATION = 'appNotificationCreated';
const NOTIFICATION_SIGNAL = 'APP_NOTIFICATION_CREATED';

const issuerKeys = ['fromUid', 'from_uid', 'serverUid', 'server_uid', 'issuerUid', 'issuer_uid'];
const readName = firstOf(['cmd', 'command'], filled);
const readIssuer = firstOf(issuerKeys, filled);

/** What tells the app to do something. Whether its sender may is decided elsewhere, by who the cloud says they are. */
export const TencentImCommand = {
  tryParse(payload: string, senderId: string): ImCommand | null {
    const message = decodePayload(payload);
    if (!message || trimmed(message.scene) === 'live_room') return null;
    const isSignal = trimmed(message.signalType) === NOTIFICATION_SIGNAL;
    const cmd = readName(null, message, '') ?? (isSignal ? NOTIFICATION : null);
    if (cmd === null) return null;
    const fromUid = readIssuer(null, message, '') ?? (senderId || null);
    const sent = 'param' in message ? message.param : message;
    const isNotification = isSignal || cmd === NOTIFICATION || cmd === NOTIFICATION_SIGNAL;
    const param = isNotification ? notificationOf(message, sent, cmd, fromUid) : (sent ?? message);
    return { cmd, param, fromUid };
  },
};

/** Notifications are read in one form, whatever the service left out. A text that is no object stays as it is. */
function notificationOf(
  message: JsonObject,
  sent: unknown,
  cmd: string,
  fromUid: string | null,
): JsonObject | string {
  const param = isJsonObject(sent) ? sent : decodePayload(sent);
  if (!param && typeof sent === 'string') return sent;
  const known = { type: 99, contentType: 99, signalType: NOTIFICATION_SIGNAL, cmd };
  return { ...known, ...(fromUid && { fromUid }), ...(param ?? message) };
}
