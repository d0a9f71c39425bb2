/*
 * Checks the month bounds and the grouping of sent gifts against a fake gift API. The API serves
 * two overlapping pages without a month and nothing for a chosen one, and a test clock lets the
 * requests finish in steps.
 */
import { expect, it } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { type GiftApi, giftApiProvider } from '@/core/network/api/gift/gift-api';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { mineSentGiftRecordsControllerProvider, timesOf } from './mine-sent-gift-records-controller';

const clock = testClock();

// The cases are a February in a leap year, and December, whose end is worked out by way of the
// next year.
it.each([
  [{ year: 2024, month: 2 }, '2024-02-01 00:00:00', '2024-02-29 23:59:59'],
  [{ year: 2024, month: 12 }, '2024-12-01 00:00:00', '2024-12-31 23:59:59'],
])('asks for the whole of a month: %j', (month, startTime, endTime) => {
  expect(timesOf(month)).toEqual({ startTime, endTime });
});

it('shows each gift once under its month, and a chosen month without any', async () => {
  const asked: unknown[] = [];
  const gift = (id: number, sendTime: string) => ({ id: `${id}`, sendTime });
  // Gift 2 is on both pages, as happens when a new gift moves the others down between two
  // requests.
  const pages = [
    [gift(3, '2024-03-02 10:00:00'), gift(2, '2024-02-20 10:00:00')],
    [gift(2, '2024-02-20 10:00:00'), gift(1, '2024-02-01 10:00:00')],
  ];
  const pageSendGiftRecords = async (ask: Parameters<GiftApi['pageSendGiftRecords']>[0]) => {
    asked.push(ask.startTime);
    const records = ask.startTime ? [] : (pages[ask.current - 1] ?? []);
    return { records, total: ask.startTime ? 0 : 4, size: 2, current: ask.current };
  };
  const { container, signIn } = openTestAccount(anna, [
    override(giftApiProvider, () => ({ pageSendGiftRecords }) as never),
  ]);
  const all = mineSentGiftRecordsControllerProvider(null);
  const may = mineSentGiftRecordsControllerProvider({ year: 2024, month: 5 });
  for (const list of [all, may]) container.listen(list, () => {});
  await clock.pass(10);
  // The second page is asked for after the first has had time to arrive.
  void container.handle(all).loadMore();
  await clock.pass(10);
  const shown = (list: typeof all) =>
    container.read(list).items.map(({ month, entries }) => [month, ...entries.map(({ id }) => id)].join(' '));
  // March holds gift 3. February is split over the pages and comes out as one month, with gift 2
  // once.
  expect(shown(all)).toEqual(['3 3', '2 2 1']);
  expect(container.read(all).hasMore).toBe(false);
  // Just the month number: May is there, without entries.
  expect(shown(may)).toEqual(['5']);
  expect(asked).toContain('2024-05-01 00:00:00');
  // Another account must see none of Anna's gifts, even before its own have loaded.
  signIn({ ...anna, id: 'ben' });
  expect(shown(all), 'of somebody else').toEqual([]);
});
