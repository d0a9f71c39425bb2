/*
 * Takes one user's talks through keeping, reading back and clearing, with several instances over
 * one memory store standing for successive starts.
 */
import { expect, test } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { MemorySecureStore } from '@/core/storage/secure-store';
import type { ImSdkMessage } from '../channels/im-sdk';
import { KeptTalks } from './kept-talks';

const clock = testClock();

test('what was said is there after a restart, for the same user alone', async () => {
  const store = new MemorySecureStore();
  const start = async (user: string) => {
    const talks = new KeptTalks(store);
    await talks.open(user);
    return talks;
  };
  const said = (talks: KeptTalks) => talks.of('u_2').map(({ id }) => id);
  const first = await start('u_1');
  first.keep('u_2', [{ id: 'b' }, { id: 'a' }] as ImSdkMessage[]);
  first.remove(['a']);
  // Keeping and removing share one delayed write, due 500 ms after the last change; without this
  // wait the store would still be empty.
  await clock.pass(500);
  // Without a network nobody can sign in.
  const offline = new KeptTalks(store);
  await offline.openLast();
  expect(said(offline)).toEqual(['b']);
  expect(said(await start('u_1'))).toEqual(['b']);
  // Opening for u_3 empties only that instance's memory and writes nothing.
  expect(said(await start('u_3'))).toEqual([]);
  offline.clear();
  await clock.pass(500);
  expect(said(await start('u_1'))).toEqual([]);
});
