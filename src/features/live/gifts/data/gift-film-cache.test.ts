/*
 * Runs the film cache against a pretend device whose files and stored index outlive a single
 * cache, so that a second cache can stand for the app started again. Downloads end after 100 ms of
 * the test clock, and the list of asked addresses shows when the cache really went to the web.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import type { TransferManager } from '@/core/network/transfer-manager';
import { TransferTask } from '@/core/network/transfer-task';
import { PreferencesStore } from '@/core/storage/preferences-store';
import { StorageService } from '@/core/storage/storage-service';
import { GiftFilmCache } from './gift-film-cache';

const clock = testClock();

const MB = 2 ** 20;

/** A device that keeps what was there when the app is started again, and a web whose films are as large as their names say. */
function device() {
  const files = new Map<string, number>();
  const storage = new StorageService(new PreferencesStore());
  const asked: string[] = [];
  const transfers = {
    downloadFile(url: string, path: string) {
      asked.push(url);
      const task = new TransferTask(url, path);
      void sleep(100).then(() => {
        if (url.includes('gone')) return task.fail('404');
        // parseInt reads just the leading number, so '50 playing' weighs 50 MiB while the whole
        // text still gives the film a path of its own.
        files.set(path, Number.parseInt(url, 10) * MB);
        task.complete();
      });
      return task;
    },
  };
  const start = () =>
    new GiftFilmCache(
      transfers as unknown as TransferManager,
      {
        size: async (path) => files.get(path) ?? null,
        write: async () => {},
        delete: async (path) => void files.delete(path),
      },
      storage,
    );
  const open = async (cache: GiftFilmCache, url: string) => {
    const opening = cache.open({ url, format: 'vap' });
    // The time passes between the start of the opening and the wait for it, because the download
    // inside ends only 100 ms later.
    await clock.pass(1000);
    return opening;
  };
  return { start, open, asked, sizes: () => [...files.values()].map((size) => size / MB) };
}

it('fetches a film once, also when two want it, and after a new start not again', async () => {
  const { start, open, asked } = device();
  const cache = start();
  // Both are asked for before any time passes; the helper would finish the first before it began
  // the second.
  const films = [cache.open({ url: '1', format: 'vap' }), cache.open({ url: '1', format: 'vap' })];
  await clock.pass(1000);
  for (const film of await Promise.all(films)) film?.release();
  expect((await open(start(), '1'))?.path).toBe((await films[0])?.path);
  expect(asked).toEqual(['1']);
});

it('lets go of the oldest beyond 128 MiB, but never of one that plays', async () => {
  const { start, open, sizes } = device();
  const cache = start();
  const playing = await open(cache, '50 playing');
  for (const url of ['40 old', '30 newer', '20 newest']) (await open(cache, url))?.release();
  // At 20 the sum would be 140. The pinned 20 and 50 count first, then 30 makes 100, and 40 no
  // longer fits into 128.
  expect(sizes()).toEqual([50, 30, 20]);
  playing?.release();
  (await open(cache, '60 last'))?.release();
  // Released, the 50 is the one not used for longest: 60 + 20 + 30 = 110, and 50 more would be
  // 160.
  expect(sizes()).toEqual([30, 20, 60]);
});

it('a film that can’t be had is none, and is asked for again', async () => {
  const { start, open, asked } = device();
  const cache = start();
  expect([await open(cache, 'gone'), await open(cache, 'gone')]).toEqual([null, null]);
  expect(asked).toHaveLength(2);
});

it('a film that can’t be played is fetched anew, though not again and again', async () => {
  const { start, open, asked } = device();
  const cache = start();
  for (let times = 0; times < 3; times++) {
    const film = await open(cache, '1');
    film?.discard();
    film?.release();
    // The deletion runs under the same key as a load, so an opening at this very moment would join
    // it and get null.
    await clock.pass(10);
  }
  // The second round fetches anew after the first discard. The second discard does nothing, so the
  // third round finds the file still there.
  expect(asked).toHaveLength(2);
});
