import { provide } from '../core/state/provider';
import type { ParsedLocation } from './location';
import type { PageStack } from './page-stack';

/** The app's page stack. `app/` gives it when the container is made. */
export const goRouterProvider = provide<PageStack>(
  'goRouterProvider',
  () => {
    throw new Error('goRouterProvider must be overridden where the app starts');
  },
  { keep: 'app' },
);

/** The location of the highest page that has one. */
export const currentLocationProvider = provide<ParsedLocation>(
  'currentLocationProvider',
  (ref) => {
    const stack = ref.handle(goRouterProvider);
    ref.onDispose(stack.subscribe(() => ref.set(stack.location)));
    return stack.location;
  },
  { keep: 'app' },
);
