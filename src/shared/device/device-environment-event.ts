/** What the host observes around the app, and how it tells it. */
import { isJsonObject, type JsonObject } from '@/core/json/json-object';

/** Each list begins with what stands for a missing or unknown value. */
const availabilities = ['unavailable', 'available', 'unsupported'] as const;
const thermalLevels = ['unknown', 'nominal', 'fair', 'serious', 'critical'] as const;
const interruptionPhases = ['unknown', 'began', 'ended'] as const;
const routeScopes = ['unknown', 'currentRoute', 'availableDevices'] as const;
const routeReasons = [
  'unknown',
  'initial',
  'devicesAdded',
  'devicesRemoved',
  'categoryChanged',
  'override',
  'routeConfigurationChanged',
] as const;
const ports = ['unknown', 'microphone', 'speaker', 'receiver', 'wired', 'bluetooth', 'usb', 'line'] as const;
const captureStates = ['unknown', 'active', 'silenced'] as const;
const unavailableReasons = [
  'unknown',
  'unsupportedPlatform',
  'bridgeUnavailable',
  'observationFailed',
  'ownershipUnavailable',
] as const;

export type DeviceSignalAvailability = (typeof availabilities)[number];
export type DeviceThermalLevel = (typeof thermalLevels)[number];
export type DeviceAudioPortKind = (typeof ports)[number];
export type DeviceEnvironmentUnavailableReason = (typeof unavailableReasons)[number];

interface Observed {
  /**
   * A whole number from 0 up; the decoder turns down a payload without one.
   */
  readonly sequence: number;
  readonly availability: DeviceSignalAvailability;
}

export interface DeviceThermalEvent extends Observed {
  readonly kind: 'thermal';
  readonly level: DeviceThermalLevel;
}

export interface DeviceAudioInterruptionEvent extends Observed {
  readonly kind: 'interruption';
  readonly phase: (typeof interruptionPhases)[number];
  /** Known only at the end of an interruption. */
  readonly shouldResume: boolean | null;
}

export interface DeviceAudioRouteEvent extends Observed {
  readonly kind: 'route';
  readonly scope: (typeof routeScopes)[number];
  readonly reason: (typeof routeReasons)[number];
  readonly inputs: readonly DeviceAudioPortKind[];
  readonly outputs: readonly DeviceAudioPortKind[];
}

export interface DeviceAudioCaptureEvent extends Observed {
  readonly kind: 'capture';
  readonly state: (typeof captureStates)[number];
  /**
   * 'unknown' also when the host gives no reason, so it doesn't by itself mean that something
   * failed.
   */
  readonly reason: DeviceEnvironmentUnavailableReason;
}

/** Nothing can be observed. */
export interface DeviceEnvironmentUnavailableEvent extends Observed {
  /**
   * The decoder has no case for this kind: a payload that names it is read as null.
   */
  readonly kind: 'unavailable';
}

export type DeviceEnvironmentEvent =
  | DeviceThermalEvent
  | DeviceAudioInterruptionEvent
  | DeviceAudioRouteEvent
  | DeviceAudioCaptureEvent
  | DeviceEnvironmentUnavailableEvent;

/**
 * Counted before duplicates are dropped, so fewer than eight kinds may remain of a longer list.
 */
const MOST_PORTS = 8;

/** Null for what is no observation, or one of a kind that nobody knows yet. */
export function decodeDeviceEnvironmentEvent(payload: unknown): DeviceEnvironmentEvent | null {
  if (!isJsonObject(payload)) return null;
  const sequence = payload.sequence;
  // Number.isInteger is false for a missing value, a string, NaN and 1.5, so the casts below meet
  // nothing but numbers.
  if (!Number.isInteger(sequence) || (sequence as number) < 0) return null;
  // Shared by the kinds below. An unknown availability doesn't discard the event; it is read as
  // 'unavailable'.
  const observed = {
    sequence: sequence as number,
    availability: memberOf(availabilities, payload.availability),
  };
  switch (payload.kind) {
    case 'thermal':
      return { ...observed, kind: 'thermal', level: memberOf(thermalLevels, payload.level) };
    case 'interruption':
      return { ...observed, kind: 'interruption', ...interruptionIn(payload) };
    case 'route':
      return {
        ...observed,
        kind: 'route',
        scope: memberOf(routeScopes, payload.scope),
        reason: memberOf(routeReasons, payload.reason),
        inputs: portsIn(payload.inputs),
        outputs: portsIn(payload.outputs),
      };
    case 'capture': {
      const reason = memberOf(unavailableReasons, payload.reason);
      // A state counts just when the signal is available and its ownership is too. With
      // 'unsupported', a payload that says 'active' still gives 'unknown'. The reason is kept
      // either way.
      const isKnown = observed.availability === 'available' && reason !== 'ownershipUnavailable';
      const state = isKnown ? memberOf(captureStates, payload.state) : 'unknown';
      return { ...observed, kind: 'capture', state, reason };
    }
    default:
      return null;
  }
}

function interruptionIn({ phase: value, shouldResume }: JsonObject) {
  const phase = memberOf(interruptionPhases, value);
  // Both conditions are needed: a shouldResume that comes with 'began' is dropped, and one that
  // isn't a boolean becomes null, which is not the same as a false told by the host.
  const isTold = phase === 'ended' && typeof shouldResume === 'boolean';
  return { phase, shouldResume: isTold ? shouldResume : null };
}

function portsIn(value: unknown): readonly DeviceAudioPortKind[] {
  // What is no list counts as an empty one, so a bare 'usb' gives no ports.
  const listed = Array.isArray(value) ? value.slice(0, MOST_PORTS) : [];
  // Unlisted names become 'unknown' first and are merged afterwards, so several of them leave a
  // single 'unknown'. For example, 'usb', 'usb', 'toaster', 'line' gives 'usb', 'unknown', 'line',
  // in the order of first appearance.
  return [...new Set(listed.map((port) => memberOf(ports, port)))];
}

/**
 * Compares strictly, without converting: the number 1 or a name in other letter case matches
 * nothing. The fallback is the first member, so the lists above must not be empty and must not be
 * reordered at their head.
 */
function memberOf<const T extends readonly string[]>(members: T, value: unknown): T[number] {
  return members.find((member) => member === value) ?? (members[0] as T[number]);
}
