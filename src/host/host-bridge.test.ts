/*
 * Drives a `HostBridge` over a real `NativeTransport` whose port is a plain object, so calls and
 * events cross as JSON texts. A test reads what was posted from `heard`, takes the call's id from
 * there and replies through `say`. Events carry a channel and a method but no id.
 */
import { expect, test, vi } from 'vitest';
import { channel, method } from './channel';
import { HostBridge } from './host-bridge';
import { HostAnswerError, HostReportedError, HostUnsupportedError } from './host-errors';
import { type HostPort, NativeTransport } from './native-transport';
import { findHostPort } from './open-host';
import { number, record, text } from './shapes';

const lamp = channel(
  'test/lamp',
  { light: method<{ watts: number }, { colour: string }>(record({ colour: text })) },
  { burnt: number },
);

/** A native host that says whatever a test wants. */
function nativeHost() {
  const heard: { id: string; [field: string]: unknown }[] = [];
  const port: HostPort = { postMessage: (message) => heard.push(JSON.parse(message)), onmessage: null };
  const bridge = new HostBridge(new NativeTransport(port));
  // Strings go out unchanged, so that a test can send broken JSON.
  const say = (message: unknown) =>
    port.onmessage?.({ data: typeof message === 'string' ? message : JSON.stringify(message) });
  return { heard, say, bridge };
}

test('a call carries its argument and brings back the answer', async () => {
  const { heard, say, bridge } = nativeHost();
  // `invoke` runs synchronously as far as the transport, so the message and its id are in `heard`
  // before anything is awaited.
  const answer = bridge.invoke(lamp, 'light', { watts: 40 });
  expect(heard).toEqual([
    { id: expect.any(String), channel: 'test/lamp', method: 'light', arguments: { watts: 40 } },
  ]);
  // `more` isn't in the declared record and is missing from the result.
  say({ id: heard[0]?.id, answer: { colour: 'red', more: 1 } });
  expect(await answer).toEqual({ colour: 'red' });
});

test.each([
  [{ unsupported: true }, HostUnsupportedError, { message: 'No host answers test/lamp light' }],
  [{ error: { code: 'fuse', message: 'Blown' } }, HostReportedError, { code: 'fuse', message: 'Blown' }],
  [{ error: { code: 'fuse' } }, HostReportedError, { code: 'fuse', message: '' }],
  [{ error: 'blown' }, HostReportedError, { code: 'unknown', message: '' }],
  [
    { answer: { colour: 7 } },
    HostAnswerError,
    { message: 'test/lamp light answered number instead of a text' },
  ],
  [{ answer: 'red' }, HostAnswerError, {}],
  [{}, HostAnswerError, {}],
])('%j fails in its own way', async (outcome, type, fields) => {
  const { heard, say, bridge } = nativeHost();
  const answer = bridge.invoke(lamp, 'light', { watts: 40 });
  say({ id: heard[0]?.id, ...outcome });
  // Turns the rejection into a value; a call that wrongly succeeded would yield its answer and
  // fail the type check.
  const error = await answer.catch((reason) => reason);
  expect(error).toBeInstanceOf(type);
  expect(error).toMatchObject(fields);
});

test('nonsense, strangers and second answers change nothing', async () => {
  const { heard, say, bridge } = nativeHost();
  const answer = bridge.invoke(lamp, 'light', { watts: 40 });
  // All of these arrive while the call is still open, and none may settle it.
  for (const message of ['', '{', 'null', '7', '[]', '{}', { id: 'other', answer: 1 }, { channel: 'x' }])
    say(message);
  say({ id: heard[0]?.id, answer: { colour: 'red' } });
  say({ id: heard[0]?.id, answer: { colour: 'blue' } });
  say({ id: heard[0]?.id, error: { code: 'late' } });
  expect(await answer).toEqual({ colour: 'red' });
});

test('events reach their listeners, also past one that fails, and never in another shape', () => {
  const { say, bridge } = nativeHost();
  const tell = vi.fn();
  // Registered first, and a `Set` keeps its order, so `tell` hears 3 only because the bridge
  // catches this throw.
  const stopFailing = bridge.listen(lamp, 'burnt', () => {
    throw new Error('listener');
  });
  const stop = bridge.listen(lamp, 'burnt', tell);
  say({ channel: 'test/lamp', method: 'burnt', arguments: 3 });
  say({ channel: 'test/lamp', method: 'burnt', arguments: 'three' });
  say({ channel: 'test/lamp', method: 'other', arguments: 4 });
  stop();
  stopFailing();
  say({ channel: 'test/lamp', method: 'burnt', arguments: 5 });
  // 'three' fails the number shape, 4 belongs to another event, and 5 comes after both listeners
  // have stopped.
  expect(tell.mock.calls).toEqual([[3]]);
});

test('a page without a working port has no native host', () => {
  for (const morvaneHost of [undefined, null, 1, {}, { postMessage: 'x' }]) {
    expect(findHostPort({ morvaneHost })).toBeNull();
  }
});
