import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import type { PageStack } from '@/router/page-stack';

/**
 * What is opened for the first time without a network may have no code yet. Pages and whatever tries again say so
 * themselves; of a sheet or a dialog nobody would hear.
 */
export function start({ container }: PageStack): void {
  const missing = new WeakSet<object>();
  addEventListener('vite:preloadError', ({ payload }) => missing.add(payload));
  addEventListener('unhandledrejection', ({ reason }) => {
    if (!(reason instanceof Error) || !missing.has(reason)) return;
    const words = pick('打开失败，请检查网络后重试', 'Couldn’t open it. Check your network and try again.');
    container.handle(globalErrorProvider).reportError(words);
  });
}
