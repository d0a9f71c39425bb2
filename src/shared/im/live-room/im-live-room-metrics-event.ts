/** What a room is told besides its envelopes, in whatever form: a command, a plain object, or an envelope after all. */
import { clock } from '@/core/async/clock';
import type { JsonObject } from '@/core/json/json-object';
import { filled, firstOf, intOrNull, type RecordOf, record, trimmed } from '@/core/json/record';
import { decodePayload } from '../decode-payload';
import type { ImCommand } from '../im-command';
import type { ImMessage } from '../im-message';
import { ImLiveRoomEnvelopeParser } from './im-live-room-envelope-parser';
import { truthOrNull } from './truth-or-null';

const words = (...keys: string[]) => firstOf(keys, filled);
const integer = (...keys: string[]) => firstOf(keys, intOrNull);
const truth = (...keys: string[]) => firstOf(keys, truthOrNull);

const details = record({
  eventVersion: integer('eventVersion'),
  onlineCount: integer('onlineCount', 'liveUserCount'),
  peakOnlineCount: integer('peakOnlineCount'),
  totalViews: integer('totalViews', 'totalWatchCount'),
  displayHeat: integer('displayHeat'),
  status: integer('status', 'liveStatus'),
  roomState: words('roomState', 'state'),
  preemptedSessionId: words('preemptedSessionId', 'oldSessionId', 'previousSessionId', 'oldClientSessionId'),
  currentSessionId: words(
    'currentSessionId',
    'clientSessionId',
    'liveSessionId',
    'deviceSessionId',
    'currentClientSessionId',
  ),
  reason: words('reason', 'preemptionReason', 'preemptReason', 'closeReason'),
  publisherSessionStatus: words('publisherSessionStatus', 'publisherSession'),
  mediaHealth: words('mediaHealth'),
  roomAvailability: words('roomAvailability'),
  publishIntent: words('publishIntent'),
  sourceMode: words('sourceMode'),
  currentGeneration: integer('currentGeneration'),
  pushAttemptId: words('pushAttemptId'),
  credentialVersion: integer('credentialVersion'),
  canResume: truth('canResume'),
  resumeDeadline: integer('resumeDeadline'),
  snapshotVersion: integer('snapshotVersion'),
  audienceState: words('audienceState'),
  canWatch: truth('canWatch'),
  canChat: truth('canChat'),
  resumeAvailable: truth('resumeAvailable', 'canResume'),
  liveRecordId: words('liveRecordId', 'recordId'),
  playbackSourceVersion: integer('playbackSourceVersion'),
});
type Details = RecordOf<typeof details>;
const noDetails = details.fromJson({});

export interface ImLiveRoomMetricsEvent extends Details {
  readonly roomId: string;
  readonly command: 'liveStatus' | 'liveAnchorPreempted' | 'room_state_changed';
  /** In milliseconds since the epoch. What is older than the last one is no news. */
  readonly sortValue: number;
  /** By which a repeat is known. */
  readonly eventKey: string;
  readonly eventFamily: string | null;
  readonly pauseReason: string | null;
}

const PREEMPTIONS = ['ANCHOR_SESSION_PREEMPTED', 'SAME_ACCOUNT_DEVICE_PREEMPTED'];

export const isAnchorSessionPreempted = ({ command, reason }: ImLiveRoomMetricsEvent): boolean =>
  command === 'liveAnchorPreempted' || (reason !== null && PREEMPTIONS.includes(reason));

export function metricsEventOfMessage(message: ImMessage): ImLiveRoomMetricsEvent | null {
  const sent = decodePayload(message.payload);
  if (!sent) return null;
  const told = commandIn(sent) ? sent : decodePayload(sent.content);
  const origin = {
    key: `${message.messageSeq}|${message.clientSeq}`,
    sentAt: message.timestamp * 1000,
    roomId: message.channelId,
  };
  return (told && eventOf(told, origin)) ?? eventOfEnvelope(sent, origin);
}

export function metricsEventOfCommand({ cmd, param, fromUid }: ImCommand): ImLiveRoomMetricsEvent | null {
  const sent = decodePayload(param) ?? {};
  const told = commandIn(sent) ? sent : (decodePayload(sent.content) ?? sent);
  const origin = { key: `command|${fromUid ?? ''}`, sentAt: clock.now(), roomId: null };
  return eventOf({ cmd, ...told }, origin) ?? eventOfEnvelope(sent, origin);
}

/** What stands in for what an event doesn't say itself. */
interface Origin {
  readonly key: string;
  readonly sentAt: number;
  readonly roomId: string | null;
}

const commands = new Map<string, ImLiveRoomMetricsEvent['command']>([
  ['livestatus', 'liveStatus'],
  ['liveanchorpreempted', 'liveAnchorPreempted'],
  ['anchorpreempted', 'liveAnchorPreempted'],
  ['roomstatechanged', 'room_state_changed'],
]);

/** Counts have their envelopes. */
function commandIn({ cmd, type }: JsonObject): ImLiveRoomMetricsEvent['command'] | null {
  const found = [cmd, type].map((name) => commands.get(trimmed(name).replace(/[_-]/g, '').toLowerCase()));
  return found.find(Boolean) ?? null;
}

const readTime = integer('eventTs', 'event_ts');

function eventOf(told: JsonObject, origin: Origin): ImLiveRoomMetricsEvent | null {
  const command = commandIn(told);
  const eventFamily = filled(told.eventFamily);
  const roomId = filled(told.roomId) ?? filled(told.room_id) ?? origin.roomId;
  const isOfOtherFamily = command === 'room_state_changed' && (eventFamily ?? 'room_state') !== 'room_state';
  if (!command || !roomId || isOfOtherFamily) return null;
  const body = decodePayload(told.body) ?? {};
  const [outer, inner] = [details.fromJson(told), details.fromJson(body)];
  const known = Object.fromEntries(
    Object.entries(outer).map(([name, value]) => [name, value ?? inner[name as keyof Details]]),
  ) as Details;
  const sortValue =
    readTime(null, told, '') ??
    intOrNull(body.effectiveAt) ??
    readTime(null, body, '') ??
    intOrNull(told.sentAt) ??
    origin.sentAt;
  const eventKey =
    filled(told.eventId) ??
    filled(told.event_id) ??
    JSON.stringify([roomId, command, sortValue, known, origin.key]);
  return { ...known, roomId, command, sortValue, eventKey, eventFamily, pauseReason: known.reason };
}

function eventOfEnvelope(sent: JsonObject, origin: Origin): ImLiveRoomMetricsEvent | null {
  const envelope = ImLiveRoomEnvelopeParser.tryParse({
    text: sent,
    dedupeKey: origin.key,
    fromUid: '',
  });
  if (envelope?.type !== 'room_state_changed' && envelope?.type !== 'media_health_changed') return null;
  const { kind: _, type, sentAt, eventId, dedupeKey, state, effectiveAt, previousState, ...known } = envelope;
  return {
    ...noDetails,
    ...known,
    command: 'room_state_changed',
    sortValue: effectiveAt || sentAt || origin.sentAt,
    eventKey: dedupeKey,
    roomState: state,
    pauseReason: known.pauseReason ?? known.reason,
    resumeAvailable: known.resumeAvailable ?? known.canResume,
    reason: null,
  };
}
