/*
 * Checks the footprint list together with its snapshot on the device, and the grouping by days. A
 * fake phone keeps its storage while containers are opened and closed on it, as an app would be
 * started again, and the test clock moves time on by hand, so the delayed writes can be counted
 * without waiting.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { Container, override } from '@/core/state/container';
import { StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { GoodsRepository } from '../../../shop/domain/repositories';
import { goodsRepositoryProvider } from '../../data/goods-repository';
import { dayLabel, footprintDays } from '../../domain/footprint-days';
import {
  keptFootprintsProvider,
  mallFootprintFactsProvider,
  mallFootprintsControllerProvider,
} from './footprints';

// Noon in Beijing.
const time = testClock(Date.UTC(2026, 2, 20, 4));
// Keeps expected warnings out of the test's output.
vi.spyOn(Log, 'w').mockImplementation(() => {});

/**
 * One letter gives all three: 'b' becomes the log id and the name, and 'pb' the product id.
 */
const footprint = (id: string, browseTime = '2026-03-20 10:00:00') => ({
  prodBrowseLogId: id,
  browseTime,
  prodId: `p${id}`,
  pic: '',
  prodName: id,
  price: 12.5,
});

/** One phone whose page can be opened again and again, by whoever is signed in. */
function phone() {
  // Lives outside open, so what one container writes is there for the next one.
  const stored = new Map<string, string>();
  let writes = 0;
  const store = {
    get: (key: string) => stored.get(key) ?? null,
    set: async (key: string, value: string) => {
      writes++;
      stored.set(key, value);
      return true;
    },
  };
  return {
    stored,
    writes: () => writes,
    // Page 1 is pages[0]. A null or a page past the end throws, which stands for a lost network.
    // The total is 99 whatever is loaded, so it can be told from the number of items.
    open(userId: string, pages: readonly (readonly string[] | null)[]) {
      const repository: Partial<GoodsRepository> = {
        async loadProductBrowseLogs(current) {
          const page = pages[current - 1];
          if (!page) throw new Error('offline');
          return { records: page.map((id) => footprint(id)), total: 99, current, pages: pages.length };
        },
      };
      const container = new Container({
        overrides: [
          override(currentUserIdProvider, () => userId),
          override(storageServiceProvider, () => new StorageService(store as never)),
          override(goodsRepositoryProvider, () => repository as GoodsRepository),
        ],
      });
      const seen: string[] = [];
      // Both listeners are needed: the first starts the list, the second keeps the provider alive
      // that does the writing. Ending them is what closing the page amounts to.
      const close = [
        container.listen(mallFootprintsControllerProvider, ({ items }) => {
          // Names run together, as in 'abc', and a repeat is skipped, so changes of status alone
          // leave no entry.
          const names = items.map(({ prodName }) => prodName).join('');
          if (names !== seen.at(-1)) seen.push(names);
        }),
        container.listen(keptFootprintsProvider, () => {}),
      ];
      return {
        seen,
        more: () => container.handle(mallFootprintsControllerProvider).loadMore(),
        facts: container.handle(mallFootprintFactsProvider),
        close: () => {
          for (const end of close) end();
        },
      };
    },
  };
}

it('shows what the device remembers of this user first, and keeps it without a network', async () => {
  const { open, stored, writes } = phone();
  const first = open('anna', [['a', 'b'], ['c']]);
  await time.pass(0);
  await first.more();
  // Two pages are loaded but no time has passed, so the write is still waiting.
  expect(writes()).toBe(0);
  // Starts the wait anew; the 2000 ms that follow then bring one write for both pages and the
  // mark.
  first.facts.markOffShelf('pb', true);
  await time.pass(2000);
  expect(writes()).toBe(1);
  expect([...stored.keys()]).toEqual(['mall_footprint_snapshot_v1_anna']);

  // The network fails on the first page, so the three names, the total and the mark can only come
  // from storage.
  const again = open('anna', [null]);
  await time.pass(0);
  expect(again.seen).toEqual(['abc']);
  expect(again.facts.state).toEqual({ total: 99, offShelf: new Set(['pb']) });

  // The user's id is part of the key, so ben sees nothing of anna's.
  const other = open('ben', [['x']]);
  await time.pass(0);
  expect(other.seen).toEqual(['x']);
});

it('shows once what newer footprints have moved on to the next page', async () => {
  // b comes at the end of page 1 and again at the start of page 2, but has the same log id, so it
  // is shown once.
  const { seen, more } = phone().open('anna', [
    ['a', 'b'],
    ['b', 'c'],
  ]);
  await time.pass(0);
  await more();
  expect(seen).toEqual(['ab', 'abc']);
});

it('writes once more when the page closes before it has', async () => {
  const { open, writes } = phone();
  const page = open('anna', [['a']]);
  // Far short of the 2000 ms, so the write is still pending and closing has to carry it out.
  await time.pass(100);
  page.close();
  await time.pass(100);
  expect(writes()).toBe(1);
});

// Text that can't be parsed, or that parses to another shape, must count as nothing stored and not
// stop the list from loading.
it.each(['', '{', '{"items":[]}', '[1]'])('opens with %j in the device’s memory', async (text) => {
  const { open, stored } = phone();
  stored.set('mall_footprint_snapshot_v1_anna', text);
  const page = open('anna', [['a']]);
  await time.pass(0);
  expect(page.seen).toEqual(['a']);
});

it('puts the products of a day together, whatever the hour', () => {
  // Seen from 20 March: two on the day itself, one 4 days back, one 15 days back and so named by
  // its date, and one that is no date and keeps its text.
  const times = [
    '2026-03-20 10:00:00',
    '2026-03-20 09:00:00',
    '2026-03-16 23:00:00',
    '2026-03-05',
    'long ago',
  ];
  const days = footprintDays(times.map((at, id) => footprint(String(id), at)));
  expect(days.map(({ items }) => items.length)).toEqual([2, 1, 1, 1]);
  expect(days.map(({ day }) => dayLabel(day))).toEqual(['Today', 'Viewed within a week', '3/5', 'long ago']);
});
