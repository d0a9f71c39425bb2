/*
 * Searches through the app's API against a service of its own, with names and numbers taken from
 * the service's world instead of fixed texts. The world isn't reset between tests, and the last
 * test gives up the very account that the first one looks for, so their order matters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type RunningService, startService } from '../start-service';
import { type TestApp, testApp } from '../test-app';
import { dramas } from '../world/films/dramas';
import { broadcasts } from '../world/live/broadcasts';
import { products } from '../world/mall/products';
import { accounts } from '../world/people/accounts';
import { people } from '../world/people/people';
import { prettyNumbers } from '../world/people/pretty-numbers';

let service: RunningService;
let app: TestApp;
beforeAll(async () => {
  service = await startService({ port: 0, app: null });
  app = testApp(service, null);
});
afterAll(() => service.stop());

const search = (keyword: string, current = 1, size = 20) => app.searchFusion.page({ keyword, current, size });

test('whoever types a whole name finds what is called so first', async () => {
  const { world } = service;
  const [drama] = world.get(dramas).values();
  // Products that are not on sale can't be found, so the example must be one that is.
  const [product] = [...world.get(products).values()].filter(({ onSale }) => onSale);
  const [person] = world.get(people).values();
  const [broadcast] = world.get(broadcasts).all();
  const all = [drama?.name, product?.name, person?.nickName, broadcast?.room.title];
  for (const name of all) expect((await search(name ?? ''))?.records[0]?.title).toBe(name);
});

test('whoever wears a number that is easy to remember is found by it', async () => {
  const { world } = service;
  const numbers = world.get(prettyNumbers);
  const wearer = [...world.get(people).values()].find(({ id }) => numbers.wornBy(id));
  const found = await search(numbers.wornBy(wearer?.id ?? '') ?? '');
  // The whole list is compared: nobody but the wearer may turn up.
  expect(found?.records.map(({ id }) => id)).toEqual([wearer?.id]);
});

test('pages hold everything once, and nobody finds an account that was given up', async () => {
  const first = await search('小', 1, 10);
  const found = new Set<string>();
  // The key joins type and id, as things of different types might share an id. A record repeated
  // on two pages would leave the set smaller than `total`.
  for (let page = 1; page <= (first?.pages ?? 0); page++)
    for (const { id, dataType } of (await search('小', page, 10))?.records ?? [])
      found.add(`${dataType} ${id}`);
  expect(found.size).toBe(first?.total);

  const [person] = service.world.get(people).values();
  const named = async () => (await search(person?.nickName ?? ''))?.records.map(({ id }) => id);
  expect(await named()).toContain(person?.id);
  // Set directly in the world that the service reads, so the next search already sees it.
  service.world.get(accounts).of(person?.id ?? '').deletedAt = 1;
  expect(await named()).not.toContain(person?.id);
  // Blanks alone find nothing, rather than everything.
  expect((await search('  '))?.records).toEqual([]);
});
