/**
 * What a broadcast, its picture and its audience are doing, as the service's words tell it. A word counts only as it is
 * written here; any other one, and none, is unknown.
 */
import { filled, text, trimmed } from '../../../json/record';

function words<State extends string>(states: Readonly<Record<string, State>>) {
  const known = new Map(Object.entries(states));
  const fromApi = (value: unknown): State | 'unknown' => known.get(text(value)) ?? 'unknown';
  return {
    fromApi,
    /** Null for a blank word; blanks around one don't matter. */
    fromApiOrNull: (value: unknown) => (filled(value) === null ? null : fromApi(trimmed(value))),
  };
}
type StateOf<W extends { fromApi(value: unknown): string }> = ReturnType<W['fromApi']>;

/** What the device that sends the picture is at. */
export const LiveObsSessionStatus = words({
  PREPARING: 'preparing',
  READY_TO_START: 'readyToStart',
  LIVING: 'living',
  RECOVERING: 'recovering',
  PAUSED: 'paused',
  STOP_REQUESTED: 'stopRequested',
  ENDED: 'ended',
});
export type LiveObsSessionStatus = StateOf<typeof LiveObsSessionStatus>;

export const LiveObsRoomState = words({
  LIVING: 'living',
  PAUSED: 'paused',
  RECOVERING: 'paused',
  ENDED: 'ended',
  STOP_REQUESTED: 'ended',
  OFFLINE: 'offline',
  PREPARING: 'offline',
  READY_TO_START: 'offline',
});
export type LiveObsRoomState = StateOf<typeof LiveObsRoomState>;

const audience = words({
  WATCHING: 'watching',
  WEAK_NETWORK: 'weakNetwork',
  WEAKNETWORK: 'weakNetwork',
  RECOVERING: 'recovering',
  RECONNECTING: 'recovering',
  ANCHOR_AWAY: 'anchorAway',
  ANCHORAWAY: 'anchorAway',
  ENDED: 'ended',
  END: 'ended',
  CLOSED: 'ended',
});
const audienceWord = (value: unknown) => trimmed(value).toUpperCase().replace('-', '_');

/** The one state whose word comes in several spellings. */
export const LiveObsAudienceState = {
  fromApi: (value: unknown) => audience.fromApi(audienceWord(value)),
  fromApiOrNull: (value: unknown) => audience.fromApiOrNull(audienceWord(value)),
};
export type LiveObsAudienceState = StateOf<typeof LiveObsAudienceState>;

/** Whether the anchor's account is there. */
export const LiveRoomLiveStatus = words({
  ONLINE: 'online',
  CONNECTED: 'online',
  OFFLINE: 'offline',
  DISCONNECTED: 'offline',
});
export type LiveRoomLiveStatus = StateOf<typeof LiveRoomLiveStatus>;

export const LiveRoomMediaHealth = words({
  HEALTHY: 'healthy',
  DEGRADED: 'degraded',
  INTERRUPTED: 'interrupted',
  FATAL: 'fatal',
});
export type LiveRoomMediaHealth = StateOf<typeof LiveRoomMediaHealth>;

/** Whether the room can be watched. */
export const LiveRoomPlaybackAvailability = words({
  WATCHABLE: 'available',
  AVAILABLE: 'available',
  TEMPORARILY_UNAVAILABLE: 'temporarilyUnavailable',
  UNAVAILABLE: 'unavailable',
});
export type LiveRoomPlaybackAvailability = StateOf<typeof LiveRoomPlaybackAvailability>;

/** What the anchor has said about another device that wants to take over. */
export const LiveRoomEndConfirmation = words({
  NONE: 'none',
  CONFIRMED: 'confirmed',
  CANCELLED: 'cancelled',
});
export type LiveRoomEndConfirmation = StateOf<typeof LiveRoomEndConfirmation>;

/** Where the picture comes from. */
export const LiveRoomIngestType = words({ MOBILE_SDK: 'mobileSdk', OBS_WEBRTC: 'obsWebrtc' });
export type LiveRoomIngestType = StateOf<typeof LiveRoomIngestType>;

/** The last event of each kind that a room's watcher has seen; 0 for none. */
export interface LiveRoomRuntimeVersionState {
  readonly metricsVersion: number;
  readonly roomStateVersion: number;
  readonly audienceStateVersion: number;
  readonly playbackSourceVersion: number;
  readonly heatVersion: number;
  readonly sessionVersion: number;
  readonly mediaHealthVersion: number;
}
