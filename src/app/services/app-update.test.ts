import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FakeClock } from '@/core/async/fake-clock';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { override } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { openTestStack } from '@/shared/navigation/open-test-stack';
import {
  appUpdateChecksProvider,
  type OptionalUpdate,
  optionalUpdateProvider,
} from '@/shared/start-up/start-up-answers';
import { start } from './app-update';

let clock: ReturnType<typeof FakeClock.install>;
beforeEach(() => {
  clock = FakeClock.install();
});
afterEach(() => clock.restore());

it('looks once after the splash, offers each version once, and leads to its page', async () => {
  let publish: (update: OptionalUpdate | null) => void = () => {};
  const found = provide<OptionalUpdate | null>('found', (ref) => {
    publish = (update) => ref.set(update);
    return null;
  });
  const checkOnStartup = vi.fn(async () => {});
  const checkOnResume = vi.fn(async () => {});
  const consumeOptionalPromptIfNeeded = vi.fn(() => true);
  const { stack } = openTestStack('/splash', [
    override(optionalUpdateProvider, (ref) => ref.watch(found)),
    override(appUpdateChecksProvider, () => ({
      checkOnStartup,
      checkOnResume,
      consumeOptionalPromptIfNeeded,
    })),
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
  expect([checkOnStartup, checkOnResume].flatMap(({ mock }) => mock.calls)).toEqual([]);
  for (const location of ['/', '/mall', '/']) stack.go(location);
  comeBack();
  expect(checkOnStartup).toHaveBeenCalledOnce();
  expect(checkOnResume).toHaveBeenCalledOnce();

  const dialogs = () => stack.view.entries.filter(({ kind, isLeaving }) => kind === 'overlay' && !isLeaving);
  publish({ title: '', content: '' });
  publish({ title: '2.0', content: '' });
  expect(dialogs()).toHaveLength(1);
  dialogs()[0]?.screen.close(true);
  await clock.pass(1000);
  expect(stack.location.text).toBe('/app/update');
  consumeOptionalPromptIfNeeded.mockReturnValue(false);
  publish({ title: '3.0', content: '' });
  expect(dialogs()).toHaveLength(0);
});
