/*
 * Drives a `PagedList` of one-letter strings by hand and compares what it shows after single
 * answers. Readings of the first page and requests for further ones both hang on deferreds, so a
 * test chooses which answer comes first, even across readings that overlap. `tell` answers a
 * reading and waits until the list has taken it in; `shown` renders status and items as one string
 * such as `ready ab`.
 */
import { beforeEach, expect, it } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container } from '@/core/state/container';
import { type ListPage, PagedList, type Watching } from '@/core/state/paged-list';
import { provideController } from '@/core/state/provider';

type Answer = ListPage<string> | Error;

/** Each reading of the first page waits for what the test tells it, one answer after the other. */
let readings: { readonly how: Watching; readonly answers: Deferred<Answer | null>[] }[];
let nextPages: Deferred<ListPage<string>>[];
/**
 * Page numbers in the order of the calls, so `asked[i]` belongs to `nextPages[i]`.
 */
let asked: number[];

class Feed extends PagedList<string> {
  protected override readonly failure = 'test';
  protected override readonly emptiesAtOnce: boolean;
  constructor(emptiesAtOnce: boolean) {
    super();
    this.emptiesAtOnce = emptiesAtOnce;
  }

  protected override async *watchFirstPage(how: Watching) {
    const answers = Array.from({ length: 4 }, () => deferred<Answer | null>());
    readings.push({ how, answers });
    // `tell` shifts answers off this same array while the loop runs; without the copy the iterator
    // would skip some.
    for (const { promise } of [...answers]) {
      const answer = await promise;
      if (answer === null) return;
      if (answer instanceof Error) throw answer;
      yield answer;
    }
  }

  /**
   * The empty key keeps `?` out of the comparison, so it may be shown more than once.
   */
  protected override keyOf = (item: string) => (item === '?' ? '' : item);

  remove(...gone: string[]): void {
    this.changeItems((items) => items.filter((item) => !gone.includes(item)));
  }

  protected override readPage(number: number) {
    asked.push(number);
    const page = deferred<ListPage<string>>();
    nextPages.push(page);
    return page.promise;
  }
}

beforeEach(() => {
  readings = [];
  nextPages = [];
  asked = [];
});

/**
 * A timer fires after the promise callbacks already queued, so chained awaits have run by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
/**
 * By default the first of three pages, so more can be had; `page('', 3)` is empty and the last.
 */
const page = (items: string, current = 1, pages = 3): ListPage<string> => ({
  items: [...items],
  hasMore: current < pages,
});

function open(emptiesAtOnce = true) {
  const provider = provideController('feed', () => new Feed(emptiesAtOnce), { keep: 'app' });
  const container = new Container();
  const feed = container.handle(provider);
  const tell = async (reading: number, ...answers: (Answer | null)[]) => {
    for (const answer of answers) {
      // Takes the oldest answer not yet given; a reading that hasn't begun or has none left is
      // passed over silently.
      readings[reading]?.answers.shift()?.resolve(answer);
      await settle();
    }
  };
  const shown = () => {
    const { status, items } = container.read(provider);
    return `${status} ${items.join('')}`;
  };
  return { container, feed, tell, shown };
}

it('shows what the device has, then what the service says', async () => {
  const { tell, shown } = open();
  expect(shown()).toBe('loading ');
  await tell(0, page('ab'));
  expect(shown()).toBe('ready ab');
  await tell(0, page('cd'), null);
  expect(shown()).toBe('ready cd');
});

it('fails only when there is nothing to show, and can be tried again', async () => {
  const { feed, tell, shown } = open();
  await tell(0, new Error('No network'));
  expect(shown()).toBe('failed ');
  const again = feed.load(true);
  expect(shown()).toBe('loading ');
  await tell(1, page('a'), null);
  expect([shown(), await again, readings[1]?.how.forceRefresh]).toEqual(['ready a', true, true]);
  const third = feed.load(true);
  // `load` runs up to its first await at once, so the third reading is here already. The error
  // leaves `a` on show but makes `load` answer false.
  readings[2]?.how.onError?.(new Error('No network'));
  await tell(2, null);
  expect([shown(), await third]).toEqual(['ready a', false]);
});

it('is read again by itself when the network is back, if there was nothing to show', async () => {
  const { container, tell, shown } = open();
  const recover = async () => {
    container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
    await settle();
  };
  await tell(0, new Error('No network'));
  await recover();
  await tell(1, page('a'), null);
  await recover();
  expect([shown(), readings.length]).toEqual(['ready a', 2]);
});

it('drops what an older reading still says', async () => {
  const { feed, tell, shown } = open();
  await tell(0, page('a'));
  void feed.load(true);
  // The first reading is no longer current, so this answer ends it without being shown.
  await tell(0, page('old'));
  expect(shown()).toBe('ready a');
  await tell(1, page('new'), null);
  expect(shown()).toBe('ready new');
});

