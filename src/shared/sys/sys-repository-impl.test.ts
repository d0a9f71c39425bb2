/*
 * Tests the repository over a real HTTP client with a faked transport, and over a cache table held
 * in a Map, so that caching and the reading of answers are exercised too. `answer` sets what the
 * service says and `requests` counts how often it was asked.
 */
import { beforeEach, expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { sysRepositoryProvider } from './sys-repository-impl';

const NOTICE = 'LIVE_RISK_NOTICE_AUDIENCE_CONFIG';

const clock = testClock();
/** What the service answers now; null when it can't be reached. */
let answer: unknown;
let requests: number;
beforeEach(() => {
  answer = '谨防诈骗';
  requests = 0;
});

function open() {
  // New for each `open`, so a test starts with no kept text.
  const rows = new Map<string, CacheTableData>();
  const client = new ApiHttpClient('https://api.test', {
    transport: async () => {
      // Counted before the throw, so that attempts without a network count too.
      requests++;
      if (answer === null) throw new TypeError('no network');
      return Response.json({ code: '00000', success: true, data: answer });
    },
  });
  return new Container({
    overrides: [
      override(apiHttpClientProvider, () => client),
      override(
        appDatabaseProvider,
        () =>
          ({
            getCache: async (key: string) => rows.get(key) ?? null,
            insertCache: async (row: CacheTableData) => void rows.set(row.key, row),
          }) as never,
      ),
    ],
  }).read(sysRepositoryProvider);
}

it('asks for a notice of the live rooms once a day, and makes do with an old one', async () => {
  const sys = open();
  const read = async () => (await sys.getSysConfig(NOTICE)).content;
  expect([await read(), await read(), requests]).toEqual(['谨防诈骗', '谨防诈骗', 1]);
  // 25 hours, one more than a kept text stays fresh, so the reads below ask the service again.
  await clock.pass(25 * 60 * 60_000);
  // An unreachable service and a blank text both end at the old one: a blank is refused before it
  // can be stored over it. With the first request that makes three.
  for (const now of [null, '  ']) {
    answer = now;
    expect(await read()).toBe('谨防诈骗');
  }
  expect(requests).toBe(3);
});

it('takes a text that can’t be had for no empty one', async () => {
  answer = null;
  const sys = open();
  await expect(sys.getSysConfig('aboutUs')).rejects.toThrow();
  // A notice fails as well here, since no older text is there to fall back on.
  await expect(sys.getSysConfig(NOTICE)).rejects.toThrow();
  expect([await sys.getWebConfigInfo('X'), await sys.listEnabledDictItems('x')]).toEqual([null, []]);
});

it('keeps the order of a dictionary, without entries that have no code', async () => {
  answer = [
    { dictCode: ' 2 ', dictLabel: '礼物' },
    { dictCode: null, dictLabel: '无' },
    { dictCode: 1, dictLabel: '' },
  ];
  // The entry without a code is dropped, while an empty label is no reason to drop one. Codes
  // arrive in the repository already trimmed and as text, so ' 2 ' gives '2' and the number 1
  // gives '1'.
  expect(await open().listEnabledDictItems('asset_app_transaction_type')).toEqual([
    { code: '2', label: '礼物' },
    { code: '1', label: '' },
  ]);
});
