/*
 * Tests the line to the device hub with a fake `WebSocket` and a clock that is moved by hand. Each
 * connection lands in `FakeSocket.opened`, so `socket(0)` is the first and `socket(1)` the one
 * after a reconnect. The tests play the service by calling the handlers that `joinDeviceHub` has
 * set.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { joinDeviceHub } from './device-hub';
import { DeviceSwitches } from './device-switches';

class FakeSocket {
  static opened: FakeSocket[] = [];
  onopen = () => {};
  onclose = () => {};
  onmessage = (_: { data: unknown }) => {};
  constructor(readonly address: string) {
    FakeSocket.opened.push(this);
  }
  say(message: unknown): void {
    this.onmessage({ data: JSON.stringify(message) });
  }
}

const socket = (index: number) => FakeSocket.opened[index] as FakeSocket;
const clock = testClock();

beforeEach(() => {
  FakeSocket.opened = [];
  vi.stubGlobal('WebSocket', FakeSocket);
});
afterEach(() => {
  vi.unstubAllGlobals();
});

test('switches and events of the device arrive, nonsense does not', () => {
  const switches = new DeviceSwitches();
  const hear = vi.fn();
  const paused = vi.fn();
  switches.listen('app.paused', false, paused);
  joinDeviceHub('ws://hub', switches, hear);
  socket(0).onopen();
  socket(0).say({ kind: 'switch', name: 'app.paused', value: true });
  // The same value again is no change, so the listener hears of it once.
  socket(0).say({ kind: 'switch', name: 'app.paused', value: true });
  socket(0).say({ kind: 'event', channel: 'c', method: 'm', arguments: { a: 1 } });
  // Neither null nor broken JSON may throw or reach a listener.
  socket(0).say(null);
  socket(0).onmessage({ data: '{' });
  expect(paused.mock.calls).toEqual([[true]]);
  expect(hear.mock.calls).toEqual([['c', 'm', { a: 1 }]]);
  // The switch holds true, but a boolean doesn't fit a default that is a text, so the default
  // comes back.
  expect(switches.get('app.paused', 'a text')).toBe('a text');
});

test('after a lost connection the switches are those of the new one', async () => {
  const switches = new DeviceSwitches();
  joinDeviceHub('ws://hub', switches, () => {});
  socket(0).onopen();
  socket(0).say({ kind: 'switch', name: 'kept', value: 1 });
  socket(0).say({ kind: 'switch', name: 'reset', value: 1 });
  await clock.pass(100);
  socket(0).onclose();
  // Losing the line resets nothing by itself: the old values hold until a new connection has
  // settled.
  expect(switches.get('reset', 0)).toBe(1);
  await clock.pass(1000);
  socket(1).onopen();
  socket(1).say({ kind: 'switch', name: 'kept', value: 1 });
  // `reset` hasn't been sent again, yet it keeps its value until the 100 ms for settling are over.
  expect(switches.get('reset', 0)).toBe(1);
  await clock.pass(100);
  expect([switches.get('kept', 0), switches.get('reset', 0)]).toEqual([1, 0]);
});

test('without the service nobody waits, and the line is tried again less and less often', async () => {
  const switches = new DeviceSwitches();
  joinDeviceHub('ws://hub', switches, () => {});
  socket(0).onclose();
  // Closing settles the switches although no connection was ever opened; otherwise the test would
  // hang here.
  await switches.settled;
  // The wait doubles from 1000 ms and stays at 8000. Only a connection that opens sets it back,
  // and none does here.
  for (const wait of [1000, 2000, 4000, 8000, 8000]) {
    const before = FakeSocket.opened.length;
    // One millisecond early, at 1999 of 2000 for example, there must be no new attempt.
    await clock.pass(wait - 1);
    expect(FakeSocket.opened).toHaveLength(before);
    await clock.pass(1);
    expect(FakeSocket.opened).toHaveLength(before + 1);
    socket(before).onclose();
  }
});