it('reads page after page, one at a time, to the last, and shows what can be told apart once', async () => {
  const { feed, tell, shown } = open();
  await tell(0, page('a'));
  // Comes while the first reading is still open, so it is just remembered; the `null` below ends
  // the reading and has page 2 asked for.
  void feed.loadMore();
  expect(nextPages).toHaveLength(0);
  await tell(0, null);
  // The end of the list can't be reached a second time.
  expect(nextPages).toHaveLength(1);
  void feed.loadMore();
  expect([nextPages.length, feed.state.isLoadingMore]).toEqual([1, true]);
  // A failure leaves `hasMore` as it was, so the loop below asks for page 2 again.
  nextPages[0]?.reject(new Error('No network'));
  await settle();
  expect([shown(), feed.state.isLoadingMore, feed.state.hasMore]).toEqual(['ready a', false, true]);
  // Something has come in since, and moved what is shown on to the next page.
  for (const [items, current] of [
    ['a?b', 2],
    ['b?c', 3],
  ] as const) {
    void feed.loadMore();
    nextPages.at(-1)?.resolve(page(items, current));
    await settle();
  }
  expect([shown(), feed.state.hasMore]).toEqual(['ready a?b?c', false]);
  void feed.loadMore();
  expect(nextPages).toHaveLength(3);
});

it('reads on where a page has nothing new to show', async () => {
  const { feed, tell, shown } = open();
  // An empty first page with more behind it isn't shown: pages 2 and 3 are fetched before the
  // status leaves `loading`.
  await tell(0, page(''));
  expect(shown()).toBe('loading ');
  nextPages[0]?.resolve(page('', 2));
  await settle();
  nextPages[1]?.resolve(page('c', 3, 5));
  await tell(0, null);
  expect([shown(), feed.state.page]).toEqual(['ready c', 3]);
  void feed.loadMore();
  // `c` is known already, so page 4 adds nothing and page 5 is read within the same call.
  nextPages[2]?.resolve(page('c', 4, 5));
  await settle();
  nextPages[3]?.resolve(page('e', 5, 5));
  await settle();
  expect([shown(), feed.state.page, feed.state.hasMore]).toEqual(['ready ce', 5, false]);
});

it('drops a further page of a list that has begun anew', async () => {
  const { feed, tell, shown } = open();
  await tell(0, page('a'), null);
  void feed.loadMore();
  void feed.load(true);
  nextPages[0]?.resolve(page('b'));
  await tell(1, page('x'), null);
  expect([shown(), feed.state.page, feed.state.isLoadingMore]).toEqual(['ready x', 1, false]);
});

it('may keep what it shows until nothing newer can come', async () => {
  const { feed, tell, shown } = open(false);
  await tell(0, page('a'), null);
  void feed.load(true);
  // Empty and the last page, so there is nothing to read on to, and the answer is held back until
  // the reading ends.
  await tell(1, page('', 3));
  expect(shown()).toBe('ready a');
  await tell(1, null);
  expect(shown()).toBe('ready ');
  void feed.load(true);
  await tell(2, page('b'), null);
  void feed.load(true);
  // `c` has been shown in this reading, so the empty answer after it is dropped even at the end.
  await tell(3, page('c'), page('', 3), null);
  expect(shown()).toBe('ready c');
});

it('shows what else there is when all that was shown has gone, and not that there is nothing', async () => {
  const { feed, tell, shown } = open();
  await tell(0, page('ab'), null);
  feed.remove('a');
  expect([shown(), readings.length]).toEqual(['ready b', 1]);
  feed.remove('b');
  expect([shown(), readings[1]?.how.forceRefresh]).toEqual(['loading ', true]);
  await tell(1, page('cd', 3), null);
  feed.remove('c', 'd');
  expect([shown(), readings.length]).toEqual(['ready ', 2]);
});

it('leaves out nothing that has moved up to where something has gone, and that doesn’t come back', async () => {
  const { feed, tell, shown } = open();
  await tell(0, page('ab'), null);
  feed.remove('a');
  // One of two items is left, so half a page is filled and page 1 is read again: floor(0.5) + 1.
  // It still brings `a`, which is left out as gone, and adds `c`; page 2 follows in the same call.
  for (const items of ['abc', 'de']) {
    void feed.loadMore();
    nextPages.at(-1)?.resolve(page(items, asked.at(-1)));
    await settle();
  }
  expect([shown(), asked]).toEqual(['ready bcde', [1, 2]]);
});

it('finds what has moved up past a whole page, or from the last one while that was on its way', async () => {
  const { feed, tell, shown } = open();
  const answer = async (items: string, current: number, pages: number) => {
    nextPages.at(-1)?.resolve(page(items, current, pages));
    await settle();
  };
  await tell(0, page('ab'), null);
  void feed.loadMore();
  await answer('cd', 2, 4);
  // One of four items on two pages is left: 2 * 1/4 = 0.5, so page 1 comes next.
  feed.remove('a', 'b', 'c');
  void feed.loadMore();
  await answer('de', 1, 3);
  // Page 2 is on its way when this lowers `filled` from 1 to 0.5. Its `g` is therefore thrown away
  // and page 1 read again, which brings `f`; had `g` been shown at once, `f` would be missing.
  feed.remove('d');
  for (const [items, current] of [
    ['g', 2],
    ['ef', 1],
    ['g', 2],
  ] as const)
    await answer(items, current, 2);
  expect([shown(), asked]).toEqual(['ready efg', [2, 1, 2, 1, 2]]);
});
