/*
 * Lets calls made through ServiceCalls fail in different ways and compares what reaches the user,
 * the log and the caller. The user's side is read from globalErrorProvider, the log's from spies
 * on Log. The error objects are shared by the tests, and make marks them through isTold, so what
 * one row leaves behind must not reach the next.
 */
import { expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { userWordsOf } from '@/core/errors/in-user-words';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { type ServiceCall, ServiceCalls } from '@/core/network/service-calls';
import { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';

const callsProvider = provide('calls', (ref) => new ServiceCalls(ref));
const refused = new ApiException('太快了');
const offline = new NetworkException('没有网络');
const broken = new Error('broken');
const message = '发布失败，请稍后重试';

// The columns are the title, what the call adds to its name, the failure, what the user is told,
// and the one line logged. Rows two and three differ only in isAct: a lost line then shows the
// call's own message in place of the network's words.
it.each<[string, Partial<ServiceCall>, Error, string[], string]>([
  ['in the service’s words', { message }, refused, ['太快了'], '发布失败: 太快了'],
  ['in the network’s words', { message }, offline, [String(userWordsOf(offline))], '发布网络失败: 没有网络'],
  ['that nothing was done', { message, isAct: true }, offline, [message], '发布网络失败: 没有网络'],
  ['in its own words for the rest', { message }, broken, [message], '发布失败'],
  [
    'of nothing that the caller has words for',
    { message, quiet: 'ifExpected' },
    refused,
    [],
    '发布失败: 太快了',
  ],
  ['of what the caller has none for', { message, quiet: 'ifExpected' }, broken, [message], '发布失败'],
  ['of nothing when nobody is to be told', {}, broken, [], '发布失败'],
  [
    'of nothing that was taken back',
    { message, isAct: true },
    NetworkException.cancelled(),
    [],
    '发布网络失败: Request cancelled',
  ],
])('A call that fails tells the user %s', async (_, call, error, told, logged) => {
  // The spies stay on Log from row to row, so the calls of the row before have to be cleared.
  // Reading both levels together also proves that a failure is logged just once.
  const log = [vi.spyOn(Log, 'w'), vi.spyOn(Log, 'e')].map((write) => write.mockReset().mockReturnValue());
  const container = new Container();
  const failing = container.read(callsProvider).make({ name: '发布', ...call }, () => Promise.reject(error));
  // The very same error must come out, not a copy or a wrapper.
  await expect(failing).rejects.toBe(error);
  expect(container.read(globalErrorProvider).map((report) => report.message)).toEqual(told);
  expect(log.flatMap((write) => write.mock.calls.map(([text]) => text))).toEqual([logged]);
});

it('An answer without what was asked for is a refusal', async () => {
  vi.spyOn(Log, 'w').mockReturnValue();
  const calls = new Container().read(callsProvider);
  const make = (call: ServiceCall) => calls.make(call, async () => null);
  // The refusal is thrown inside make's own try, so it is reported like one from the service;
  // hence the silenced log.
  await expect(make({ name: '发布', empty: '无有效返回' })).rejects.toThrow('无有效返回');
  expect(await make({ name: '举报' })).toBeNull();
});

it.each<[string, Partial<ServiceCall>, Error, boolean]>([
  ['a refusal', { message }, refused, true],
  ['a lost line', { message }, offline, true],
  ['what the caller has words for', { message, quiet: 'ifExpected' }, refused, true],
  ['what the caller goes on from', { message, outcome: () => true }, refused, false],
  ['an answer that can’t be read', { message }, ApiException.whileParsing(broken), false],
  ['a fault of the app', { message }, broken, false],
])('May %s go unheard?', async (_, call, error, mayGo) => {
  for (const level of ['i', 'w', 'e'] as const) vi.spyOn(Log, level).mockReturnValue();
  // Clears the mark of earlier rows, and gives the plain Error the field as well, so that false
  // can be expected of it.
  const failure = Object.assign(error, { isTold: false });
  const failing = new ServiceCalls(new Container()).make({ name: '发布', ...call }, () =>
    Promise.reject(failure),
  );
  await expect(failing).rejects.toBe(failure);
  expect(failure.isTold).toBe(mayGo);
});
