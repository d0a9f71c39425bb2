/*
 * Runs the update service on a test stack with a controller made up for the test. One test follows
 * an optional update from the first check to its page, the other a forced update that breaks into
 * a live visit. In both, `publish` speaks for the controller: it is filled in when the provider is
 * made and then replaces the state.
 */
import { expect, it, vi } from 'vitest';
import { testClock } from '@/core/async/test-clock';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { AsyncValue } from '@/core/state/async-value';
import { override } from '@/core/state/container';
import { currentVisitProvider } from '@/features/live/room/visit/current-visit';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import { appUpdateControllerProvider } from '@/shared/ports/app-update';
import type { AppUpdateState } from '@/shared/start-up/app-update-state';
import { startupInitializationProvider } from '@/shared/start-up/startup-initialization';
import { start } from './app-update';

const clock = testClock();

it('looks once after the splash, offers each version once, and leads to its page', async () => {
  let publish: (title: string) => void = () => {};
  const checkOnStartup = vi.fn(async () => {});
  const checkOnResume = vi.fn(async () => {});
  const consumeOptionalPromptIfNeeded = vi.fn(async () => true);
  const { stack } = openTestStack('/splash', [
    override(appUpdateControllerProvider, (ref) => {
      const found = (title: string) =>
        AsyncValue.data({ status: 'optionalUpdate', info: { title, content: '' } } as AppUpdateState);
      publish = (title) => ref.set(found(title));
      const commands = { checkOnStartup, checkOnResume, consumeOptionalPromptIfNeeded };
      // State and commands share one object, as the real controller offers both; it begins as
      // loading, so there is no update to offer yet.
      return { ...AsyncValue.loading(), ...commands };
    }),
  ]);
  const comeBack = () => {
    const lifecycle = stack.container.handle(appLifecycleProvider);
    lifecycle.report('paused');
    lifecycle.report('resumed');
  };
  start(stack);
  // An agreement is read before it is accepted.
  void stack.push('/sys/rich-text?title=a&config-key=b');
  comeBack();
  // Neither the agreement's page nor a return to the app while it is open may set off a check.
  expect([checkOnStartup, checkOnResume].flatMap(({ mock }) => mock.calls)).toEqual([]);
  // Three moves, with '/' among them twice, still make one startup check; the return that follows
  // adds one resume check.
  for (const location of ['/', '/mall', '/']) stack.go(location);
  comeBack();
  expect(checkOnStartup).toHaveBeenCalledOnce();
  expect(checkOnResume).toHaveBeenCalledOnce();

  // A dialog on its way out is still among the entries, so it is left out of the count.
  const dialogs = () => stack.view.entries.filter(({ kind, isLeaving }) => kind === 'overlay' && !isLeaving);
  // Two offers before any time passes have to end in a single dialog.
  publish('');
  publish('2.0');
  await clock.pass(0);
  expect(dialogs()).toHaveLength(1);
  // Closing with true accepts the offer, which has to lead to the update's page.
  dialogs()[0]?.screen.close(true);
  await clock.pass(1000);
  expect(stack.location.text).toBe('/app/update');
  // With false the controller declines the prompt, so 3.0 brings no dialog although it is a new
  // version.
  consumeOptionalPromptIfNeeded.mockResolvedValue(false);
  publish('3.0');
  await clock.pass(0);
  expect(dialogs()).toHaveLength(0);
});

it('no room plays on over an update that must be installed', () => {
  let publish: (status: AppUpdateState['status']) => void = () => {};
  // The startup check is replaced by one that does nothing, so the states come from `publish`
  // alone.
  const { stack } = openTestStack('/mall', [
    override(appUpdateControllerProvider, (ref) => {
      publish = (status) => ref.set(AsyncValue.data({ status, info: { updateType: 2 } } as AppUpdateState));
      return AsyncValue.loading();
    }),
    override(startupInitializationProvider, () => ({ checkUpdateAfterSplash: async () => {} }) as never),
  ]);
  const { container } = stack;
  start(stack);
  // The visit begins without a room's page, as the stack stands at '/mall'; its end can't come
  // from such a page closing.
  container.handle(currentVisitProvider).begin('audience', '7');
  publish('upToDate');
  // An ordinary state leaves the visit alone, which ties its end below to the forced update.
  expect(container.read(currentVisitProvider)?.roomId).toBe('7');
  publish('forceUpdate');
  expect(container.read(currentVisitProvider)).toBeNull();
});
