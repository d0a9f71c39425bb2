/*
 * Runs the real free-entry controllers in a container whose ticket repository is replaced by an
 * in-memory service, under a test clock. `open` builds that service, waits for the first reads and
 * returns the controller with functions that read the lists afresh. Saving, batch saving and
 * removing change one shared set, `free`, and both list calls answer from it, so a reload after a
 * change shows its effect. Work that waits on a sleep is started first, then the time is passed,
 * and only then is its promise awaited, because the sleep ends by the clock being moved on.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sleep } from '@/core/async/sleep';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import {
  LiveTicketFreeUserCandidateDto,
  LiveTicketFreeUserDto,
} from '@/core/network/api/live/live-ticket-dto';
import { Page } from '@/core/network/page';
import { Container, override } from '@/core/state/container';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { candidatesProvider, freeEntryUsersProvider, freeUsersProvider } from './free-entry-users';

const time = testClock();
beforeEach(() => {
  // Being unready and a failed call are logged by the controller, so both levels are muted to keep
  // the test output quiet.
  for (const level of ['w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

interface Ask {
  readonly current: number;
  readonly size?: number;
  readonly keyword?: string;
  readonly candidateType?: string;
}

/** An anchor with 120 fans, of whom the first `granted` come in for nothing. `slow`: how long a search takes. */
async function open({ granted = 0, slow = {} as Record<string, number>, hasDurations = true } = {}) {
  const fans = Array.from({ length: 120 }, (_, at) => `${at + 1}`);
  // A set keeps its order of insertion, so the pages of free users come out in a steady order.
  const free = new Set(fans.slice(0, granted));
  const calls: object[] = [];
  // Kept in an object so that a test can switch the durations on after `open` has returned.
  const wire = { hasDurations };
  // Pages count from 1: `current` 2 with a size of 50 gives the ids at 50 to 99. `total` is the
  // count of all that was found, not of this page.
  const pageOf = <T>(ids: readonly string[], { current, size = 50 }: Ask, read: (id: string) => T) =>
    Page.of(ids.slice((current - 1) * size, current * size).map(read), { total: ids.length, size, current });
  const tickets = {
    // The option with `dictCode` '0' comes second on purpose: were the controller just to take the
    // first, the grants would carry '5' instead of '6'.
    listFreeDurationOptions: async () =>
      wire.hasDurations
        ? [
            { id: '5', dictCode: '7' },
            { id: '6', dictCode: '0' },
          ]
        : [],
    listFreeUserCandidates: async (ask: Ask) => {
      await sleep(slow[ask.keyword ?? ''] ?? 0);
      const found = fans.filter((id) => id.includes(ask.keyword ?? ''));
      // Those who are in already are still sent, only marked, so that it is the list under test
      // that has to leave them out.
      return pageOf(found, ask, (userId) =>
        LiveTicketFreeUserCandidateDto.fromJson({ userId, freeGranted: free.has(userId) }),
      );
    },
    listFreeUsers: async (ask: Ask) =>
      pageOf([...free], ask, (userId) => LiveTicketFreeUserDto.fromJson({ userId })),
    saveFreeUser: async (ask: { userId: string }) => {
      calls.push(ask);
      // Keeps the first grant under way long enough for a second one to meet it.
      await sleep(100);
      free.add(ask.userId);
    },
    batchSaveFreeUsers: async (ask: { userIds?: string[] }) => {
      calls.push(ask);
      // The service passes over the first of them.
      const others = (ask.userIds ?? fans).filter((id) => id !== '1');
      for (const id of others) free.add(id);
      return { successCount: others.length, skipped: [{ userId: '1', reason: '' }] };
    },
    removeFreeUsers: async ({ userIds }: { userIds: string[] }) => {
      // Only the number is noted, which shows both how many were removed and that it took one
      // call.
      calls.push({ removed: userIds.length });
      for (const id of userIds) free.delete(id);
    },
  };
  const container = new Container({
    overrides: [override(liveTicketRepositoryProvider, () => tickets as never)],
  });
  container.listen(freeEntryUsersProvider, () => {});
  const users = container.handle(freeEntryUsersProvider);
  // Lets the durations and the first page arrive. A grant made before that would come back as
  // `unready`.
  await time.pass(10);
  const candidates = () => container.read(candidatesProvider).items;
  const isLooking = () => container.read(candidatesProvider).status === 'loading';
  const freeUsers = () => container.read(freeUsersProvider).items;
  const shown = () => candidates().map(({ userId }) => userId);
  return { users, calls, wire, shown, isLooking, candidates, freeUsers };
}

