import { expect, it } from 'vitest';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { TakenOnce } from './taken-once';

const lost = new NetworkException('lost');

/** An account whose service knows no numbers: what arrives twice is taken twice. */
function open() {
  const bills: string[] = [];
  let isReachable = true;
  const account = new TakenOnce(async () => {
    if (!isReachable) throw lost;
    return [...bills];
  });
  return {
    bills,
    reach: (can: boolean) => {
      isReachable = can;
    },
    take: (arrives: boolean, fails?: Error) =>
      account.take(5, async () => {
        if (arrives) bills.push(`${bills.length}`);
        if (fails) throw fails;
      }),
  };
}

it('finds out that it was taken, though the answer was lost', async () => {
  const { take, bills } = open();
  expect(await take(true, lost)).toBe('now');
  expect(await take(true)).toBe('now');
  expect(bills).toHaveLength(2);
});

it('says no while nobody knows, and sends nothing again that has arrived', async () => {
  const { take, bills, reach } = open();
  const sending = take(true, lost);
  // The line is gone when the bills are asked.
  await Promise.resolve();
  reach(false);
  await expect(sending).rejects.toBe(lost);
  await expect(take(true)).rejects.toBe(lost);
  reach(true);
  expect(await take(true)).toBe('earlier');
  expect(bills).toHaveLength(1);
  expect(await take(true), 'the next one is a new wish').toBe('now');
  expect(bills).toHaveLength(2);
});

it('takes a refusal for what it is', async () => {
  const { take, bills } = open();
  const refusal = new ApiException('余额不足');
  await expect(take(false, refusal)).rejects.toBe(refusal);
  expect(await take(true)).toBe('now');
  expect(bills).toHaveLength(1);
});
