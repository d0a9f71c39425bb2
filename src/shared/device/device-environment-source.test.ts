/*
 * Tests the source of device events against a made-up host, and the decoder on its own. The helper
 * device() wires a HostBridge to that host, records the methods called on it, and lets a test send
 * events through say. Most tests follow the same path: watch, settle so that the source can begin
 * listening, send events, then compare what was seen and what was called. The table at the end
 * feeds payloads straight into the decoder.
 */
import { describe, expect, it, test, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { Container, override } from '@/core/state/container';
import { HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';
import { decodeDeviceEnvironmentEvent } from './device-environment-event';
import { DeviceEnvironmentPlatformSource, deviceThermalEventsProvider } from './device-environment-source';

const EVENTS = 'morvane/device_environment/events';

/** A host that answers as each test says, and the events that it is told to send. */
function device(answer: (method: string) => unknown = () => true) {
  const calls: string[] = [];
  // Does nothing until the bridge hands over its listener, which then replaces it.
  let say: (event: string, payload?: unknown) => void = () => {};
  const bridge = new HostBridge({
    async call(_, method) {
      // Noted before the answer is worked out, so a call that throws is in the list as well.
      calls.push(method);
      return answer(method);
    },
    listen(hear) {
      say = (event, payload) => hear(EVENTS, event, payload);
    },
  });
  const source = new DeviceEnvironmentPlatformSource(bridge);
  const watch = () => {
    const seen: string[] = [];
    const stop = source.watch((event) => seen.push(`${event.kind} ${event.sequence}`));
    return { seen, stop };
  };
  // Wrapped so that the variable is read at the time of the call; passing say itself would hand
  // out whatever function it held at this moment.
  return { bridge, calls, watch, say: (event: string, payload?: unknown) => say(event, payload) };
}

/**
 * A timer fires after the promise callbacks already waiting, so the calls to the host have gone
 * through by then, unless one is held back on purpose.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const heat = (sequence: number, level = 'fair') => ({
  sequence,
  kind: 'thermal',
  availability: 'available',
  level,
});

describe('The device’s environment', () => {
  it('is told in order, and a late watcher hears at once what holds', async () => {
    const { watch, say, calls } = device();
    const first = watch();
    await settle();
    // 3 comes after 5 and is therefore dropped as outdated, while 6 is passed on.
    for (const sequence of [5, 3, 6]) say('success', heat(sequence));
    say('success', { sequence: 7, kind: 'capture' });
    // A kind that the decoder doesn't know gives null, so no watcher sees number 8.
    say('success', { sequence: 8, kind: 'weather' });
    const late = watch();
    expect(first.seen).toEqual(['thermal 5', 'thermal 6', 'capture 7']);
    // The late watcher gets the latest event of each kind: thermal 6 has replaced thermal 5, and
    // capture 7 stands beside it. It causes no further call to the host.
    expect(late.seen).toEqual(['thermal 6', 'capture 7']);
    expect(calls).toEqual(['isAvailable', 'listen']);
  });

  it('is observed only while somebody watches, and afresh each time', async () => {
    const { watch, say, calls } = device();
    const first = watch();
    await settle();
    say('success', heat(5));
    first.stop();
    const second = watch();
    // What the ended observation had found is forgotten and not replayed.
    expect(second.seen).toEqual([]);
    await settle();
    expect(calls).toEqual(['isAvailable', 'listen', 'cancel', 'isAvailable', 'listen']);
    // 0 is lower than the 5 seen before, yet it counts, because the order of numbers starts over
    // with the new observation.
    say('success', heat(0));
    expect([first.seen, second.seen]).toEqual([['thermal 5'], ['thermal 0']]);
  });

  it('is observed anew only when the last observation has ended, however late and whoever looked in meanwhile', async () => {
    const late = deferred<null>();
    // 'listen' stays unanswered until the test resolves it; other methods answer true at once.
    const { watch, calls } = device((method) => method !== 'listen' || late.promise);
    // Both visits end while the first 'listen' is still open. The second leaves no trace in the
    // calls, since it would have to wait for the first to be cancelled.
    for (let visit = 1; visit <= 2; visit++) {
      const { stop } = watch();
      await settle();
      stop();
    }
    watch();
    await settle();
    late.resolve(null);
    await settle();
    // 'cancel' comes once, after the late answer, and the watcher that stayed then gets a fresh
    // 'isAvailable' and 'listen'.
    expect(calls).toEqual(['isAvailable', 'listen', 'cancel', 'isAvailable', 'listen']);
  });

  // A row holds the end of the test's name, the host's answers and the calls expected. A 'listen'
  // that fails is still followed by 'cancel'.
  it.each<[string, (method: string) => unknown, string[]]>([
    ['can’t observe', () => false, ['isAvailable']],
    [
      'has no such channel',
      () => {
        throw new HostUnsupportedError(EVENTS, 'isAvailable');
      },
      ['isAvailable'],
    ],
    [
      'fails to begin',
      (method) => {
        if (method === 'listen') throw new HostReportedError('busy');
        return true;
      },
      ['isAvailable', 'listen', 'cancel'],
    ],
  ])('is unavailable when the host %s', async (_, answer, expected) => {
    const { watch, calls } = device(answer);
    const { seen } = watch();
    await settle();
    expect(seen).toEqual(['unavailable 0']);
    // A later watcher is told at once, and the calls below show that the host isn't asked again.
    expect(watch().seen).toEqual(['unavailable 0']);
    expect(calls).toEqual(expected);
  });

  it('ends with the host’s stream', async () => {
    const { watch, say, calls } = device();
    const { seen } = watch();
    await settle();
    say('success', heat(1));
    say('end');
    // Sent after the end, so it must not show up in what was seen.
    say('success', heat(2));
    await settle();
    expect(seen).toEqual(['thermal 1', 'unavailable 0']);
    expect(calls).toEqual(['isAvailable', 'listen', 'cancel']);
  });

  it('that is unavailable counts as unknown heat', async () => {
    const { bridge, say } = device();
    const container = new Container({ overrides: [override(hostBridgeProvider, () => bridge)] });
    const tell = vi.fn();
    container.listen(deviceThermalEventsProvider, (event) => tell(event?.level));
    await settle();
    say('success', heat(1, 'critical'));
    say('success', { sequence: 2, kind: 'interruption', phase: 'began' });
    say('error');
    // The interruption isn't heat and tells nothing; the error ends the observation, and the level
    // falls from 'critical' to 'unknown'.
    expect(tell.mock.calls).toEqual([['critical'], ['unknown']]);
  });
});

/**
 * Nine entries, so 'bluetooth' is cut off by the limit of eight; the second 'usb' goes as a
 * duplicate and 'toaster' turns into 'unknown', which leaves seven.
 */
const ports = ['usb', 'usb', 'toaster', 'line', 'wired', 'speaker', 'receiver', 'microphone', 'bluetooth'];

test.each<[object, object | null]>([
  [heat(0), { kind: 'thermal', sequence: 0, availability: 'available', level: 'fair' }],
  [
    { ...heat(1), level: 'boiling', availability: 1 },
    { availability: 'unavailable', level: 'unknown' },
  ],
  [heat(-1), null],
  [heat(1.5), null],
  [{ kind: 'thermal' }, null],
  [
    { sequence: 1, kind: 'route', outputs: ports, inputs: 'usb' },
    { inputs: [], outputs: ['usb', 'unknown', 'line', 'wired', 'speaker', 'receiver', 'microphone'] },
  ],
  [{ sequence: 1, kind: 'interruption', phase: 'began', shouldResume: true }, { shouldResume: null }],
  [{ sequence: 1, kind: 'interruption', phase: 'ended', shouldResume: false }, { shouldResume: false }],
  [{ sequence: 1, kind: 'capture', availability: 'available', state: 'silenced' }, { state: 'silenced' }],
  [{ sequence: 1, kind: 'capture', availability: 'unsupported', state: 'active' }, { state: 'unknown' }],
  [
    {
      sequence: 1,
      kind: 'capture',
      availability: 'available',
      state: 'active',
      reason: 'ownershipUnavailable',
    },
    { state: 'unknown' },
  ],
])('%j reads as %j', (payload, expected) => {
  const event = decodeDeviceEnvironmentEvent(payload);
  // toMatchObject compares just the fields that a row names, so rows may leave out the others.
  if (expected) expect(event).toMatchObject(expected);
  else expect(event).toBeNull();
});
