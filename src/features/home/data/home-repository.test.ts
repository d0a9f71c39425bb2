/*
 * Runs the repository against a faked home service, with the cache on top of an in-memory table.
 * The helper `device` keeps that table between runs, so a test can fill it in one run and read it
 * back in the next while the service is offline. What the user would be told is taken from the
 * container's global errors.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import {
  type HomeApi,
  HomeLiveRoomDto,
  homeApiProvider,
  IndexImgDto,
} from '@/core/network/api/home/home-api';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { ApiException } from '@/core/network/api-exception';
import { Page } from '@/core/network/page';
import { Container, override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { homeRepositoryProvider } from './home-repository';

beforeEach(() => {
  vi.spyOn(Log, 'w').mockImplementation(() => {});
});

/** Two runs of the app on one device: what the first keeps the second finds. */
function device() {
  // Outlives the containers, so a new run starts afresh in memory but finds the rows of the run
  // before.
  const rows = new Map<string, CacheTableData>();
  return (home: Partial<HomeApi>) => {
    const container = new Container({
      overrides: [
        override(homeApiProvider, () => home as HomeApi),
        override(mallApiProvider, () => ({}) as never),
        override(
          appDatabaseProvider,
          () =>
            new AppDatabase(async (call) => {
              // A call either reads one key, where null means no row, or writes pairs, where a
              // missing row deletes its key.
              if ('read' in call) return rows.get(call.read) ?? null;
              for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
            }),
        ),
      ],
    });
    return { home: container.read(homeRepositoryProvider), errors: container.handle(globalErrorProvider) };
  };
}

const offline = () => Promise.reject(new Error('offline'));
const images =
  (...addresses: string[]) =>
  async () =>
    addresses.map((imgUrl) => IndexImgDto.fromJson({ imgUrl, extra: '{"html":"<b>hi</b>"}' }));

it('keeps the splash’s picture until the service has none any more', async () => {
  const run = device();
  expect(
    (await run({ getIndexImgs: images(' ', '/a.png', '/b.png') }).home.refreshSplashAdvertisement())?.imgUrl,
  ).toBe('/a.png');

  // The request fails before the cache is touched, so the first run's picture is still there. Its
  // settings come back too, although they aren't stored parsed: the decoder reads them again from
  // `extra`.
  const { home } = run({ getIndexImgs: offline });
  await expect(home.refreshSplashAdvertisement()).rejects.toThrow('offline');
  expect(await home.getCachedSplashAdvertisement()).toMatchObject({
    imgUrl: '/a.png',
    navigationExtra: { html: '<b>hi</b>' },
  });

  // An empty answer is no failure, so it clears the row.
  const { home: emptied } = run({ getIndexImgs: images() });
  expect(await emptied.refreshSplashAdvertisement()).toBeNull();
  expect(await emptied.getCachedSplashAdvertisement()).toBeNull();
});

it('shows the live rooms of the last run before the service’s', async () => {
  const run = device();
  const room = HomeLiveRoomDto.fromJson({ roomId: 7, roomName: '小鹿', updateTime: '2026-01-01T08:00:00Z' });
  const answer = Page.of([room], { total: 1, size: 10, current: 1 });
  const first = run({ getHomeLiveRooms: async () => answer }).home.watchHomeLiveRooms({ size: 10 });
  // The answer is stored in the course of this loop. The second run has to ask for the same size,
  // which is part of the cache key.
  for await (const page of first) expect(page).toEqual(answer);

  const onError = vi.fn();
  const { home, errors } = run({ getHomeLiveRooms: offline });
  const seen = [];
  for await (const page of home.watchHomeLiveRooms({ size: 10, forceRefresh: true, onError }))
    seen.push(page);
  // Only the stored page arrives. The failed refresh reaches `onError` but not the global errors,
  // because the watcher asks with `reportErrors: false`.
  expect(seen).toEqual([answer]);
  expect(onError).toHaveBeenCalledOnce();
  expect(errors.take()).toEqual([]);
});

it('tells the user in the service’s words or its own, unless it works in the background', async () => {
  const refusal = new ApiException('太热闹了', 'A1');
  const told = async (error: Error, reportErrors?: boolean) => {
    const { home, errors } = device()({ getHomeLiveRooms: () => Promise.reject(error) });
    // The caller gets the very same error, whether or not the user is told of it.
    await expect(home.getHomeLiveRooms({ current: 1, size: 10, reportErrors })).rejects.toBe(error);
    return errors.take().map(({ message }) => message);
  };
  expect(await told(refusal)).toEqual(['太热闹了']);
  expect(await told(new Error('broken'))).toEqual(['Failed to load live rooms, please try again later']);
  expect(await told(refusal, false)).toEqual([]);
});
