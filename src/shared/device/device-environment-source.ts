/*
 * Shares one host observation of the device's environment among all watchers, starting it with the
 * first and ending it with the last. Starting waits for the previous cancellation, asks whether
 * observing is possible, then listens; a generation taken at the outset voids results that arrive
 * after the watchers have gone. Payloads are decoded, checked by sequence, remembered by kind and
 * told on, while a newcomer is first told what is remembered. Two providers on top keep the newest
 * matching event as their state.
 */
import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { Controller, provide, provideController } from '@/core/state/provider';
import { deviceEnvironmentEventsChannel } from '@/host/channels/device-environment-events';
import { deviceEnvironmentMethodsChannel } from '@/host/channels/device-environment-methods';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';
import {
  type DeviceEnvironmentEvent,
  type DeviceEnvironmentUnavailableReason,
  type DeviceThermalEvent,
  decodeDeviceEnvironmentEvent,
} from './device-environment-event';

export interface DeviceEnvironmentSource {
  /** Tells at once what is known, then each event, until the answered function is called. */
  watch(tell: (event: DeviceEnvironmentEvent) => void): () => void;
}

/**
 * Has the host observe the device's environment while somebody watches. That nothing can be observed is an event like
 * the others. Events that come late, twice or out of their order are dropped.
 */
export class DeviceEnvironmentPlatformSource implements DeviceEnvironmentSource {
  private readonly watchers = new Set<(event: DeviceEnvironmentEvent) => void>();
  private readonly latestByKind = new Map<DeviceEnvironmentEvent['kind'], DeviceEnvironmentEvent>();
  private readonly generations = new Generations();
  private lastSequence = -1;
  /** Null while nothing is observed. */
  private cancel: (() => Promise<void>) | null = null;
  /** The host may take its time to end an observation, and would end the next one with it. */
  private pendingCancel = Promise.resolve();

  constructor(private readonly bridge: HostBridge) {}

  watch(tell: (event: DeviceEnvironmentEvent) => void): () => void {
    // A new closure for each call lets the same function watch twice: the set counts two watchers,
    // and each answered function removes only its own.
    const watcher = (event: DeviceEnvironmentEvent) => tell(event);
    this.watchers.add(watcher);
    if (this.watchers.size === 1) void this.connect();
    // Oldest first, so the newest event is told last and wins with a watcher that keeps only one.
    for (const event of [...this.latestByKind.values()].sort((a, b) => a.sequence - b.sequence)) tell(event);
    return () => {
      if (this.watchers.delete(watcher) && this.watchers.size === 0) this.disconnect();
    };
  }

  private async connect(): Promise<void> {
    const generation = this.generations.next();
    const unavailable = (reason: DeviceEnvironmentUnavailableReason) => {
      if (generation.isCurrent) this.reportUnavailable(reason);
    };
    // Waits until the host has ended the previous observation; the watchers may leave meanwhile,
    // hence the check that follows.
    await this.pendingCancel;
    if (!generation.isCurrent) return;
    // Each observation is counted afresh. Were the old number kept, say 40, a new observation
    // numbered from 0 would stay silent until 41.
    this.lastSequence = -1;
    try {
      const isAvailable = await this.bridge.invoke(deviceEnvironmentMethodsChannel, 'isAvailable');
      if (!isAvailable) return unavailable('unsupportedPlatform');
    } catch (error) {
      return unavailable(error instanceof HostUnsupportedError ? 'bridgeUnavailable' : 'observationFailed');
    }
    if (generation.isCurrent) this.observe(() => unavailable('observationFailed'));
  }

