/*
 * Lets the real repository work on a database held in a map and a service with two prepared
 * answers. The empty second answer is shown as it is but not stored, since the repository's
 * encoder gives undefined for it, so the local copy still has the gift of the first.
 */
import { expect, it } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { type GiftApi, giftApiProvider } from '@/core/network/api/gift/gift-api';
import { readGiftCategories } from '@/core/network/api/gift/gift-category-dto';
import { Container, override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { giftRepositoryProvider } from './gift-repository';

it('keeps the gifts that the device has when the service once names none', async () => {
  const rows = new Map<string, CacheTableData>();
  const database = new AppDatabase(async (call) => {
    if ('read' in call) return rows.get(call.read) ?? null;
    // A write without a row removes its key, so an emptied entry would be noticed too.
    for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
  });
  const answers = [[{ categoryId: 1, gifts: [{ giftId: 9 }] }], []];
  const api: Partial<GiftApi> = { getGiftCategoryList: async () => readGiftCategories(answers.shift()) };
  const container = new Container({
    overrides: [
      override(appDatabaseProvider, () => database),
      override(giftApiProvider, () => api as GiftApi),
    ],
  });
  const repository = container.handle(giftRepositoryProvider);
  const shown = [await repository.getGiftCatalog('7'), await repository.getGiftCatalog('7')];
  // Gives writes that are still under way a turn before the copy is read.
  await sleep(0);
  const kept = await repository.readLocalGiftCatalog('7');
  expect([...shown, kept].map((catalogue) => catalogue?.gifts.length)).toEqual([1, 0, 1]);
});
