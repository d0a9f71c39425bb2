/*
 * Checks when `TakenOnce` sends a request and when it finds that an earlier one has arrived. Most
 * tests use the account from `open`, where a request that arrives adds a bill, whatever its
 * number, so the length of `bills` tells how often something was taken. Two tests build their own:
 * one for a service that knows call numbers, one for doubts that outlive the app.
 */
import { expect, it } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { type Doubts, TakenOnce } from './taken-once';

const lost = new NetworkException('lost');

/** An account whose service knows no numbers: what arrives twice is taken twice. */
function open() {
  const bills: string[] = [];
  let isReachable = true;
  const account = new TakenOnce(async () => {
    if (!isReachable) throw lost;
    // A copy, since `TakenOnce` keeps the list as what was there before; the array itself would
    // grow with the next bill and hide it.
    return [...bills];
  });
  return {
    bills,
    reach: (can: boolean) => {
      isReachable = can;
    },
    take: (arrives: boolean, fails?: Error) =>
      account.take(5, async () => {
        // The bill comes before the failure, so `take(true, lost)` is a request that arrived and
        // whose answer didn't.
        if (arrives) bills.push(`${bills.length}`);
        if (fails) throw fails;
      }),
  };
}

it('finds out that it was taken, though the answer was lost', async () => {
  const { take, bills } = open();
  // Bill `0` wasn't there before the attempt, so the lost answer counts as a success and leaves no
  // doubt behind.
  expect(await take(true, lost)).toBe('now');
  expect(await take(true)).toBe('now');
  expect(bills).toHaveLength(2);
});

it('says no while nobody knows, and sends nothing again that has arrived', async () => {
  const { take, bills, reach } = open();
  const sending = take(true, lost);
  // The line is gone when the bills are asked.
  await Promise.resolve();
  // One microtask is enough for the first reading to end and the request to be sent. Cut any
  // earlier, the line would fail that reading, and nothing would have arrived.
  reach(false);
  await expect(sending).rejects.toBe(lost);
  // This fails while looking for the first attempt, before its own `send` is called.
  await expect(take(true)).rejects.toBe(lost);
  reach(true);
  expect(await take(true)).toBe('earlier');
  expect(bills).toHaveLength(1);
  expect(await take(true), 'the next one is a new wish').toBe('now');
  expect(bills).toHaveLength(2);
});

it('takes once for who asks again before there is an answer', async () => {
  const { take, bills } = open();
  // The second call waits for the first and sends nothing, since that one succeeded.
  expect(await Promise.all([take(true), take(true)])).toEqual(['now', 'earlier']);
  const refused = take(false, new ApiException('余额不足')).catch(() => 'refused');
  // After a refusal the waiting call makes an attempt of its own.
  expect(await Promise.all([refused, take(true)])).toEqual(['refused', 'now']);
  expect(bills).toHaveLength(2);
});

it('takes a refusal for what it is', async () => {
  const { take, bills } = open();
  const refusal = new ApiException('余额不足');
  await expect(take(false, refusal)).rejects.toBe(refusal);
  expect(await take(true)).toBe('now');
  expect(bills).toHaveLength(1);
});

it('a refusal says nothing of an earlier attempt, which may still arrive', async () => {
  const { take, bills } = open();
  await expect(take(false, lost)).rejects.toBe(lost);
  // The amount was in doubt before this refusal, so its doubt stays. Otherwise the late bill would
  // count as an old one, and the next call would take a second time.
  await expect(take(false, new ApiException('请稍后再试'))).rejects.toThrow('请稍后再试');
  bills.push('late');
  expect(await take(true)).toBe('earlier');
  expect(bills).toHaveLength(1);
});

it('goes on after attempts with different amounts, of which the first arrives late', async () => {
  const taken = new Map<string, number>();
  const account = new TakenOnce(async (amount) =>
    [...taken].filter(([, sum]) => sum === amount).map(([id]) => id),
  );
  /** The service does one thing under each number, and refuses everything else. */
  const arrive = (callNumber: string, amount: number) => {
    // A new number passes, and so does a repeated one with the same amount.
    if ((taken.get(callNumber) ?? amount) !== amount) throw new ApiException('上一次提交已完成');
    taken.set(callNumber, amount);
  };
  const late: (() => void)[] = [];
  const lose = (amount: number) =>
    account.take(amount, async (callNumber) => {
      late.push(() => arrive(callNumber, amount));
      throw lost;
    });
  await expect(lose(500)).rejects.toBe(lost);
  // The doubt about 500 is still open, so 300 goes out under the same number.
  await expect(lose(300)).rejects.toBe(lost);
  late[0]?.();
  expect(late[1]).toThrow('上一次提交已完成');
  const again = () => account.take(300, async (callNumber) => arrive(callNumber, 300));
  // It is the 500 that has arrived, yet it ends both doubts, since the service does only one thing
  // under their number. The next call gets a new one.
  expect(await again()).toBe('earlier');
  expect(await again()).toBe('now');
  expect([...taken.values()]).toEqual([500, 300]);
});

it('knows after a new start of the app what nobody knew the end of before', async () => {
  const bills: string[] = [];
  let kept: Doubts | null = null;
  const start = () =>
    new TakenOnce(async () => [...bills], {
      read: () => kept,
      write: (doubts) => {
        kept = doubts;
      },
    });
  const take = async () => bills.push(`${bills.length}`);
  // The app is closed before there is an answer.
  void start().take(5, async () => {
    await take();
    return new Promise(() => {});
  });
  // The bill shows that `send` has run, and the doubt is written before that. A new start can now
  // read it.
  await expect.poll(() => bills).toHaveLength(1);
  const app = start();
  expect(await app.take(5, take)).toBe('earlier');
  expect(await app.take(5, take), 'the next one is a new wish').toBe('now');
  expect(bills).toHaveLength(2);
  expect(kept).toBeNull();
});