  private observe(fail: () => void): void {
    const { bridge } = this;
    const end = () => {
      fail();
      void cancel();
    };
    // The listeners are in place before the host is told to listen, so an event sent right away
    // isn't lost.
    const stops = [
      bridge.listen(deviceEnvironmentEventsChannel, 'success', (payload) => this.hear(payload)),
      bridge.listen(deviceEnvironmentEventsChannel, 'error', fail),
      bridge.listen(deviceEnvironmentEventsChannel, 'end', end),
    ];
    const listening = bridge.invoke(deviceEnvironmentEventsChannel, 'listen');
    let cancelling: Promise<void> | null = null;
    // May be called again, as when the stream ends and the last watcher then leaves: `??=` keeps
    // it to one call of the host. That call waits for `listen` to settle, even by failing. Errors
    // are logged and swallowed, so the wait in `connect` doesn't fail because of them.
    const cancel = () => {
      for (const stop of stops) stop();
      cancelling ??= listening
        .catch(() => {})
        .then(() => bridge.invoke(deviceEnvironmentEventsChannel, 'cancel'))
        .catch((error) => Log.w('[DeviceEnvironment] 原生观察取消失败，已隔离旧回调', error));
      return cancelling;
    };
    this.cancel = cancel;
    listening.catch(end);
  }

  private disconnect(): void {
    // Comes first so that a `connect` still under way finds itself outdated and neither observes
    // nor reports.
    this.generations.end();
    this.latestByKind.clear();
    // Without an observation to cancel, the earlier promise stays, since an older cancellation may
    // still be running.
    this.pendingCancel = this.cancel?.() ?? this.pendingCancel;
    this.cancel = null;
  }

  private hear(payload: unknown): void {
    const event = decodeDeviceEnvironmentEvent(payload);
    // After 5, a second 5 or a late 4 is dropped, while 7 passes and a 6 after it is dropped.
    // Starting at -1 lets 0 through.
    if (!event || event.sequence <= this.lastSequence) return;
    this.lastSequence = event.sequence;
    this.tell(event);
  }

  private reportUnavailable(reason: DeviceEnvironmentUnavailableReason): void {
    Log.w(`[DeviceEnvironment] 设备观察不可用 reason=${reason}`);
    // Readings from before the failure no longer hold, so later watchers must not be told them.
    this.latestByKind.clear();
    this.tell({ kind: 'unavailable', sequence: 0, availability: 'unavailable' });
  }

  private tell(event: DeviceEnvironmentEvent): void {
    // Remembered before it is told: a watcher that joins during the loop gets the event from
    // `watch`, and the copied list keeps it from hearing it twice.
    this.latestByKind.set(event.kind, event);
    for (const watcher of [...this.watchers]) watcher(event);
  }
}

export const deviceEnvironmentSourceProvider = provide<DeviceEnvironmentSource>(
  'deviceEnvironmentSourceProvider',
  (ref) => new DeviceEnvironmentPlatformSource(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);

class NewestEvent<E extends DeviceEnvironmentEvent> extends Controller<E | null> {
  private readonly source = this.ref.handle(deviceEnvironmentSourceProvider);

  constructor(private readonly take: (event: DeviceEnvironmentEvent) => E | null) {
    super();
  }

  protected override build(): null {
    return null;
  }

  protected override start(): void {
    const stop = this.source.watch((event) => {
      const taken = this.take(event);
      // An event that `take` answers with null leaves the state as it was.
      if (taken) this.state = taken;
    });
    this.ref.onDispose(stop);
  }
}

/** The newest event of any kind; null until there is one. Listen to it to hear of each. */
export const deviceEnvironmentEventsProvider = provideController(
  'deviceEnvironmentEventsProvider',
  () => new NewestEvent((event) => event),
);

/** The device's heat; null until it is known whether that can be told. */
export const deviceThermalEventsProvider = provideController(
  'deviceThermalEventsProvider',
  () => new NewestEvent<DeviceThermalEvent>(thermalEventOf),
);

function thermalEventOf(event: DeviceEnvironmentEvent): DeviceThermalEvent | null {
  // When nothing can be observed, heat becomes a known "unknown" instead of staying null or
  // keeping its last level.
  if (event.kind === 'unavailable') return { ...event, kind: 'thermal', level: 'unknown' };
  return event.kind === 'thermal' ? event : null;
}
