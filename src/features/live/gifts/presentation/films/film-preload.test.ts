/*
 * Checks the pause after a failed download, using a faked cache whose answer takes 100 ms and a
 * clock that the test moves on. One film can't be had, the others can, and only requests for the
 * missing one are counted.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { openTestRooms } from '../../../room/state/open-test-room';
import { type GiftFilmCache, giftFilmCacheProvider } from '../../data/gift-film-cache';
import { testFilm, testGift } from '../../domain/test-gifts';
import { giftFilmPreloadProvider } from './film-preload';

const clock = testClock();

/**
 * Each gift needs a URL of its own, because failures are remembered by URL.
 */
const gift = (id: string) =>
  testGift(id, { effects: [{ ...testFilm, resourceUrl: `http://files/${id}.mp4` }] });

it('rests after a failure, also when the viewer looks at other gifts meanwhile', async () => {
  let asked = 0;
  const cache: Partial<GiftFilmCache> = {
    async open({ url }) {
      if (url.endsWith('gone.mp4')) asked++;
      await sleep(100);
      return url.endsWith('gone.mp4') ? null : { path: url, release() {}, discard() {} };
    },
  };
  const { container, inside } = openTestRooms([
    override(preferencesStoreProvider, () => new PreferencesStore()),
    override(giftFilmCacheProvider, () => cache as GiftFilmCache),
  ]);
  inside();
  const preload = container.handle(giftFilmPreloadProvider);
  const look = async (id: string, ms: number) => {
    preload.selectGift(gift(id));
    await clock.pass(ms);
  };
  // The failure is noted at 100 ms; the later looks at 2 and 4 seconds fall within the 30 seconds
  // of rest.
  for (const id of ['gone', 'x', 'gone', 'y', 'gone']) await look(id, 1000);
  expect(asked).toBe(1);
  // Now 35 seconds have gone by, so the next look asks again.
  await look('x', 30_000);
  await look('gone', 1000);
  expect(asked).toBe(2);
});
