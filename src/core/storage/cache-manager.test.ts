/*
 * Checks `CacheManager` on top of a real `AppDatabase` whose worker is replaced by a map, with
 * time moved by a test clock. Tests put rows with a chosen expiration straight into `rows`, ask
 * through a query whose fetcher answers or fails, and compare what comes back, how often the
 * fetcher ran and what is stored afterwards. The last tests swap in databases that are slow,
 * silent or refusing, to show that an answer doesn't depend on them.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import { sleep } from '../async/sleep';
import { testClock } from '../async/test-clock';
import { AppDatabase, type CacheTableData } from './app-database';
import { type CachedQuery, CacheManager, type CacheStrategy } from './cache-manager';

const HOUR = 3_600_000;

const clock = testClock();
let rows: Map<string, CacheTableData>;
let cache: CacheManager;

// The fake database looks up the variable `rows` at every call, so a row that a test sets directly
// is seen by the next read.
beforeEach(() => {
  rows = new Map();
  cache = new CacheManager(
    new AppDatabase(async (call) => {
      if ('read' in call) return rows.get(call.read) ?? null;
      for (const [key, row] of call.write) row ? rows.set(key, row) : rows.delete(key);
    }),
  );
});

interface Shop {
  readonly id: string;
}
/**
 * The stored form nests the id, unlike what the fetcher returns. A shop stored without the encoder
 * would therefore come back with an undefined id, and an entry without `id` makes this throw.
 */
const isShop = (json: unknown): Shop => {
  const { id } = json as { id: { text: string } };
  return { id: id.text };
};

/** Asks for a shop, with an answer or a failure of the service. */
function query(answer: string | Error): CachedQuery<Shop> & { fetcher: ReturnType<typeof vi.fn> } {
  const fetcher = vi.fn(async () => {
    if (answer instanceof Error) throw answer;
    return { id: answer };
  });
  return { key: 'k', fetcher, decoder: isShop, encoder: ({ id }) => ({ id: { text: id } }) };
}

/**
 * An age equal to the lifetime still counts as fresh, one millisecond more is expired. The last
 * two are young enough, but one fails in the decoder and the other in parsing the JSON.
 */
const offline = new Error('offline');
/** How old the entry is, against a lifetime of an hour. */
const entries = {
  none: null,
  fresh: { age: HOUR, value: '{"id":{"text":"old"}}' },
  expired: { age: HOUR + 1, value: '{"id":{"text":"old"}}' },
  'of another shape': { age: 0, value: '{"name":"x"}' },
  broken: { age: 0, value: '{"id' },
};

describe('execute', () => {
  // The outcome is the id of the shop or the message of the error. Expired entries are treated
  // differently: `networkFirst` falls back on one when the service fails, while `cacheFirst`
  // passes the failure on and `cacheOnly` acts as if there were none. An entry that can't be
  // decoded counts as missing, whatever its age.
  it.each<[CacheStrategy, keyof typeof entries, 'online' | 'offline', string]>([
    ['networkOnly', 'fresh', 'online', 'new'],
    ['networkOnly', 'fresh', 'offline', 'offline'],
    ['cacheOnly', 'fresh', 'online', 'old'],
    ['cacheOnly', 'expired', 'online', 'No cache available for key: k'],
    ['cacheOnly', 'broken', 'online', 'No cache available for key: k'],
    ['cacheFirst', 'fresh', 'online', 'old'],
    ['cacheFirst', 'expired', 'online', 'new'],
    ['cacheFirst', 'expired', 'offline', 'offline'],
    ['cacheFirst', 'of another shape', 'online', 'new'],
    ['cacheFirst', 'broken', 'online', 'new'],
    ['networkFirst', 'fresh', 'online', 'new'],
    ['networkFirst', 'expired', 'offline', 'old'],
    ['networkFirst', 'of another shape', 'offline', 'offline'],
    ['networkFirst', 'none', 'offline', 'offline'],
  ])('%s with an entry that is %s, %s: %s', async (strategy, entry, network, outcome) => {
    const stored = entries[entry];
    // With age HOUR the expiration is exactly now; with HOUR + 1 it lies one millisecond in the
    // past.
    if (stored) rows.set('k', { key: 'k', value: stored.value, expiration: clock.now() + HOUR - stored.age });
    const asked = query(network === 'online' ? 'new' : offline);
    const result = await cache.execute({ ...asked, strategy }).then(
      ({ id }) => id,
      (error: Error) => error.message,
    );
    expect(result).toBe(outcome);
    // An expired or unreadable entry under `cacheFirst` still costs one request, and a failing
    // request isn't repeated.
    const asksNobody = strategy === 'cacheOnly' || (strategy === 'cacheFirst' && entry === 'fresh');
    expect(asked.fetcher).toHaveBeenCalledTimes(asksNobody ? 0 : 1);
  });

  // The id is 2^53 + 1, which a JavaScript number would round to 9007199254740992. Stored with a
  // lifetime of 5, the reply is still served after 5 milliseconds and replaced after 6, so being
  // read in between doesn't prolong its life.
  it('keeps a reply for its lifetime, large identifiers whole', async () => {
    await cache.execute({ ...query('9007199254740993'), strategy: 'cacheFirst', ttl: 5 });
    await clock.pass(5);
    const again = query('new');
    expect(await cache.execute({ ...again, strategy: 'cacheFirst' })).toEqual({ id: '9007199254740993' });
    await clock.pass(1);
    expect(await cache.execute({ ...again, strategy: 'cacheFirst' })).toEqual({ id: 'new' });
  });
});

