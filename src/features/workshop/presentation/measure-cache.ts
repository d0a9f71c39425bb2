/*
 * Times the cache and the JSON decoding behind it, and returns the figures by name. One page of
 * products is encoded once and written under a separate key for each round; reads go through the
 * cache manager and parse into DTOs. Rounds run one after another for the medians and together for
 * the burst, and the keys are cleared at the end.
 */
import { clock } from '@/core/async/clock';
import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { asJsonObject } from '@/core/json/json-object';
import { MallProductListItemDto } from '@/core/network/api/mall/mall-product-list-item-dto';
import { Page } from '@/core/network/page';
import type { Container } from '@/core/state/container';
import { appDatabaseProvider } from '@/core/storage/app-database';
import { cacheManagerProvider } from '@/core/storage/cache-manager';

/**
 * An odd number, so the median is a single measured value with 12 on either side.
 */
const ROUNDS = 25;
const key = (round: number) => `workshop:measure:v1:${round}`;

/**
 * The ids begin at 2 ** 53 + 1, beyond what a number holds exactly, so they are counted with
 * BigInt and stored as strings.
 */
const page = {
  records: Array.from({ length: 1000 }, (_, at) => ({
    prodId: `${9_007_199_254_740_993n + BigInt(at)}`,
    prodName: `第 ${at + 1} 件：海边的第一缕阳光`,
    pic: `/pictures/product/${at}.webp`,
    price: at * 0.37,
    soldNum: at,
  })),
};

/**
 * The count check makes a page that lost records fail, instead of yielding a flattering time.
 */
function readProducts(json: unknown): Page<MallProductListItemDto> {
  const products = Page.fromJson(asJsonObject(json), MallProductListItemDto.fromJson);
  if (products.records.length !== page.records.length) throw new Error('Products are missing');
  return products;
}

/** What the cache costs, in milliseconds: its first use, and then pages of a thousand products. */
export async function measureCache(container: Container): Promise<Readonly<Record<string, number>>> {
  const cache = container.read(cacheManagerProvider);
  const database = container.read(appDatabaseProvider);
  const value = encodeJson(page);
  // The value was encoded beforehand, so a write's time does not include encoding.
  const write = (round: number) => database.insertCache({ key: key(round), value, expiration: clock.now() });
  const read = async (round: number) => {
    if (!(await cache.peek(key(round), readProducts))) throw new Error('The cache has lost a page');
  };

  const rounds = Array.from({ length: ROUNDS }, (_, round) => round);
  // The order matters, since properties are evaluated as written. The peek for an unused key must
  // come before any other access to count as the first use, and the writes must precede the reads,
  // which throw when a page is absent. The burst rewrites the same keys, all at once.
  const figures = {
    first: await timeOf(() => cache.peek('workshop:nothing', () => null)),
    write: await medianOf(rounds, write),
    read: await medianOf(rounds, read),
    records: await medianOf(rounds, async () => readProducts(decodeJson(value))),
    burst: await timeOf(() => Promise.all(rounds.map(write))),
  };
  await Promise.all(rounds.map((round) => cache.clearCache(key(round))));
  return figures;
}

/**
 * Runs the rounds in turn so that they do not compete. The comparison sorts as numbers, where the
 * default would sort as text, and 25 >> 1 picks index 12; the list must therefore have ROUNDS
 * entries.
 */
async function medianOf(
  rounds: readonly number[],
  work: (round: number) => Promise<unknown>,
): Promise<number> {
  const times: number[] = [];
  for (const round of rounds) times.push(await timeOf(() => work(round)));
  return times.sort((a, b) => a - b)[ROUNDS >> 1] as number;
}

async function timeOf(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}
