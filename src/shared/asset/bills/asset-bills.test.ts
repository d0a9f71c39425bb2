/*
 * Runs the paged bill list against a service and a database that the tests play themselves.
 * Requests are held open as deferreds, so a test decides when each is answered, in which order,
 * and whether it fails. Rows written by the cache land in a plain map that outlives a single list
 * and a change of user. The clock is moved by hand, and a pass of zero lets pending promises run
 * on before anything is checked.
 */
import { expect, it, vi } from 'vitest';
import { type Deferred, deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { MineWalletBillPageDto } from '@/core/network/api/asset/asset-wallet-dto';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { AppDatabase, appDatabaseProvider, type CacheTableData } from '@/core/storage/app-database';
import { anna, openTestAccount } from '../../account/open-test-account';
import { assetBillsProvider, type BillsWanted } from './asset-bills';

const time = testClock();
vi.spyOn(Log, 'w').mockImplementation(() => {});

const income: BillsWanted = { accountType: 'PARTNER_WALLET', assetCode: 'CASH', flowTab: 'INCOME' };

/** Bills as the service groups them, by their ids. */
const page = (months: Readonly<Record<string, readonly number[]>>, current = 1, total = 40) =>
  MineWalletBillPageDto.fromJson(
    {
      total,
      monthGroups: Object.entries(months).map(([monthLabel, ids]) => ({
        monthLabel,
        incomeAmount: current * 10,
        billItems: ids.map((id) => ({ id, bizType: 'gift_receive', createTime: '2026-03-01 10:00:00' })),
      })),
    },
    { size: 20, current },
  );
/**
 * Both ends are included: ids(6, 20) gives fifteen numbers.
 */
const ids = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, at) => from + at);

function open() {
  // In the order in which they were asked; answer() picks a request by its place here.
  const asked: { readonly what: object; readonly answer: Deferred<MineWalletBillPageDto> }[] = [];
  const rows = new Map<string, CacheTableData>();
  const account = openTestAccount(anna, [
    override(
      assetWalletApiProvider,
      () =>
        ({
          pageTransactionBills: (what: object) => {
            asked.push({ what, answer: deferred() });
            // The entry just pushed is the last one, so each request waits for its own answer.
            return asked.at(-1)?.answer.promise;
          },
        }) as never,
    ),
    override(
      appDatabaseProvider,
      () =>
        new AppDatabase(async (call) => {
          // One function serves reads and writes. A key without a row reads as null, and a written
          // entry without a row is passed over, so nothing is ever taken out of the map.
          if ('read' in call) return rows.get(call.read) ?? null;
          for (const [key, row] of call.write) if (row) rows.set(key, row);
        }),
    ),
  ]);
  // Listens to the list as a screen would, until leave is called. What shown gives is read anew at
  // each call.
  const show = (wanted: BillsWanted) => {
    const list = assetBillsProvider(wanted);
    const leave = account.container.listen(list, () => {});
    const bills = account.container.handle(list);
    const shown = () =>
      bills.state.items.map(({ year, month, entries, incomeAmount }) => [
        `${year}-${month}`,
        entries.length,
        incomeAmount,
      ]);
    return { bills, shown, leave };
  };
  // An index that nobody has asked for yet is passed over silently, so the list has to have sent
  // its request before.
  const answer = async (at: number, said: MineWalletBillPageDto | Error) => {
    if (said instanceof Error) asked[at]?.answer.reject(said);
    else asked[at]?.answer.resolve(said);
    await time.pass(0);
  };
  return { ...account, asked, rows, show, answer };
}

it('goes on in the month that the last page ended with, whose sums stay those of the whole month', async () => {
  const { show, answer } = open();
  const { bills, shown } = show(income);
  await time.pass(0);
  // 5 and 15 bills make a full page of 20, and 20 isn't the total of 40, so there is more.
  await answer(0, page({ '2026年04月': ids(1, 5), '2026年03月': ids(6, 20) }));
  expect(bills.state.hasMore).toBe(true);
  void bills.loadMore();
  await time.pass(0);
  // The twentieth has come again, since somebody was paid meanwhile.
  await answer(1, page({ '2026年03月': ids(20, 39) }, 2));
  // March had 15 bills and gets 20 more, one of them known already: 34. The second page names a
  // sum of 20, but the 10 of the first one stays.
  expect(shown()).toEqual([
    ['2026-4', 5, 10],
    ['2026-3', 34, 10],
  ]);
  // Only 39 different bills are there, yet two pages of 20 reach the total: pages count, not
  // bills.
  expect(bills.state.hasMore, 'forty were announced').toBe(false);
});

it('shows what was there last time, read as it was written, until the service has answered', async () => {
  const { show, answer, rows, signIn } = open();
  const first = show(income);
  await time.pass(0);
  await answer(0, page({ '2026年03月': [1] }, 1, 1));
  const [before] = first.bills.state.items;
  first.leave();
  await time.pass(10_000);

  const again = show(income);
  await time.pass(0);
  // Compares the whole month, dates of the bills included, so writing to the cache and reading
  // back must lose nothing.
  expect(again.bills.state.items).toEqual([before]);
  await answer(1, new NetworkException('offline'));
  expect(again.shown()).toEqual([['2026-3', 1, 10]]);
  // A changed spelling of the key would leave the rows already kept on a device unread.
  expect([...rows.keys()]).toEqual(['mine:wallet:asset_bill:v2:anna:CASH:PARTNER_WALLET:INCOME:c1:s20']);

  // The rows are still there, but the key carries the user's id, so Ben's list doesn't find
  // Anna's.
  signIn({ ...anna, id: 'ben' });
  expect(show(income).shown(), 'of somebody else').toEqual([]);
});

it('keeps each choice by itself: a late answer belongs to the one that asked', async () => {
  const { show, answer, asked } = open();
  const [came, went] = [show(income), show({ ...income, flowTab: 'EXPENSE' })];
  await time.pass(0);
  // The second request is answered first. If answers went by arrival, the two lists would swap
  // their bills.
  await answer(1, page({ '2026年03月': [2, 3] }, 1, 2));
  await answer(0, page({ '2026年03月': [1] }, 1, 1));
  expect([came.shown(), went.shown()]).toEqual([[['2026-3', 1, 10]], [['2026-3', 2, 10]]]);

  const march = show({ ...income, month: { year: 2026, month: 3 } });
  await time.pass(0);
  expect(asked[2]?.what).toMatchObject({ month: '2026-03', current: 1 });
  // No month groups at all: the list makes an empty month out of the one that was asked for.
  await answer(2, page({}, 1, 0));
  expect(march.shown(), 'so that another month can be chosen').toEqual([['2026-3', 0, 0]]);
});
