/*
 * Runs the store against a device whose answers each test settles by hand, so that reads can be
 * checked before, between and after them. The pending writes are collected in call order, which
 * lets a test refuse them one at a time or answer them backwards. The last test needs no device
 * and starts from text that isn't JSON.
 */
import { expect, test } from 'vitest';
import { type Deferred, deferred } from '../async/deferred';
import { PreferencesStore } from './preferences-store';

/** A device whose answers a test gives by hand, in any order. */
function slowDevice() {
  const writes: Deferred<void>[] = [];
  const store = new PreferencesStore([['k', '"old"']], () => {
    const write = deferred<void>();
    writes.push(write);
    return write.promise;
  });
  return { store, writes };
}

test('a value reads at once and stays when the device takes it', async () => {
  const { store, writes } = slowDevice();
  const accepted = store.set('k', ['x', 'y']);
  expect(store.get('k')).toEqual(['x', 'y']);
  // `set` reaches the device before its first wait, so the write is already in the list here.
  writes[0]?.resolve();
  expect(await accepted).toBe(true);
  expect(store.get('k')).toEqual(['x', 'y']);
});

test('a refused write is reported and taken back', async () => {
  const { store, writes } = slowDevice();
  const accepted = store.set('k', 'new');
  const removed = store.remove('other');
  writes[0]?.reject(new Error('full'));
  writes[1]?.reject(new Error('full'));
  expect(await accepted).toBe(false);
  expect(await removed).toBe(false);
  expect(store.get('k')).toBe('old');
});

test('of two writes under way the later one is read, whatever becomes of the first', async () => {
  const { store, writes } = slowDevice();
  const first = store.set('k', 1);
  const second = store.set('k', 2);
  writes[0]?.reject(new Error('full'));
  expect(await first).toBe(false);
  // The first write finds the second's entry under way instead of its own and leaves it there.
  expect(store.get('k')).toBe(2);
  writes[1]?.reject(new Error('full'));
  expect(await second).toBe(false);
  expect(store.get('k')).toBe('old');
});

test('the later of two writes stays, though the device answers it first', async () => {
  const { store, writes } = slowDevice();
  const both = [store.set('k', 1), store.set('k', 2)];
  // Write 2 is answered first and recorded as taken; write 1 then fails the check 1 > 2 and leaves
  // the stored value alone, yet still reports true.
  for (const write of writes.toReversed()) {
    write.resolve();
    await write.promise;
  }
  expect(await Promise.all(both)).toEqual([true, true]);
  expect(store.get('k')).toBe(2);
});

test('an unreadable entry is absent and can be written anew', async () => {
  const store = new PreferencesStore([['k', '{broken']]);
  expect(store.get('k')).toBeNull();
  await store.set('k', true);
  expect(store.get('k')).toBe(true);
});
