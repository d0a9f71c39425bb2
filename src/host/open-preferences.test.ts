/*
 * Checks how opening the preferences copes with a host that fails, answers late or reports changes
 * of its own. A fake transport records the method of each call, and the test clock is moved by
 * hand past the limits of three seconds.
 */
import { expect, test } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { HostBridge, type HostTransport } from './host-bridge';
import { openPreferences } from './open-preferences';

const clock = testClock();

/**
 * `answer` decides by method name what a call gives. `tell` plays a message from the host, which
 * goes nowhere until the bridge has set its listener.
 */
function hostThat(answer: (method: string) => Promise<unknown>) {
  const calls: string[] = [];
  let hear: Parameters<HostTransport['listen']>[0] = () => {};
  const bridge = new HostBridge({
    call: (_, method) => {
      calls.push(method);
      return answer(method);
    },
    listen: (listener) => {
      hear = listener;
    },
  });
  return { bridge, calls, tell: (argument: unknown) => hear('morvane/preferences', 'changed', argument) };
}

test.each<[string, () => Promise<unknown>]>([
  ['fails', () => Promise.reject(new Error('locked'))],
  ['answers nonsense', () => Promise.resolve([1, 2])],
  ['never answers', () => new Promise(() => {})],
])('a host that %s starts the app, and nothing stored is written over', async (_, answer) => {
  const host = hostThat(answer);
  const opening = openPreferences(host.bridge);
  // The host that never answers needs this: only the time limit lets the opening go on.
  await clock.pass(3000);
  const store = await opening;
  const accepted = store.set('history', ['new']);
  // The write waits behind the reading, so with a silent host it ends only at its own limit,
  // another 3000 ms on.
  await clock.pass(3000);
  expect(await accepted).toBe(false);
  // No 'write' follows, since a reading that failed or is still open never lets one through.
  expect(host.calls).toEqual(['readAll']);
});

test('what a slow host answers late is there from then on, and the user’s yes to the start can be stored', async () => {
  const late = deferred<unknown>();
  const host = hostThat((method) => (method === 'readAll' ? late.promise : Promise.resolve(null)));
  const opening = openPreferences(host.bridge);
  await clock.pass(3000);
  const store = await opening;
  // Set while the reading is still open, so it is sent only once `late` resolves.
  const accepted = store.set('agreed', true);
  late.resolve({ agreed: 'false', history: '["old"]' });
  expect(await accepted).toBe(true);
  // The stored 'false' arrives after the user's true and must not replace it; the history,
  // untouched here, comes from the host.
  expect([store.get('agreed'), store.get('history')]).toEqual([true, ['old']]);
  expect(host.calls).toEqual(['readAll', 'write']);
});

test('a write that is never answered counts as refused', async () => {
  const host = hostThat((method) =>
    method === 'readAll' ? Promise.resolve({ k: '1' }) : new Promise(() => {}),
  );
  const store = await openPreferences(host.bridge);
  const accepted = store.set('k', 2);
  await clock.pass(3000);
  expect(await accepted).toBe(false);
  // The refused 2 is taken back, which leaves the 1 that was read.
  expect(store.get('k')).toBe(1);
});

test('what another page of the device changes is read here too', async () => {
  const host = hostThat(() => Promise.resolve({ k: '1', gone: '2' }));
  const store = await openPreferences(host.bridge);
  host.tell({ key: 'k', value: '"x"' });
  host.tell({ key: 'gone', value: null });
  expect([store.get('k'), store.get('gone')]).toEqual(['x', null]);
});