test('peek tells a value of any age, and clearCache forgets it', async () => {
  rows.set('k', { key: 'k', value: entries.expired.value, expiration: 0 });
  expect(await cache.peek('k', isShop)).toEqual({ id: 'old' });
  await cache.clearCache('k');
  expect(await cache.peek('k', isShop)).toBeNull();
});

describe('watchRefreshIntervalCache', () => {
  // Has to equal the interval that applies when a query names none, since `eventsOf` passes none:
  // the ages at its edges, INTERVAL, INTERVAL + 1 and -1, would otherwise give other events.
  const INTERVAL = 600_000;

  async function eventsOf(age: number | null, answer: string | Error, forceRefresh = false) {
    // An age of -1 puts the expiration at now + 600001, later than any entry written now could
    // have. Such an entry is still shown, but refreshed as if it had expired.
    const expiration = clock.now() + INTERVAL - (age ?? 0);
    if (age !== null) rows.set('k', { key: 'k', value: entries.fresh.value, expiration });
    const onRefreshError = vi.fn();
    const events: string[] = [];
    try {
      for await (const shop of cache.watchRefreshIntervalCache({
        ...query(answer),
        forceRefresh,
        onRefreshError,
      })) {
        events.push(shop.id);
      }
    } catch (error) {
      events.push(`fails: ${(error as Error).message}`);
    }
    // Reports are appended after the loop, so their place at the end says nothing about when they
    // came. With an old value already shown, a failed refresh is only reported; with nothing to
    // show, it also ends the iteration with the error.
    return [...events, ...onRefreshError.mock.calls.map(([error]) => `reports: ${error.message}`)];
  }

  it.each<[string, Parameters<typeof eventsOf>, string[]]>([
    ['a fresh entry', [INTERVAL, 'new'], ['old']],
    ['a fresh entry and force', [0, 'new', true], ['old', 'new']],
    ['an expired entry', [INTERVAL + 1, 'new'], ['old', 'new']],
    ['an entry from a clock that was ahead', [-1, 'new'], ['old', 'new']],
    ['an expired entry, offline', [INTERVAL + 1, offline], ['old', 'reports: offline']],
    ['no entry', [null, 'new'], ['new']],
    ['no entry, offline', [null, offline], ['fails: offline', 'reports: offline']],
  ])('with %s', async (_, ask, events) => {
    expect(await eventsOf(...ask)).toEqual(events);
  });

  it('asks nobody for a listener who has left', async () => {
    rows.set('k', { key: 'k', value: entries.fresh.value, expiration: 0 });
    const asked = query('new');
    // Leaving the loop ends the generator where it waits after the first value. The entry has long
    // expired, so going on would have called the fetcher.
    for await (const _ of cache.watchRefreshIntervalCache(asked)) break;
    expect(asked.fetcher).not.toHaveBeenCalled();
  });

  // The entry is cleared at 50 milliseconds, half way through a request of 100. The caller still
  // gets the answer, but it must not bring back what was cleared; a request begun afterwards is
  // stored again.
  it('doesn’t keep what was asked for before the entry was cleared', async () => {
    const asked = query('before');
    asked.fetcher.mockImplementation(() => sleep(100).then(() => ({ id: 'before' })));
    const answer = cache.watchRefreshIntervalCache(asked).next();
    await clock.pass(50);
    await cache.clearCache('k');
    await clock.pass(100);
    expect((await answer).value).toEqual({ id: 'before' });
    expect(rows.has('k')).toBe(false);
    expect(await eventsOf(null, 'after')).toEqual(['after']);
    expect(rows.has('k')).toBe(true);
  });

  it('refuses an interval that is none', async () => {
    // The call itself doesn't throw; the refusal comes with the first `next()`.
    const watch = cache.watchRefreshIntervalCache({ ...query('new'), refreshInterval: 0 });
    await expect(watch.next()).rejects.toThrow(/refreshInterval must be greater/);
  });
});

// The read takes 3 seconds, longer than the 2 after which `cacheFirst` in the next test has moved
// on to the service. Once the service has failed, the late row must still be waited for, as it is
// the only answer left.
it('shows what a slow phone finds late, where the service can’t be asked', async () => {
  const row = { key: 'k', value: entries.fresh.value, expiration: 0 };
  const slow = new CacheManager(new AppDatabase(() => sleep(3000).then(() => row)));
  const asked = query(offline);
  const answers = [
    slow.watchRefreshIntervalCache(asked).next(),
    slow.execute({ ...asked, strategy: 'networkFirst' }),
  ];
  await clock.pass(10_000);
  expect(await Promise.all(answers)).toEqual([{ done: false, value: { id: 'old' } }, { id: 'old' }]);
});

it('goes on without a database that keeps silent or refuses', async () => {
  // Neither reads nor writes ever settle here, so the reply has to be handed out without waiting
  // for it to be stored.
  const silent = new CacheManager(new AppDatabase(() => new Promise(() => {})));
  const answer = silent.execute({ ...query('new'), strategy: 'cacheFirst' });
  await clock.pass(2000);
  expect(await answer).toEqual({ id: 'new' });
  // The expectation is attached before the clock moves, so the rejection already has a handler
  // when it happens.
  const failed = expect(silent.watchRefreshIntervalCache(query(offline)).next()).rejects.toThrow('offline');
  await clock.pass(12_000);
  await failed;
  const refusing = new CacheManager(new AppDatabase(() => Promise.reject(new Error('no worker'))));
  expect(await refusing.execute({ ...query('new'), strategy: 'cacheFirst' })).toEqual({ id: 'new' });
});
