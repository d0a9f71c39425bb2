import type { JsonObject } from '@/core/json/json-object';

export type LiveAnchorPushConnectionState = 'disconnected' | 'connecting' | 'connected' | 'reconnecting';

/** What the running push has shown of itself last. Null for what it hasn't said. */
export interface LivePushMediaStats {
  /** When pictures and sound flowed last, in milliseconds since the epoch. */
  readonly lastVideoAt: number | null;
  readonly lastAudioAt: number | null;
  readonly fps: number | null;
  /** In kbit/s. */
  readonly audioBitrate: number | null;
  readonly videoBitrate: number | null;
  readonly appCpu: number | null;
  readonly systemCpu: number | null;
  readonly width: number | null;
  readonly height: number | null;
  /** The SDK's own word for the connection. */
  readonly status: string | null;
}

export const noMediaStats: LivePushMediaStats = {
  lastVideoAt: null,
  lastAudioAt: null,
  fps: null,
  audioBitrate: null,
  videoBitrate: null,
  appCpu: null,
  systemCpu: null,
  width: null,
  height: null,
  status: null,
};

export type LivePushQualityEventKind =
  'started' | 'connected' | 'networkBusy' | 'interrupted' | 'statistics' | 'stopped';

/** What the quality of a push is judged by. */
export interface LivePushQualityEvent {
  readonly sessionId: number;
  readonly kind: LivePushQualityEventKind;
  readonly at: number;
  readonly fps: number | null;
  /** In kbit/s. */
  readonly videoBitrate: number | null;
  readonly audioBitrate: number | null;
  readonly netSpeed: number | null;
  /** In milliseconds. */
  readonly rtt: number | null;
}

/** The SDK's word for a state, which differs from one version to the next; null for one that means nothing. */
export function readConnectionState(status: string): LiveAnchorPushConnectionState | null {
  const word = status.toLowerCase().replace(/[^a-z0-9]/g, '');
  if (word === '2' || word.includes('connectsuccess')) return 'connected';
  if (word === '3' || word.includes('reconnecting')) return 'reconnecting';
  if (word === '1' || word.endsWith('connecting')) return 'connecting';
  return word === '0' || word.includes('disconnected') ? 'disconnected' : null;
}

/** A number of an event, also as a text. Null for none, and for one below zero. */
export function eventNumber(event: JsonObject, key: string): number | null {
  const value = event[key];
  const number = typeof value === 'number' ? value : Number.parseFloat(String(value ?? ''));
  return Number.isFinite(number) && number >= 0 ? number : null;
}

export function eventInteger(event: JsonObject, key: string): number | null {
  const number = eventNumber(event, key);
  return number === null ? null : Math.trunc(number);
}
