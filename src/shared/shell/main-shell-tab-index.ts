import { provide } from '@/core/state/provider';
import { goRouterProvider } from '@/router/go-router-provider';
import type { Tab } from '@/router/page-route';

/** The tab that the main shell shows, or would show if nothing lay over it. */
export const mainShellTabIndexProvider = provide<Tab>(
  'mainShellTabIndexProvider',
  (ref) => {
    const stack = ref.handle(goRouterProvider);
    ref.onDispose(stack.subscribe(() => ref.set(stack.view.tab)));
    return stack.view.tab;
  },
  { keep: 'app' },
);
