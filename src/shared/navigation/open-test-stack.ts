/*
 * Builds a page stack for tests in which pages render nothing unless a test hands in its own. The
 * routes exported by the route files become such blank pages, so any location they describe can be
 * opened without loading real page code. The stack starts at the splash location and is then sent
 * to the wanted one.
 */
import { Container, type Override, override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { type PageRoute, pageRoute, type Tab } from '@/router/page-route';
import { PageStack } from '@/router/page-stack';
import type { ScreenContext } from '@/router/screen-context';
import type { TypedRoute } from '@/router/typed-route';
import { currentUserIdProvider } from '../account/current-user-id';
import { SplashRoute } from '../routes/home-routes';

/**
 * A tab's number is its place in this list, so the order counts: '/mall' is tab 1.
 */
const tabs = ['/', '/mall', '/message', '/mine'];

/**
 * The glob is eager, so the routes are there as soon as the module is loaded. Exports without a
 * pattern aren't routes and are dropped.
 */
const routes = Object.values(
  import.meta.glob<Record<string, TypedRoute<unknown>>>('../routes/*-routes.ts', { eager: true }),
)
  .flatMap((file) => Object.values(file))
  .filter((exported) => exported.pattern !== undefined)
  .map((route) => {
    const tab = tabs.indexOf(route.pattern);
    // The index is -1 for a route that is no tab; of those, the splash route alone is marked as
    // standing alone.
    const place = tab < 0 ? { alone: route === SplashRoute } : { tab: tab as Tab };
    return pageRoute(route, async () => () => null, place);
  });

/** For tests: a stack that knows every location of the app and only these pages, and the screen that is open in it. */
export function openTestStack(
  location: string,
  overrides: readonly Override[] = [],
  pages: readonly PageRoute[] = [],
): { stack: PageStack; screen: ScreenContext } {
  // Compared by pattern, so that a page handed in takes the place of the blank one for the same
  // route.
  const known = pages.map(({ route }) => route.pattern);
  const others = routes.filter(({ route }) => !known.includes(route.pattern));
  const stack = new PageStack({
    container: new Container({
      account: currentUserIdProvider,
      overrides: [...overrides, override(preferencesStoreProvider, () => new PreferencesStore())],
    }),
    routes: [...pages, ...others],
    start: '/splash',
    // Its pages stand where they belong at once.
    pageMs: () => 0,
  });
  stack.go(location);
  return { stack, screen: stack.view.top?.screen ?? stack.screen };
}
