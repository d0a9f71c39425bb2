/*
 * Drives the app's lifecycle by hand to see when `tellShare` shows its toast: not while paused,
 * and after resuming only if the screen is still shown.
 */
import { expect, test, vi } from 'vitest';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Container } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { tellShare } from './tell-share';

test('says that something was shared when the other app has gone, and not to who has left the page', async () => {
  const toast = vi.spyOn(MvToast, 'show').mockReturnValue(undefined as never);
  const container = new Container();
  const lifecycle = container.handle(appLifecycleProvider);
  // A plain object, so that `isShown` can change while a call is waiting.
  const screen = { container, isShown: true };
  // Pausing comes first, as when WeChat covers the app.
  const share = () => {
    lifecycle.report('paused');
    return tellShare(screen as ScreenContext, 'shared', 'Shared');
  };
  const first = share();
  await Promise.resolve();
  expect(toast).not.toHaveBeenCalled();
  lifecycle.report('resumed');
  await first;
  expect(toast.mock.calls.map(([, words]) => words)).toEqual(['Shared']);
  const second = share();
  // Leaves the page before the app resumes; the count of toasts must stay at one.
  screen.isShown = false;
  lifecycle.report('resumed');
  await second;
  expect(toast).toHaveBeenCalledTimes(1);
});