it('passes over whole pages of people who are in already', async () => {
  // Pages 1 and 2 hold nobody but granted people, and page 3 begins with ten more, so the list
  // must read on to find '111'.
  const { shown } = await open({ granted: 110 });
  expect(shown()).toEqual(['111', '112', '113', '114', '115', '116', '117', '118', '119', '120']);
});

it('shows what was searched for last, whichever answer comes last', async () => {
  // The search for '11' sets off after the typing pause of 300 ms and is answered at 5300. The one
  // for '117' sets off at 700 and is answered first. Ten more seconds let the late answer arrive,
  // which must not replace the newer one.
  const { users, shown } = await open({ slow: { 11: 5000 } });
  users.search('candidates', '11');
  await time.pass(400);
  users.search('candidates', ' 117 ');
  await time.pass(10_000);
  expect(shown()).toEqual(['117']);
});

it('says that there is nobody only when the service has looked', async () => {
  const { users, shown, isLooking } = await open({ slow: { 117: 5000 } });
  users.search('candidates', '117');
  await time.pass(400);
  expect(isLooking()).toBe(true);
  // The new source is asked at once, at 400 ms, with the same keyword, so its answer is due at
  // 5400, just when the next wait ends.
  users.changeSource('CONSUME');
  expect([shown(), isLooking()]).toEqual([[], true]);
  await time.pass(5000);
  expect([shown(), isLooking()]).toEqual([['117'], false]);
});

it('lets one in at a time, for as long as can be, and takes them off the list', async () => {
  const { users, calls, shown, candidates } = await open();
  const people = candidates().slice(0, 2);
  // `map` calls `grant` twice in a row. The first sets the busy flag before it waits for anything,
  // so the second is turned away.
  const grants = Promise.all(people.map((person) => users.grant(person)));
  await time.pass(500);
  expect(await grants).toEqual(['done', 'busy']);
  expect(calls).toEqual([{ userId: '1', freeDurationOptionId: '6' }]);
  expect(shown().slice(0, 2)).toEqual(['2', '3']);
});

it('says that it isn’t ready, and is when it is asked again', async () => {
  const { users, wire, calls, shown, candidates } = await open({ hasDurations: false });
  const people = candidates().slice(0, 3);
  wire.hasDurations = true;
  // This refusal also sets off a new read of the durations, which is what lets the second attempt
  // succeed.
  expect(await users.grantMany(people)).toBe('unready');
  await time.pass(10);
  expect(await users.grantMany(people)).toBe('done');
  expect(calls).toEqual([{ freeDurationOptionId: '6', userIds: ['1', '2', '3'] }]);
  // '2' and '3' have gone, but '1' stays, since the service reported it as skipped.
  expect(shown().slice(0, 2)).toEqual(['1', '4']);
});

it('goes on to the next ones when all who were in sight have been let in', async () => {
  // With '1' granted, the first page shows '2' to '50'. Letting all of these in empties the list,
  // and '51' can only come from the next page.
  const { users, shown, candidates } = await open({ granted: 1 });
  const grants = users.grantMany(candidates());
  await time.pass(10);
  expect(await grants).toBe('done');
  expect(shown()[0]).toBe('51');
});

it('takes all of them off, whatever is searched for', async () => {
  const { users, calls, freeUsers } = await open({ granted: 115 });
  // The keyword must not narrow the removal: all 115 go, not just those with a 3 in their id.
  users.search('freeUsers', '3');
  const removal = users.removeAll();
  await time.pass(500);
  expect(await removal).toBe('done');
  expect(calls).toEqual([{ removed: 115 }]);
  expect(freeUsers()).toEqual([]);
});
