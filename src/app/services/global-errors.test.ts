/*
 * Runs the global error service on a test stack with a mocked toast, and checks what reaches the
 * user. Reports come from the reporter itself or from a refused service call. The clock has to
 * move before anything can be seen, because the service takes reports in a later task.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { globalErrorProvider } from '@/core/errors/global-error';
import { NetworkException } from '@/core/network/network-exception';
import { actCall, ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { start } from './global-errors';

const clock = testClock();
afterEach(() => {
  vi.restoreAllMocks();
});

function app() {
  const { stack } = openTestStack('/mall');
  const toast = vi.spyOn(MvFeedback, 'toast').mockReturnValue();
  return { stack, errors: stack.container.handle(globalErrorProvider), toast };
}

it('shows what was reported before it began, and nothing that the caller has taken back', async () => {
  const { stack, errors, toast } = app();
  // Reported before `start`, so only the immediate call of the listener can bring it to the toast.
  errors.reportError('加载失败');
  start(stack);
  await clock.pass(5000);
  const page = async () => {
    try {
      await Promise.reject(errors.reportError('点赞失败'));
    } catch {
      // This runs as a microtask, ahead of the task in which the service takes the reports, so
      // '点赞失败' is gone by then.
      errors.clearError();
    }
  };
  await page();
  await clock.pass(5000);
  expect(toast.mock.calls.map(([, message]) => message)).toEqual(['加载失败']);
});

it('says nothing more of an act that found the session ended', async () => {
  const { stack, toast } = app();
  start(stack);
  const calls = stack.container.read(provide('calls', (ref) => new ServiceCalls(ref)));
  const refused = Promise.reject(new NetworkException('', 401));
  await expect(calls.make(actCall('保存地址', 'save the address'), () => refused)).rejects.toThrow();
  await clock.pass(5000);
  expect(toast).not.toHaveBeenCalled();
});

it('asks once to sign in again, however many requests are refused', async () => {
  const { stack, errors } = app();
  start(stack);
  // A dialog on its way out is still among the entries and must not be counted.
  const dialogs = () => stack.view.entries.filter(({ kind, isLeaving }) => kind === 'overlay' && !isLeaving);
  errors.reportAuthError('请重新登录');
  await clock.pass(500);
  errors.reportAuthError('请重新登录');
  await clock.pass(500);
  expect(dialogs()).toHaveLength(1);
  // Closing the dialog settles `showConfirm`, which resets `isAsking`; without that the third
  // report would be dropped like the second.
  await stack.back();
  errors.reportAuthError('请重新登录');
  await clock.pass(500);
  expect(dialogs()).toHaveLength(1);
});
