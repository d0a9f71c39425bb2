/*
 * Checks which failures are logged and which are reported as well. Each test sends made-up events
 * to a bare event target on which the hooks are installed, then compares the log titles and the
 * reported errors.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { ProviderBuildModifyError } from '@/core/state/container';
import { AppErrorHooks } from './app-error-hooks';

afterEach(() => vi.restoreAllMocks());

function hooks() {
  const reported: unknown[] = [];
  const lines: string[] = [];
  // All three levels write to one list, so it keeps the order of the lines but not their level.
  for (const level of ['w', 'e', 'i'] as const)
    vi.spyOn(Log, level).mockImplementation((line: string) => void lines.push(line));
  const page = new EventTarget();
  new AppErrorHooks({ reportError: async (error) => void reported.push(error) }).install(
    page as unknown as Window,
  );
  /** Answers whether the browser prints it. */
  const fail = (type: string, details: object) =>
    page.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), details));
  return { fail, reported, lines };
}

it('writes down and reports what nobody has waited for, whatever was thrown', async () => {
  const { fail, reported, lines } = hooks();
  const error = new Error('lost');
  fail('unhandledrejection', { reason: error });
  // With no error object, the message is reported in its place.
  fail('error', { error: null, message: 'Script error.' });
  // For an ordinary error `report` awaits nothing before it logs and hands the error on, so both
  // lists can be read at once.
  expect(lines).toEqual(['Uncaught Async Error', 'Platform Error']);
  expect(reported).toEqual([error, 'Script error.']);
});

it('leaves alone what the user has been told of, and nothing else that the service refuses', async () => {
  const { fail, reported, lines } = hooks();
  const [told, untold] = [new ApiException('太快了'), new ApiException('太快了')];
  told.isTold = true;
  // `dispatchEvent` answers false once a listener has called `preventDefault`, as the hooks do for
  // the told failure.
  expect([told, untold].map((reason) => fail('unhandledrejection', { reason }))).toEqual([false, true]);
  expect([lines, reported]).toEqual([['Uncaught Async Error'], [untold]]);
});

it('lets a database that the messaging SDK has closed be', () => {
  const { fail, reported, lines } = hooks();
  fail('unhandledrejection', { reason: new Error('SqfliteException(error database_closed)') });
  expect([lines, reported]).toEqual([['Ignored IM database_closed async error'], []]);
});

it('says first who wrote a provider that another was reading', async () => {
  const { fail, lines, reported } = hooks();
  fail('unhandledrejection', { reason: new ProviderBuildModifyError('a', 'b') });
  // Here `report` awaits the diagnostics first, so the test must poll. The title is logged just
  // before the error is handed on, which makes it the last line.
  await expect.poll(() => reported).toHaveLength(1);
  expect(lines[0]).toContain('reason=provider_modify_while_building');
  expect(lines.at(-1)).toBe('Uncaught Async Error');
});
