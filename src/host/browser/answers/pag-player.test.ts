// @vitest-environment happy-dom

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import type { AlphaVideoOptions } from '../../alpha-video/alpha-video';
import type { PagPlayRequest } from '../../channels/pag-player';
import type { StandInDevice } from '../stand-in';
import { standIn } from './pag-player';

/**
 * Hoisted, because `vi.mock` is moved above the imports and its class needs this list.
 */
const films = vi.hoisted(() => [] as { options: AlphaVideoOptions; isGone: boolean }[]);
vi.mock('../../alpha-video/alpha-video', () => ({
  AlphaVideo: class {
    isGone = false;
    constructor(
      _: HTMLElement,
      readonly options: AlphaVideoOptions,
    ) {
      // The fake plays nothing. It lists itself so that a test can read its options and report the
      // film's progress through `options.tell`.
      films.push(this);
    }
    async dispose() {
      this.isGone = true;
    }
  },
}));

const clock = testClock();
beforeEach(() => {
  // Emptied in place, since the fake class holds this same array.
  films.length = 0;
  vi.stubGlobal(
    'fetch',
    async (address: string) => new Response('', { status: address === 'there' ? 200 : 404 }),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
});

function player() {
  const told: unknown[] = [];
  const device = { tell: (_: unknown, __: string, event: { type: string }) => told.push(event.type) };
  const answers = standIn(device as unknown as StandInDevice);
  const viewId = answers.create?.(undefined);
  // `play` finds its view by this attribute, so the element must be there before a test plays
  // anything.
  document.body.innerHTML = `<div data-host-view="${viewId}"></div>`;
  // `async` makes a call that throws at once reject like any other.
  const play = async (file: Omit<PagPlayRequest, 'viewId'>) => answers.play?.({ viewId, ...file });
  return { told, play, dispose: async () => answers.dispose?.({ viewId }) };
}

// Only huashu has a film of its own; the other three cases fall back to the stars.
it.each([
  ['asset', 'assets/pag/live_gift/huashu.pag', 'live_gift/huashu'],
  ['asset', 'assets/pag/other.pag', 'stars'],
  ['network', 'there', 'stars'],
  ['bytes', 'UEFH', 'stars'],
] as const)('plays the film that stands for %s %s', async (type, value, film) => {
  const { told, play, dispose } = player();
  await play({ type, value });
  expect(films[0]?.options.address).toBe(`/assets/pag/${film}.mp4`);
  films[0]?.options.tell('started');
  // Far beyond the ten seconds that a film has to start. If 'started' hadn't lifted that limit, a
  // 'cancel' would be told before the 'end'.
  await clock.pass(60_000);
  films[0]?.options.tell('complete');
  expect(told).toEqual(['end']);
  await dispose();
  expect(films[0]?.isGone).toBe(true);
});

// 'gone' fails on its 404, the empty address before anything is fetched.
it.each(['gone', ''])('refuses a file that isn’t on the network (%j)', async (value) => {
  await expect(player().play({ type: 'network', value })).rejects.toThrow();
});

it('gives up a film that never starts, and plays none in a view that has gone', async () => {
  const { told, play, dispose } = player();
  await play({ type: 'bytes', value: '' });
  await clock.pass(60_000);
  expect([told, films[0]?.isGone]).toEqual([['cancel'], true]);
  await dispose();
  // The element is still in the page, so it is the missing player that refuses this.
  await expect(play({ type: 'bytes', value: '' })).rejects.toThrow();
  expect(films).toHaveLength(1);
});
