/*
 * Exercises the gift catalogue over two visits to a room, with a counting service and an in-memory
 * database in place of the real ones. The first visit fills the database, the second starts from
 * that copy, and preparing for the sheet then replaces the old price.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type GiftApi, giftApiProvider } from '@/core/network/api/gift/gift-api';
import { readGiftCategories } from '@/core/network/api/gift/gift-category-dto';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { openTestRooms } from '../../../room/state/open-test-room';
import { liveGiftCatalogProvider } from './live-gift-catalog';

const clock = testClock();

it('whoever is going to give something sees today’s price, and the service is asked no more than that takes', async () => {
  // Outlives both visits, so the second finds what the first stored.
  const rows = new Map<string, CacheTableData>();
  const service = { price: 10, asked: 0 };
  const api: Partial<GiftApi> = {
    getGiftCategoryList: async () => {
      service.asked++;
      return readGiftCategories([{ categoryId: 1, gifts: [{ giftId: 9, price: service.price }] }]);
    },
  };
  const { container, enter } = openTestRooms([
    override(giftApiProvider, () => api as GiftApi),
    override(
      appDatabaseProvider,
      () =>
        new AppDatabase(async (call) => {
          // One function serves both kinds of call: a read answers one row or null, a write stores
          // its rows.
          if ('read' in call) return rows.get(call.read) ?? null;
          for (const [key, row] of call.write) if (row) rows.set(key, row);
        }),
    ),
  ]);
  const visit = async () => {
    enter();
    const catalogue = container.handle(liveGiftCatalogProvider);
    await clock.pass(10);
    return catalogue;
  };
  const seen = () => [container.read(liveGiftCatalogProvider).data?.gifts[0]?.price, service.asked];

  await visit();
  service.price = 100;
  const catalogue = await visit();
  expect(seen()).toEqual([10, 1]);
  // The first call refreshes because the catalogue came from the device; the second finds that
  // flag cleared, so the count stops at 2.
  for (let times = 0; times < 2; times++) await catalogue.prepareForSheet();
  expect(seen()).toEqual([100, 2]);
});
