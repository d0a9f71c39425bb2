/*
 * Runs the ticket and password repositories in a real Container and compares two outcomes of a
 * failing call: what the caller gets and what lands in globalErrorProvider. The table of cases
 * replaces the two apis with ones that reject. The last test replaces only the HTTP client's
 * transport, so a purchase passes through the real api and client and its headers can be read.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type GlobalErrorState, globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { CALL_NUMBER } from '@/core/network/api/call-number';
import {
  type LiveRoomEncryptApi,
  liveRoomEncryptApiProvider,
} from '@/core/network/api/live/live-room-encrypt-api';
import { type LiveTicketApi, liveTicketApiProvider } from '@/core/network/api/live/live-ticket-api';
import { ApiException } from '@/core/network/api-exception';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { liveRoomEncryptRepositoryProvider } from './live-room-encrypt-repository';
import { liveTicketRepositoryProvider } from './live-ticket-repository';

beforeEach(() => {
  // Failing calls may log, so both levels are muted; afterEach puts the real methods back.
  for (const level of ['w', 'i'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

const inRecord = { roomId: '7', liveRecordId: 'b1' };
const refused = new ApiException('不行', '500');
/**
 * Has no code and blanks around its text, so it counts as a missing ticket only because the
 * message contains the phrase.
 */
const noTicket = new ApiException(' 请购买门票后观看 ');
const none = { hasPermission: false };

/**
 * Each entry takes the container, so that every case reads its repository from a fresh one and no
 * report carries over.
 */
const calls = {
  check: (of: Container) => of.read(liveTicketRepositoryProvider).getPermission(inRecord),
  buy: (of: Container) => of.read(liveTicketRepositoryProvider).purchase({ ...inRecord, configId: '1' }),
  unlock: (of: Container) =>
    of.read(liveRoomEncryptRepositoryProvider).verify({ roomId: '7', password: '1234' }),
};

// The columns are the call, the error that the api rejects with, the report expected (null for
// silence), and the answer where the call resolves instead of failing.
it.each<[keyof typeof calls, Error, Partial<GlobalErrorState> | null, object?]>([
  ['check', noTicket, null, none],
  ['check', new ApiException('x', ' 1019003027 '), null, none],
  ['check', refused, { message: '不行' }],
  ['buy', new ApiException('购票处理中', '1019003057'), null],
  ['buy', new ApiException('请登录', 'A00004'), { isAuthError: true }],
  ['unlock', refused, null],
  ['unlock', new NetworkException('offline'), { isNetworkError: false }],
])('to %s with %s tells the user what is theirs to know', async (name, error, report, answer) => {
  // Rejects with the very instance from the table, so toBe below proves that the error arrives
  // unwrapped.
  const fail = () => Promise.reject(error);
  const container = new Container({
    overrides: [
      override(
        liveTicketApiProvider,
        () => ({ getPermission: fail, purchase: fail }) as never as LiveTicketApi,
      ),
      override(liveRoomEncryptApiProvider, () => ({ verify: fail }) as never as LiveRoomEncryptApi),
    ],
  });
  // Turns a rejection into a value, so that answers and errors are checked alike; a call that
  // wrongly resolves then fails toBe.
  const ended = await calls[name](container).catch((thrown) => thrown);
  if (answer) expect(ended).toMatchObject(answer);
  else expect(ended).toBe(error);
  // Compares the whole list, so a second report fails as surely as a missing one.
  expect(container.read(globalErrorProvider)).toEqual(report ? [expect.objectContaining(report)] : []);
});

it('pays for a ticket once, though nobody could say what became of the first try', async () => {
  const numbers: (string | null)[] = [];
  const transport = async ({ headers }: Request) => {
    numbers.push(headers.get(CALL_NUMBER));
    // Only the first request is lost; fetch too throws a TypeError when the connection fails.
    if (numbers.length === 1) throw new TypeError('The line is gone');
    return Response.json({ code: '00000', success: true, data: 'order' });
  };
  const client = new ApiHttpClient('https://api.test', { transport });
  const container = new Container({ overrides: [override(apiHttpClientProvider, () => client)] });
  await expect(calls.buy(container)).rejects.toThrow(NetworkException);
  expect(await calls.buy(container)).toBe('order');
  // Two entries mean one request for each try. The first must be a string, since two absent
  // headers would also be equal, and the second must repeat it.
  expect(numbers).toEqual([expect.any(String), numbers[0]]);
});
